/*
 * Fills and drives three gift dialogs whose state lives outside them, in the events hub's records
 * or in RacingModel. A refresh reads that state afresh, writes it into the view and, through
 * runUntil, sets the countdown to the time it finds there. A tap on a claim button sends
 * getCommonGiftAward, and the answer, tied to life(), runs refresh again. The racing dialog adds a
 * list whose rows are looked up by index in RacingModel at each draw and tap, so no row is stored
 * here.
 */
#include "gifts/TimedDialogs.h"

#include <algorithm>

#include "award/AwardList.h"
#include "core/Config.h"
#include "core/MainCommand.h"
#include "events/ClaimRow.h"
#include "events/OperatingActivities.h"
#include "gifts/GiftsModel.h"
#include "reddot/RedDotModel.h"
#include "rules/Campaign.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"

namespace gifts {
using namespace award;
using namespace events;
using namespace reddot;
using OperatingActivitiesService::getCommonGiftAward;

namespace {
constexpr TextId kClear = 63010_text, kTimeLeft = 63027_text;
constexpr int kVisits[] = {1, 2, 3};
constexpr Size kRacingRow{750, 150}, kParcelCell{150, 150};

Value recordOf(const char* name) { return model<OperatingActivitiesModel>().record(name); }

// The time left in words for a label. Zero and negative values both give "0", so the formatter
// gets nothing but positive seconds.
std::string inWords(int64_t seconds) {
  return seconds > 0 ? NumberUtil::secondsToTimeStr(seconds, NumberUtil::DaysInWords) : "0";
}

// Draws one checkpoint of the race and passes its taps to the function given by the dialog. It
// holds no row itself: render and tapped both ask RacingModel for the row at the index, so they
// follow the model's current order.
class HeroicRacingItem : public ClaimRow {
 public:
  explicit HeroicRacingItem(std::function<void(const HeroicRacingRow&)> act)
      : ClaimRow("view/operatingActivities/heroicRacing/HeroicRacingItem", {"getBtn", "TitleBtn", "hasGot", "diamond"}),
        act_(std::move(act)) {}

 private:
  // Three looks come out of status and isNext. A claimable row gets btn_4 and the claim caption;
  // the next checkpoint gets btn_3 and the go caption; any other row gets btn_3, the not-reached
  // caption and a disabled button.
  void render(int index) override {
    const HeroicRacingRow& row = model<RacingModel>().rows().at(index);
    showCheckpoint(config("checkpoint")[std::to_string(row.checkpointId)]);
    InjectView<Label>("awardTxt").setText(std::to_string(row.diamonds));

    const bool isClaimable = row.status == RewardStatus::Claimable;
    button.setPicture(isClaimable ? "Resources/common/button/btn_4.png" : "Resources/common/button/btn_3.png");
    button.setPressedPicture(isClaimable ? "Resources/common/button/anniulan02.png"
                                         : "Resources/common/button/anniuhong02.png");
    // HeroicRacingDialog::act treats whatever isn't the next checkpoint as a claim, so the rows
    // that can neither be claimed nor played must not take taps.
    button.setEnabled(isClaimable || row.isNext);
    showStatus(row.status, isClaimable ? Caption::kClaim : row.isNext ? Caption::kGo : Caption::kNotReached);
  }

  // A checkpoint that the tables don't know has neither picture nor name.
  void showCheckpoint(const Value& checkpoint) {
    InjectView("checkpoint").setVisible(checkpoint.exists());
    if (!checkpoint.exists()) return;
    // The table writes the number with underscores, and the player sees hyphens: "3_12" is shown
    // as "3-12".
    std::string number = checkpoint["show_no"].text();
    std::ranges::replace(number, '_', '-');
    InjectView<Label>("nameTxt").setText(text(kClear) + " " + number + " " + tableText(checkpoint, "name"));
    InjectView<Label>("sceneTxt").setText(tableText(config("scene")[checkpoint["scene_id"].text()], "name"));
    InjectView<Sprite>("Image").setPicture(checkpointPicture(checkpoint));
  }

  void tapped(int index) override { act_(model<RacingModel>().rows().at(index)); }

