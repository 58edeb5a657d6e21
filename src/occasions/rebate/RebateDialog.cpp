/*
 * Draws the two rebate dialogs from one implementation, steered by a constant RebateVersion with
 * paths, texts and the event's name. The cells read their rows from RebateModel and hand taps to
 * act(), which claims, asks for a choice first, or leads to recharging. A choice passes through
 * ChooseAwardCell inside an alert and comes back as an index that is appended to the claim's id.
 * After a successful answer, refresh() rereads the model, so the dialog holds no totals itself.
 */
#include "rebate/RebateDialog.h"

#include "award/AwardView.h"
#include "core/MainCommand.h"
#include "engine/Motion.h"
#include "events/ClaimRow.h"
#include "events/OperatingActivities.h"
#include "recharge/RechargeModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"
#include "ui/Alert.h"

namespace rebate {
using namespace award;
using namespace events;
using namespace recharge;

// Dialogs and cells keep references to a version, so each one must outlive them, as the constants
// below do.
struct RebateVersion {
  const char *name, *dialog, *cell;
  MoneyPlace place;
  TextId inTotal, only, moreToNext, allReached, choose, cancel, confirm;
};

namespace {
constexpr RebateVersion kTotalPay{.name = ModuleType::TOTAL_PAY,
                                  .dialog = "view/operatingActivities/totalPay/TotalPayDialog",
                                  .cell = "view/operatingActivities/totalPay/TotalPayCell",
                                  .place = MoneyPlace::TotalPayCell,
                                  .inTotal = 63023_text,
                                  .only = 63024_text,
                                  .moreToNext = 63025_text,
                                  .allReached = 63026_text,
                                  .choose = 63020_text,
                                  .cancel = 63021_text,
                                  .confirm = 63019_text};
constexpr RebateVersion kPayRebate{.name = ModuleType::PAY_REBATE,
                                   .dialog = "view/operatingActivities/pay_rebate/PayRebateDialog",
                                   .cell = "view/operatingActivities/pay_rebate/PayRebateCell",
                                   .place = MoneyPlace::PayRebateCell,
                                   .inTotal = 63015_text,
                                   .only = 63016_text,
                                   .moreToNext = 63017_text,
                                   .allReached = 63018_text,
                                   .choose = 63012_text,
                                   .cancel = 63013_text,
                                   .confirm = 63011_text};
constexpr Size kRow{800, 134}, kChoice{220, 180};
constexpr float kChoiceMargin = 60, kChoiceBoxHeight = 380, kPulse = 1.2f, kMarkerRim = 36, kChoiceRoom = 960;
// kConfirm is the place of the confirm button in the flags that choose() passes, counted from 0.
constexpr int kConfirm = 1, kNameInside = 2;

class RebateCell : public ClaimRow {
 public:
  RebateCell(const RebateVersion* version, std::function<void(const RebateRow&)> act)
      : ClaimRow(version->cell, {}), version_(*version), act_(std::move(act)) {}

 private:
  void render(int index) override {
    // A copy, so that a tap acts on the row as it was shown, whatever has happened to the model
    // since.
    row_ = model<RebateModel>().rebate(version_.name).rows.at(index);
    RechargeModel::updateRechargeData(amount, row_.cash.number(), version_.place);
    choiceTip.setVisible(row_.isChoice);
    showAwards(row_.award);
    showStatus(row_.status, row_.status == RewardStatus::Unreached ? Caption::kGoRecharge : Caption::kClaim);
  }
  void tapped(int) override { act_(row_); }

  const RebateVersion& version_;
  const std::function<void(const RebateRow&)> act_;
  RebateRow row_{};
  Label& amount = InjectView<Label>("recharge_num");
  Node& choiceTip = InjectView("choiceTip");
};

// Awards side by side, of which the player chooses one; a marker shows his choice.
class ChooseAwardCell : public BaseView {
 public:
  explicit ChooseAwardCell(const Value& awards) {
    const int count = int(awards.size());
    // Up to four awards keep their full width of 220, as 4 * 220 = 880 fits into 960. Six get 960
    // / 6 = 160 each and are scaled by 160 / 220, about 0.73. The max() avoids a division by zero
    // for an empty list.
    const float width = std::min(kChoice.width, kChoiceRoom / std::max(count, 1)), scale = width / kChoice.width;
    node().setSize({count * width, kChoice.height});
    node().setAnchor({0.5f, 1});
    for (int i = 0; i < count; ++i) {
      ItemData item = getItemData(awards[i]);
      // Replaces the item's own reaction to a tap, so that tapping an award selects it.
      item.callback = [this, i] { select(i); };
      Node& place = node().add(createAwardView(item));
      place.name = "choice";
      place.setPosition({(i + 0.5f) * width, kChoice.height * 0.62f});
      place.setScale(scale);
      choices_.push_back(&viewOf<AwardView>(place));
      choices_.back()->setTitlePosition(kNameInside);
      Label& name = choices_.back()->name;
      // Moves the name down by 18, half of the marker's rim, which is the part of the rim on one
      // side of the frame.
      if (item.type != AwardType::TANK) name.setPosition(name.position() + Point{0, -kMarkerRim / 2});
    }
    marker.setSlice({50, 50, 28, 28});
    // One pulse takes 2.4 seconds: 1.2 to shrink and fade, 1.2 to return. It ends at full size and
    // opacity, so the loop has no jump.
    marker.run(Forever(Sequence(Together(ScaleTo(kPulse, 0.9f), FadeTo(kPulse, 125)),
                                Together(ScaleTo(kPulse, 1), FadeTo(kPulse, 255)))));
    // The first award is chosen from the start, so confirming without a tap claims index 0.
    // Without awards there is nothing to mark, and select() would index an empty vector.
    if (count > 0) select(0);
  }

