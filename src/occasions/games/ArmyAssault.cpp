/*
 * Draws the player's progress, the steps and the ranking from the event's stored record, and
 * claims gift packs one after another while a button is held. The functions before the dialog
 * change or read shared state: the pack count is merged into that record, while the last multiple
 * lives in a model of its own. The record is read afresh at each refresh and each attempt to open
 * a pack, so it must be up to date before the dialog is told of a reply. A press starts a
 * repeating motion that calls openGift, and a release, a failure or an empty stock stops it.
 */
#include "games/ArmyAssault.h"

#include <algorithm>

#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/ProgressBar.h"
#include "engine/TableView.h"
#include "events/OperatingActivities.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"
#include "ui/DialogStyle.h"

namespace games {
using namespace events;

namespace {
constexpr TextId kSupplies = 62010_text, kNoPacks = 63001_text, kTipsHead = 63002_text, kTipsTail = 63003_text,
                 kPacks = 63004_text, kOver = 63028_text, kBonus = 63029_text, kPercent = 63030_text,
                 kMySupplies = 63031_text, kMyBonus = 63032_text;
constexpr InternationalUtil::Words kListComma{", ", "、"};
constexpr size_t kStepsShown = 10, kMostRanked = 200;
// Seconds between two attempts to open a pack. This is at most ten a second, and fewer if replies
// are slower, since an attempt is dropped while a claim is pending.
constexpr float kOpeningPace = 0.1f;

Value mobilisation() { return model<OperatingActivitiesModel>().record(ModuleType::ARNY_ASSAULT); }
// Takes a share of one, not a percentage: 0.25 is shown as 25.
std::string percentText(const Value& fraction) { return numberText(fraction.number() * 100) + text(kPercent); }

struct Step {
  Value supplies, packs;
};
// Flattens the list: in each row a field's name is the supplies needed and its value the packs
// earned. Steps beyond the tenth are dropped, as the dialog has ten pairs of labels.
std::vector<Step> stepsOf(const Value& showlist) {
  std::vector<Step> steps;
  for (const Value& row : showlist.items())
    for (const auto& [supplies, packs] : row.fields())
      if (steps.size() < kStepsShown) steps.push_back({supplies, packs});
  return steps;
}

// Kept apart from the event's record, so that merging into the record or replacing it leaves the
// multiple alone.
struct GiftCrit : BaseModel {
  int64_t multiple = 0;
};

struct SupplyRankCell : BaseView {
  SupplyRankCell() : BaseView("view/operatingActivities/armyAssault/SupplyRankCell") {}

