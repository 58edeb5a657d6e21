/*
 * Runs the first-payment and single-recharge gifts, which share one course: recharge, then claim
 * once. The base GiftDialog reads the event's record, and its refresh tracks whether the gift can
 * be claimed and has the derived dialog draw the button through showButton. The button leads to
 * act, which either sends the player to the recharge screen or claims the gift. The derived
 * dialogs add their layout, the awards or the tank, and the motions.
 */
#include "rebate/GiftDialogs.h"

#include <utility>

#include "award/AwardCommand.h"
#include "award/AwardList.h"
#include "base/Text.h"
#include "core/Config.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "events/ActivityLists.h"
#include "events/OperatingActivities.h"
#include "recharge/RechargeModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"

namespace rebate {
using namespace award;
using namespace events;
using recharge::RechargeModel;

namespace {
constexpr TextId kAtOnce = 63037_text;
constexpr int kSingleRechargeTank = 100, kAwardsInLine = 4, kNameInCell = 2;
constexpr Size kAwardCell{148, 125};
constexpr float kRaysTurn = 40, kRollIn = 0.6f, kRollWay = 90, kBreath = 0.7f;

void turnForEver(Node& rays) { rays.run(Forever(TurnBy(kRaysTurn, 360))); }

// The tank's place in the layout is where it ends, so it is read before the tank is moved away. It
// starts 90 to the side and 90 / 8 = 11.25 higher in y, and slows down as it arrives.
void rollIn(Node& tank) {
  const Point place = tank.position();
  tank.setPosition(place + Point{kRollWay, kRollWay / 8});
  tank.run(MoveTo(kRollIn, place).eased(sineOut));
}
}  // namespace

GiftDialog::GiftDialog(std::string_view layout, const char* name, const char* earned)
    : BaseDialog(layout), name_(name), earned_(earned) {}

Value GiftDialog::record() const { return model<OperatingActivitiesModel>().record(name_); }

// The former value of isEarned_ is taken as the new one is stored. If the gift was claimable at
// the last refresh and is claimed now, there is nothing left to do here and the dialog closes
// instead of drawing the button.
void GiftDialog::refresh() {
  const bool wasEarned = std::exchange(isEarned_, status() == RewardStatus::Claimable);
  if (wasEarned && status() == RewardStatus::Claimed) return dismiss();
  showButton(isEarned_);
}

// Follows isEarned_ as the last refresh left it, so the tap does what the button shows.
void GiftDialog::act() {
  if (!isEarned_) {
    dismiss();
    return MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
  }
  // The request is sent with isShowAward off because the award is shown here, after the dialog has
  // been dismissed. The event is then closed in the activity lists, as the gift is given once.
  const auto present = [this](const Value& reply) {
    dismiss();
    AwardCommand::show(reply["award"]);
    model<ActivityLists>().closeActivity(name_);
  };
  OperatingActivitiesService::getCommonGiftAward(name_, {.isShowAward = false}, {life(), present});
}

FirstPayDialog::FirstPayDialog()
    : GiftDialog("view/operatingActivities/firstPay/FirstPayDialog", ModuleType::FIRST_PAY, "is_have_pay") {
  OnClose("closeBtn", {}, {.isScale = false});
  OnClick("getBtn", [this] { act(); });
  showGift(record()["award"]);
  turnForEver(InjectView("rays"));
  // One breath takes 0.7 seconds down to 90 and 0.7 back to 255, and then starts again.
  InjectView("glow").run(Forever(Sequence(FadeTo(kBreath, 90), FadeTo(kBreath, 255))));
}

void FirstPayDialog::showButton(bool isEarned) {
  InjectView<Sprite>("txt").setPicture(isEarned ? "Resources/common/txt/lingqu5.png"
                                                : "Resources/common/txt/chongzhi4.png");
}

// Shows the gift's awards. If there is a tank among them, it is also shown large.
void FirstPayDialog::showGift(const Value& awards) {
  const auto& list = addViewTo<AwardList>(
      InjectView("awards"), {.award = awards, .hasName = false, .len = kAwardsInLine, .cellSize = kAwardCell});
  // The views are in the order of the awards, so i must advance for each view, even for those
  // skipped below.
  for (int i = 0; AwardView * item : list.getList()) {
    const Value& award = awards[i++];
    const Value& tank = config("tank")[award["id"].text()];
    // Both are needed: an award of another type can have an id that is also found in the tank
    // table, and a tank may be absent from it.
    if (award["type"].whole() != AwardType::TANK || !tank.exists()) continue;
    item->setTitlePosition(kNameInCell);
    InjectView<Sprite>("tank").setPicture(fillIn("tank/img/img_t%d.png", tank["icon"]));
  }
  rollIn(InjectView("tank"));
}

SingleRechargeDialog::SingleRechargeDialog()
    : GiftDialog("single_recharge/ui/SingleRechargeDialog", ModuleType::SINGLE_RECHARGE, "status") {
  // One lookup by type and id gives both the name for the label and the action of the watch
  // button.
  const ItemData tank = getItemData(Value::record({{"type", AwardType::TANK}, {"id", kSingleRechargeTank}}));
  OnClose("close_btn", {}, kUsualTap);
  OnClick("get_btn", [this] { act(); });
  OnClick("watch_btn", tank.callback);
  InjectView<Label>("tankName").setText(tank.name);
  // The configured amount is converted to the store's money before it is formatted, so the
  // condition names the sum in the terms the player pays in.
  const double price = RechargeModel::inStoreMoney(config("single_recharge")[1]["amount"].number());
  InjectView<Label>("condition").setText(text(kAtOnce, RechargeModel::sumText(price)));
  turnForEver(InjectView("rays"));
  rollIn(InjectView("tank"));
}

void SingleRechargeDialog::showButton(bool isEarned) {
  InjectView<Sprite>("get_btn").setPicture(isEarned ? "single_recharge/res/4.png" : "single_recharge/res/2.png");
}

}  // namespace rebate