  const std::function<void(const HeroicRacingRow&)> act_;
};
}  // namespace

// The buttons are collected in the order of kVisits before the first refresh, because refresh
// reaches them by position. Each click handler copies its visit number, which is also the id sent
// with the claim.
VisitGeneralDialog::VisitGeneralDialog()
    : GiftDialog("view/operatingActivities/visitGeneral/VisitGeneralDialog"),
      timeLeft_([this](int64_t left) { InjectView<Label>("timeTxt").setText(text(kTimeLeft) + inWords(left)); }) {
  addFrame<DialogStyle1>({900, 555}, "Resources/common/title/baifang.png", kPicture);
  for (const int visit : kVisits) {
    visitBtns_.emplace_back(InjectView("visitBtn" + std::to_string(visit)));
    OnClick("visitBtn" + std::to_string(visit), [this, visit] {
      getCommonGiftAward(ModuleType::VISIT_GENERAL, {.id = visit}, {life(), [this](const Value&) { refresh(); }});
    });
  }
  refresh();
}

// The record is keyed by the visit number as text: "showlist" holds the award, of which the first
// entry's amount is shown, and "extends_data" holds the price, which goes both to the label and to
// the button.
void VisitGeneralDialog::refresh() {
  const Value record = recordOf(ModuleType::VISIT_GENERAL);
  for (const int visit : kVisits) {
    const std::string id = std::to_string(visit);
    InjectView<Label>("getTxt" + id).setText("x" + std::to_string(record["showlist"][id]["award"][0]["num"].whole()));
    InjectView<Label>("needTxt" + id).setText("x" + std::to_string(record["extends_data"][id].whole()));
    // Visits count from 1 and the vector from 0, so visit 3 uses visitBtns_[2]. A new entry in
    // kVisits has to keep this run without gaps.
    visitBtns_[visit - 1].setPrice(record["extends_data"][id].whole());
  }
  timeLeft_.runUntil(record["uptime"].whole());
}

// The list gets a function for its row count instead of a number, so a reload asks the model again
// how many rows there are.
HeroicRacingDialog::HeroicRacingDialog()
    : GiftDialog("view/operatingActivities/heroicRacing/HeroicRacingDialog"),
      timeLeft_([this](int64_t left) { InjectView<Label>("timeTxt").setText(inWords(left)); }) {
  addFrame<DialogStyle1>({800, 615}, "Resources/common/title/heroic_racing.png", kPicture);
  showClaimRows<HeroicRacingItem>(
      list, kRacingRow, [] { return int(model<RacingModel>().rows().size()); },
      [this](const HeroicRacingRow& row) { act(row); });
  refresh();
}

// When the dialog closes, the red dots' record is told whether an award is left: the event's icon in the city takes its
// dot from there.
void HeroicRacingDialog::onExit() {
  model<RedDotModel>().correct(ModuleType::HEROIC_RACING, int(model<RacingModel>().hasAward()));
}

// The next checkpoint leads to the campaign, with its id as the target; other rows send a claim
// under their own id. The row is a reference into RacingModel's list, not into the dialog, so its
// checkpointId can still be read after dismiss.
void HeroicRacingDialog::act(const HeroicRacingRow& row) {
  if (row.isNext) {
    dismiss();
    return MainCommand::viewRedirectByModuleType(ModuleType::CHAPTER,
                                                 Value::record({{"checkpoint", row.checkpointId}}));
  }
  getCommonGiftAward(ModuleType::HEROIC_RACING, {.id = row.id}, {life(), [this](const Value&) { refresh(); }});
}

// The diamonds, the end time and the rows all come from RacingModel, so one call brings the whole
// dialog up to date after a claim.
void HeroicRacingDialog::refresh() {
  InjectView<Label>("leftDiamondTxt").setText(std::to_string(model<RacingModel>().diamondsLeft()));
  timeLeft_.runUntil(model<RacingModel>().endTime());
  list.reload();
}

HeadquartersSupportDialog::HeadquartersSupportDialog()
    : GiftDialog("view/operatingActivities/headquartersSupport/HeadquartersSupportDialog") {
  addFrame<DialogStyle3>({647, 535}, "Resources/common/title/headquarters_support.png", kPicture);
  OnClick("getBtn", [this] {
    getCommonGiftAward(ModuleType::HEADQUATER_SUPPORT, {}, {life(), [this](const Value&) { refresh(); }});
  });
  refresh();
}

// This runs again after each claim, so the old award list is removed before a new one is added;
// otherwise the lists would pile up in the container. The countdown is set again too, since a
// claim can bring a new "uptime" into the record.
void HeadquartersSupportDialog::refresh() {
  const Value record = recordOf(ModuleType::HEADQUATER_SUPPORT);
  arrival_.runUntil(record["uptime"].whole());
  Node& container = InjectView("itemContainer");
  container.removeChildren();
  addViewTo<AwardList>(container, {.award = record["showlist"]["award"], .cellSize = kParcelCell});
}

// Switches between waiting and claiming. With 5 seconds left the time and the waiting node are
// shown and the button is hidden; at 0 the text is emptied, the waiting node goes and the button
// appears.
void HeadquartersSupportDialog::updateLeftTime(int64_t seconds) {
  Label& time = InjectView<Label>("timeTxt");
  time.setText(seconds > 0 ? NumberUtil::secondsToTimeStr(seconds) : "");
  InjectView("waiting").setVisible(seconds > 0);
  InjectView("getBtn").setVisible(seconds == 0);
}

}  // namespace gifts