  int chooseIdx = 0;

 private:
  void select(int index) {
    chooseIdx = index;
    // The frame's size on screen depends on its own scale and on that of the award around it. A
    // frame of 100 at scale 1 in an award at 0.73 measures 73, and the marker 73 + 36 = 109. The
    // horizontal scale serves for the height too, so both scales have to be uniform.
    const Sprite& frame = choices_[index]->fatherSprite;
    const Size size = frame.size() * (frame.scaleX() * choices_[index]->node().scaleX());
    marker.setSize({size.width + kMarkerRim, size.height + kMarkerRim});
    marker.setPosition(choices_[index]->node().position());
  }

  std::vector<AwardView*> choices_;
  Sprite& marker = node().add(make<Sprite>("Resources/common/img/topup_rebate_0004.png"), 1);
};
}  // namespace

TotalPayDialog::TotalPayDialog() : RebateDialog(kTotalPay) {}
PayRebateDialog::PayRebateDialog() : RebateDialog(kPayRebate) {}

RebateDialog::RebateDialog(const RebateVersion& version) : BaseDialog(version.dialog), version_(version) {
  OnClose("closeBtn", {}, {.isScale = false});
  showClaimRows<RebateCell>(
      list, kRow, [&version] { return int(model<RebateModel>().rebate(version.name).rows.size()); }, &version,
      [this](const RebateRow& row) { act(row); });
  refresh();
}

void RebateDialog::refresh() {
  const Rebate& rebate = model<RebateModel>().rebate(version_.name);
  timeLeft_.runUntil(rebate.endTime);
  list.reload();
  const std::string sign = RechargeModel::getHwprice_currency_code() + " ";
  // The model's sums are converted only for display: with a factor of 2, a total of 30 reads 60.
  // Claims still send the unconverted cash, which is the row's id.
  const double factor = RechargeModel::getHwprice_amount();
  InjectView<Label>("total_num").setText(sign + numberText(rebate.total * factor) + text(version_.inTotal));
  const std::string lack = sign + fillIn("%.2f ", rebate.lessCash * factor);
  InjectView<Label>("need_num")
      .setText(rebate.lessCash > 0 ? text(version_.only) + lack + text(version_.moreToNext)
                                   : text(version_.allReached));
}

// Takes a copy, since the caller's row belongs to a cell that a reload may refill or that may go
// with the dialog.
void RebateDialog::act(RebateRow row) {
  if (row.status == RewardStatus::Claimable) return row.isChoice ? choose(row) : claim(row.cash);
  dismiss();
  MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
}

void RebateDialog::choose(const RebateRow& row) {
  Own<Node> choices = create<ChooseAwardCell>(row.award);
  // Made before the cell is moved into the alert, because the pointer `choices` is empty
  // afterwards. The cash is copied, as the row is gone by the time the player answers. The weak
  // reference covers the cell, and guarded() below covers the dialog.
  const auto answered = [this, cell = Ref<>(*choices), cash = row.cash](int button) {
    if (button == kConfirm && cell) claim(cash.text() + "-" + std::to_string(viewOf<ChooseAwardCell>(*cell).chooseIdx));
  };
  // At least two awards wide: one award gives 440 + 60 = 500, six give 960 + 60 = 1020.
  const Size box{std::max(choices->size().width, 2 * kChoice.width) + kChoiceMargin, kChoiceBoxHeight};
  alert().showWithNode(std::move(choices), {.title = text(version_.choose),
                                            .size = box,
                                            .flags = {{text(version_.cancel)}, {text(version_.confirm)}},
                                            .btnClickFunc = guarded(life(), answered)});
}

// The id is the row's cash, or cash and index joined by a hyphen for a choice;
// RebateModel::markClaimed() takes it apart again.
void RebateDialog::claim(const Value& id) {
  OperatingActivitiesService::getCommonGiftAward(version_.name, {.id = id},
                                                 {life(), [this](const Value&) { refresh(); }});
}

}  // namespace rebate
