#include "core/Dru.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "core/NumberUtil.h"
#include "core/ReplySteps.h"
#include "core/ServerClock.h"
#include "engine/net/Storage.h"
#include "legion/LegionModel.h"
#include "legion/LegionService.h"
#include "legion/Pieces.h"
#include "legion/Screens.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Clan.h"
#include "ui/BaseScene.h"
#include "ui/Hint.h"
#include "ui/Modules.h"

namespace legion {

namespace {
// The first visit of each day opens the hall, later ones the map.
void enter() {
  if (!clan().commander.isJoin()) return showJoinView();
  const std::string lastVisit = std::to_string(player::commander().kid) + "_legion_time";
  NumberUtil::isOtherDay(dru.storage->read(lastVisit)) ? showHall(true) : showMap();
  dru.storage->write(lastVisit, std::to_string(serverTime()));
}

void open(const Value&) {
  LegionService::getMainData(Modules::opening("legion",
                                              {"legion/res/map/main_bg.jpg", "Resources/activity/bg.jpg",
                                               "legion/res/club/bg.jpg", "legion/res/club/farm_bg.jpg"},
                                              enter));
}

Value membership() {
  const auto& he = player::commander();
  return Value::record({{"legion_id", he.legionId}, {"legion_name", he.legionId ? he.legionName : ""}});
}
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::LEGION, open);
  MainCommand::onOpen(ModuleType::LE_CLUB, [](const Value&) { showClubMenu(); });
  onReply(ReplyStep::Legion, [](const Value& reply, const std::string&) {
    if (reply["membership"].isRecord()) clan().updateMembership(reply["membership"]);
  });
  Http::onErrorCode(Legion::kInNoClan, [](const Value& reply) {
    // On the clan's own screens the header tells the player that he is no longer a member, and leads him back to the
    // city.
    const bool isInBase = dynamic_cast<Screen*>(runningScene().controllerStack.currentView()->view());
    if (!isInBase && player::commander().legionId) hint(reply["error_msg"].text());
    clan().updateMembership({});
  });
  onHoldings("legion", membership);
}

}  // namespace legion
