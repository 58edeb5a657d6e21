/*
 * Connects the achievement model with the rest of the game. Login and later replies flow into the
 * model, and its pictures and stars flow back out as tank bonuses and holdings. The two open
 * commands first send a request and build their dialog only in the answer. None of this is in
 * effect until `install` has registered the handlers.
 */
#include <algorithm>

#include "achievement/AchievementModel.h"
#include "achievement/AchievementService.h"
#include "achievement/CommentDialog.h"
#include "achievement/MainDialog.h"
#include "achievement/PicAddTips.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "engine/Layout.h"
#include "rules/modules/Army.h"
#include "tank/Bonuses.h"
#include "tank/GarageModel.h"
#include "ui/LargePictures.h"

namespace achievement {
using namespace tank;

namespace {
void takePictures(const Value& reply, const std::string& method) {
  // Pictures that come with the login or with the manual's own requests aren't announced.
  const bool notAddPic = method == "System.login" || method == "User.handbook" || method == "User.achieve_up";
  if (!reply["handbook"].exists()) return;
  // The reply to `User.show` has the stars of the commander who is looked at, not the player's.
  const Value own = method == "User.show" ? Value::record({{"handbook", reply["handbook"]}}) : reply;
  model<AchievementModel>().update(own, notAddPic);
}

void showManual() {
  constexpr size_t kSeenFirst = 4;  // rows that are in sight before the player scrolls
  std::vector<std::string> pictures = picturesOf("csd/view/achievement/PictureView");
  const auto rows = model<AchievementModel>().picFinalList();
  // The smaller of the two counts keeps the loop inside a short list: of 2 rows both are loaded,
  // of 10 only the first 4. The dialog opens once these pictures are there.
  for (size_t row = 0; row < std::min(kSeenFirst, rows.size()); ++row)
    for (const TankPtr& tank : rows[row]) pictures.insert(pictures.end(), {tank->getIcon(), tank->getIconBg()});
  afterPictures(pictures, [] { showDialog<MainDialog>(); });
}

void openManual(const Value&) {
  AchievementService::getList({login().life, [](const Value&) { showManual(); }});
}

void openComments(const Value& tank) {
  // The number is copied out because the answer comes later, when the referenced `tank` may be
  // gone.
  const int64_t kind = tank["tank_id"].whole();
  AchievementService::getCommentList(kind, 1,
                                     {login().life, [kind](const Value&) { showDialog<CommentDialog>(kind); }});
}

// The kinds become the keys, each with the value 1: kinds 3 and 8 give {"3": 1, "8": 1}. Without
// pictures the result is still a record, an empty one.
Value ownedPictures() {
  Value owned = Value::record();
  for (const int64_t kind : model<AchievementModel>().openPicList()) owned[std::to_string(kind)] = 1;
  return owned;
}
}  // namespace

void install() {
  onState(LoginStep::Achievements, [](const Value& reply) { model<AchievementModel>().update(reply["main"], true); });
  onReply(ReplyStep::Handbook, takePictures);
  // The tank is ignored, so each tank gets the same bonus. It is computed at each call, and thus
  // pictures gained later count without a new registration.
  onBonus([](const TankEntity&) { return Manual::bonusOf(model<AchievementModel>().picAttribute()); });
  EventUtil::add(EventUtil::SHOW_PICADD_TIPS, dru.life,
                 [](const Value&) { showPicAddTips(model<GarageModel>().picAddList); });
  MainCommand::onOpen(ModuleType::ACHIEVEMENT, openManual);
  MainCommand::onOpen(ModuleType::TANK_COMMENT, openComments);
  onHoldings("pictures", ownedPictures);
  onHoldings("achievements", [] { return model<AchievementModel>().stars(); });
}

}  // namespace achievement