  void render(int rank, const Value& row) {
    InjectView<Label>("numTxt").setText(std::to_string(rank));
    Label& name = InjectView<Label>("nameTxt");
    name.setText(row["nickname"].text());
    constexpr float kNameRoom = 170;
    NodeUtil::shrinkToFit(name, kNameRoom);
    InjectView<Label>("timesTxt").setText(row["times"].text() + text(kSupplies));
    InjectView<Label>("earningsTxt").setText(text(kBonus) + percentText(row["earnings"]));
  }
};
}  // namespace

// Without this early return, a reply that has no info would overwrite the known number of packs.
void updateGiftStatus(const Value& info) {
  if (!info.exists()) return;
  model<OperatingActivitiesModel>().merge(ModuleType::ARNY_ASSAULT,
                                          Value::record({{"giftnum", info["giftnum"].whole()}}));
}

void updateArnyAssauktGiftCrit(int64_t multiple) { model<GiftCrit>().multiple = multiple; }
int64_t getCritMultiple() { return model<GiftCrit>().multiple; }

// With steps at 100 and 300, 200 supplies give 10 for the first step and (200 - 100) / (300 - 100)
// * 10 = 5 for half of the second, so 15.
double getEarningsPercent(const Value& showlist, int64_t supplies) {
  const std::vector<Step> steps = stepsOf(showlist);
  const double count = std::max(double(supplies), 0.);
  double below = 0, percent = 0;
  for (const Step& step : steps) {
    const double above = step.supplies.number();
    // The divisor is above zero: count is at least `below`, having passed the step before, and is
    // less than `above`.
    if (count < above) return percent + (count - below) / (above - below) * 10;
    below = above, percent += 10;
  }
  // Past the last step the bar is full even if there are fewer than ten steps: with two, it jumps
  // from just under 20 to 100.
  return steps.empty() ? 0 : 100;
}

ArmyAssaultDialog::ArmyAssaultDialog() : BaseDialog("view/operatingActivities/armyAssault/ArmyAssaultDialog") {
  auto& style = addView<DialogStyle1>({.size = {978, 560},
                                       .titleUrl = "Resources/operatingActivities/armyAssault/title.png",
                                       .onClose = [this] { dismiss(); }});
  Node& banner = InjectView("top_1_1");
  banner.moveTo(style.bg);  // into the frame, whose title and close button are drawn over the banner
  banner.setPosition(banner.position() + Point{style.bg.size().width / 2, style.bg.size().height / 2});
  OnClick("toBtn", [this] {
    dismiss();
    MainCommand::viewRedirectByModuleType(ModuleType::SUPPLY);
  });
  const auto release = [this] { holding_.stop(); };
  // The button acts on the press, not on the finished tap. Both ways in which a press can end must
  // stop the loop, or packs would go on being opened.
  OnClick("openGiftBtn", release, {.beganFunc = [this] { hold(); }, .canceledFunc = release});

  InjectView<TableView>("ranking").show(
      {.count = [] { return int(std::min(mobilisation()["extends_data"].size(), kMostRanked)); },
       .size = {485, 51},
       .make = [] { return create<SupplyRankCell>(); },
       .fill =
           [](Node& row, int index) {
             viewOf<SupplyRankCell>(row).render(index + 1, mobilisation()["extends_data"][index]);
           }});
  refresh();
}

void ArmyAssaultDialog::refresh() {
  const Value info = mobilisation();
  const int64_t end = info["uptime"].whole(), now = serverTime();
  InjectView<Label>("remainTime")
      .setText(end > now ? NumberUtil::secondsToTimeStr(end - now, NumberUtil::HoursInWords) : text(kOver));
  InjectView<Label>("supplyInfo")
      .setText(join({text(kMySupplies), info["times"].text(), text(kMyBonus), percentText(info["my_earnings"])}, " "));
  InjectView<ProgressBar>("bar").setPercent(float(getEarningsPercent(info["showlist"], info["times"].whole())));
  showSteps(info["showlist"]);
  InjectView<Label>("giftNumTxt").setText(text(kPacks) + info["giftnum"].text("0"));
  InjectView("nobody").setVisible(info["extends_data"].size() == 0);
  InjectView<TableView>("ranking").reload();
}

void ArmyAssaultDialog::showSteps(const Value& showlist) {
  const std::vector<Step> steps = stepsOf(showlist);
  std::vector<std::string> counts;
  for (size_t index = 0; index < kStepsShown; ++index) {
    const std::string pair = "num_" + std::to_string(index + 1);
    Label &left = InjectView<Label>(pair + "_l"), &right = InjectView<Label>(pair + "_r");
    left.setVisible(index < steps.size());
    right.setVisible(index < steps.size());
    // Labels without a step were hidden just above, so a list that has become shorter leaves no
    // old numbers behind.
    if (index >= steps.size()) continue;
    left.setText(counts.emplace_back(steps[index].supplies.text()));
    right.setText(steps[index].packs.text());
  }
  InjectView<Label>("tips").setText(text(kTipsHead) + join(counts, kListComma()) + text(kTipsTail));
}

void ArmyAssaultDialog::hold() {
  holding_.stop();
  // The loop starts before the first direct call, so that openGift can stop it if no packs are
  // left. The direct call lets even a short tap open a pack.
  holding_ = node().run(Forever(Sequence(Wait(kOpeningPace), Call([this] { openGift(); }))));
  openGift();
}

void ArmyAssaultDialog::openGift() {
  if (opening_) return;
  if (mobilisation()["giftnum"].whole() <= 0) {
    holding_.stop();
    return hint(text(kNoPacks));
  }
  const auto opened = [this](const Value&) {
    refresh();
    chest.stopMotions();
    chest.run(Sequence(ScaleTo(0.04f, 1.12f), ScaleTo(0.12f, 1)));
  };
  // Fills both remaining callbacks of the answer and ignores what they are passed, so the loop
  // doesn't repeat a claim that brought no pack.
  const auto stop = [this](const auto&...) { holding_.stop(); };
  OperatingActivitiesService::getCommonGiftAward(ModuleType::ARNY_ASSAULT, {.id = 1, .isShowLoading = false},
                                                 opening_.until({life(), opened, stop, stop}));
}

}  // namespace games
