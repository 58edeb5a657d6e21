/*
 * Shows the player's tanks, the slots, and a panel for the selected tank, which offers a training,
 * a refit, or control of the running training. selected_ drives everything: area() derives the
 * tank's slot from it, and showPanel() picks the parts to show. Button taps check room, slots and
 * funds in the model first and then send a request through TrainingService. The screen is redrawn
 * by refresh(), either from the request's answer or on GARAGE_UPDATE, while the timer redraws only
 * the running training. selected_ may be null when the player has no tanks.
 */
#include "training/TrainingView.h"

#include "base/Text.h"
#include "core/ColorMapUtil.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "core/NodeUtil.h"
#include "core/NumberUtil.h"
#include "core/Runtime.h"
#include "engine/ProgressBar.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "tank/GarageModel.h"
#include "training/BatchTrainDialog.h"
#include "training/Cells.h"
#include "training/TrainingService.h"
#include "ui/Alert.h"
#include "ui/Hint.h"
#include "ui/Paging.h"
#include "ui/ViewStyle1.h"

namespace training {
using namespace tank;

namespace {
constexpr TextId kCancel = 9005_text, kTrain = 122000_text, kRefit = 122001_text, kStop = 122002_text,
                 kCollect = 122003_text, kNoFreeSlot = 122004_text, kAtCap = 122005_text, kRefitFirst = 122006_text,
                 kAskStop = 122007_text, kAskRefit = 122008_text, kPartIsLost = 122019_text, kWouldBring = 122021_text,
                 kClaimLater = 122022_text;
constexpr Size kTankCell{220, 130}, kAreaCell{200, 220};
// The place of `ratio_num`, the factor on the tank's growth after its refit. The sentence about it leaves room there.
constexpr InternationalUtil::ByLanguage<Point> kRatioAt{{366, 64}, {308, 64}};
constexpr int kSmallest = 1;  // the type of training that gives the least experience
constexpr float kArrowTime = 0.25f;
constexpr float kForecastRoom = 435;  // for the line that forecasts what a training brings or loses

TrainingModel& grounds() { return model<TrainingModel>(); }

// The question returns at once and `act` runs later, if at all, so it must own whatever it needs.
void confirm(TextId verb, const std::string& question, std::function<void()> act) {
  alert().show({.title = text(verb),
                .content = question,
                .size = {550, 280},
                .flags = {{text(kCancel)}, {text(verb)}},
                .btnClickFunc = [act](int button) {
                  if (button == 1) act();
                }});
}

// Picks the tank to show first: the one asked for, else one whose training is completed, else one
// in training, else the first idle tank with room to learn. If none of these exists, the result is
// null, and refresh() falls back on the first tank in the list.
TankPtr firstPick(int64_t tankUid) {
  if (const TankPtr asked = model<GarageModel>().getEntityByUniqueID(tankUid)) return asked;
  for (const TrainAreaEntity& area : grounds().trainList)
    if (area.isCompleted() && area.getTankEntity()) return area.getTankEntity();
  for (const TrainAreaEntity& area : grounds().trainList)
    if (const TankPtr training = area.getTankEntity()) return training;
  const auto tanks = model<GarageModel>().totalTanks();
  const auto canTrain = [](const TankPtr& tank) { return !tank->is_train && !isCurTankExpFull(*tank); };
  const auto first = std::ranges::find_if(tanks, canTrain);
  return first != tanks.end() ? *first : nullptr;
}

std::string nextRatioOf(const TankEntity& tank) { return Value(tank.getNextReformRatio()).text(); }
}  // namespace

TrainingView::TrainingView(int64_t tankUid)
    : BaseView("view/training/TrainingView"),
      selected_(firstPick(tankUid)),
      areaStep_(spreadCells(areaList, kAreaCell.width)) {
  auto& targets = guideGate().targets;
  targets["leave the training grounds"] =
      addView<ViewStyle1>({.titleUrl = "Resources/common/title/train_title.png", .onExit = [this] { dismiss(); }})
          .exitBtn;
  targets["begin the training"] = beginTrainBtn;
  targets["rush the training"] = rapidTrainBtn;
  for (int type = 1; type <= Training::kTypes; ++type)
    OnClick(fillIn("radioBtn%d", type), [this, type] {
      // Choosing a type only moves the tick and renews the forecast; nothing is sent before the
      // player begins the training.
      selectCostIdx_ = type;
      showCosts();
    });
  // selected_ needs no test here, as showPanel() shows this button only for a selected tank that
  // is idle.
  OnClick(beginTrainBtn, [this] { selected_->isNeedReform() ? refit() : begin(); });
  OnClick(stopTrainBtn, [this] { stop(); });
  OnClick(rapidTrainBtn, [this] { rush(); });
  OnClick("batchBtn", [this] { feedCards(); });
  OnClick("moveLeftBtn", [this] { scrollAreas(-1); });
  OnClick("moveRightBtn", [this] { scrollAreas(1); });
  InjectView("ratio_num").setPosition(kRatioAt());
  // The order matters: the lists need their callbacks before refresh() reloads them, and
  // scrollToSelected() needs the tanks that refresh() fetches.
  showLists();
  refresh();
  scrollToSelected();
}

void TrainingView::onEnter() {
  // The timer only has to move countdown, bars and forecast of the running training, so the lists
  // are not reloaded with it.
  listen(Runtime::TIMER_UPDATE, [this] { showTraining(); });
  listen(EventUtil::GARAGE_UPDATE, [this] { refresh(); });
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { showFunds(); });
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] { showFunds(); });
  // The model may have changed between the constructor, or an earlier visit, and this moment, when
  // no listener was active.
  refresh();
}

// --- Showing

void TrainingView::showLists() {
  // The callbacks read tanks_ and selected_ whenever a row is filled, so after a change of either
  // a reload() is enough.
  tankList.show(
      {.count = [this] { return int(tanks_.size()); },
       .size = kTankCell,
       .make = [] { return create<TankInfoCell>(); },
       .fill = [this](Node& row, int i) { viewOf<TankInfoCell>(row).render(*tanks_[i], tanks_[i] == selected_); },
       .tap = [this](int i) { select(tanks_[i]); }});
  // A tap on an occupied slot selects its tank and brings it into sight in the other list. A free
  // slot does not react.
  const auto selectTankOf = [this](int i) {
    const TankPtr tank = grounds().trainList[i].getTankEntity();
    if (!tank) return;
    select(tank);
    scrollToSelected();
  };
  areaList.show({.count = [] { return int(grounds().trainList.size()); },
                 .size = {areaStep_, kAreaCell.height},
                 .make = [this] { return create<TrainAreaCell>(thenRefresh()); },
                 .fill = [](Node& row, int i) { viewOf<TrainAreaCell>(row).render(grounds().trainList[i]); },
                 .tap = selectTankOf});
}

void TrainingView::refresh() {
  // Must be read before tanks_ is replaced. If the row is unchanged, the list stays where the
  // player has scrolled it.
  const int formerRow = selectedRow();
  tanks_ = model<GarageModel>().totalTanks();
  // The selected tank may have left the garage, for instance as food for another one. A
  // replacement is needed before the reload below, which highlights the selected row.
  if (!std::ranges::count(tanks_, selected_)) selected_ = tanks_.empty() ? nullptr : tanks_.front();
  tankList.reload();
  if (selectedRow() != formerRow) scrollToSelected();  // a new level has moved the selected tank up or down the list
  areaList.reload();
  showPanel();
  showFunds();
}

void TrainingView::showPanel() {
  // An idle tank shows either the costs or, when it is due, the refit; a tank in training shows
  // its slot. A tank marked as training whose slot the model doesn't know shows none of the three.
  const bool isIdle = selected_ && !selected_->is_train, isDue = isIdle && selected_->isNeedReform();
  InjectView("costIngfoBg").setVisible(isIdle || area());
  InjectView("costIngfoLayout").setVisible(isIdle && !isDue);
  InjectView("reformLayout").setVisible(isDue);
  InjectView("trainIngfoLayout").setVisible(area());
  InjectView("batchBtn").setVisible(area());
  beginTrainBtn.setVisible(isIdle);
  // One button serves both purposes; its tap handler makes the same distinction through
  // isNeedReform().
  beginTrainBtn.caption().setText(text(isDue ? kRefit : kTrain));
  // A tap on the grey button tells the player why it is grey.
  if (isIdle) beginTrainBtn.setBright(isDue || !isCurTankExpFull(*selected_));
  if (isDue) InjectView<Label>("ratio_num").setText(nextRatioOf(*selected_));
  showCosts();
  showTraining();
  // The step counts as done whenever the selected tank is in a slot, so it is also completed if
  // the training had begun before this screen was opened.
  if (area()) guideGate().done("begin the training");
}

void TrainingView::showCosts() {
  for (int type = 1; type <= Training::kTypes; ++type)
    InjectView<Label>(fillIn("costText%d", type)).setText(std::to_string(grounds().getTrainFee(type)));
  InjectView("tickSprite").setPosition(InjectView(fillIn("radioBtn%d", selectCostIdx_)).position());
  // begin() takes the same slot, so the forecast uses the class that will really apply. Without a
  // free slot there is nothing to forecast.
  const TrainAreaEntity* free = grounds().firstFreeArea();
  InjectView("outcome").setVisible(selected_ && free);
  if (selected_ && free) showOutcome(*selected_, free->quality);
}

// Shows what the ticked training would bring this tank. If experience would be lost, it warns the player, but only if a
// smaller training would waste less or the tank can't learn anything more.
void TrainingView::showOutcome(const TankEntity& tank, int64_t slotClass) {
  const Training::Progress now = progressOf(tank);
  const auto after = [&](int64_t exp) { return now.after(exp, levelCapOf(tank)); };
  const auto expOf = [&](int type) { return Training::expOf(type, slotClass, player::commander().level); };
  const auto lostBy = [&](int64_t exp) { return now.lossOf(exp, levelCapOf(tank)); };

  const int64_t exp = expOf(selectCostIdx_), lost = lostBy(exp), level = after(exp).level;
  // If the smallest training would lose 40 and the ticked one 900, the player is warned. With the
  // smallest one ticked, both losses are equal, and only a full tank brings the warning.
  const bool isWaste = lost > lostBy(expOf(kSmallest)) || (lost > 0 && isCurTankExpFull(tank));
  Label& outcome = InjectView<Label>("outcome");
  outcome.setText(isWaste ? text(kPartIsLost, level, lost) : text(kWouldBring, exp - lost, now.level, level));
  NodeUtil::shrinkToFit(outcome, kForecastRoom);
  outcome.setColor(isWaste ? Color{255, 120, 90} : ColorMapUtil::SOFT_GREEN);
}

void TrainingView::showTraining() {
  const TrainAreaEntity* slot = area();
  // Passing this line also proves that selected_ is set, since area() is null without it; the rest
  // relies on that.
  if (!slot) return;
  InjectView<Label>("trainTime").setText(NumberUtil::secondsToTimeStr(slot->getRemainTime()));
  InjectView("redDot").setVisible(slot->isCompleted());
  stopTrainBtn.caption().setText(text(slot->getRemainTime() > 0 ? kStop : kCollect));

  // What the tank would have if the training were claimed now; the stored level and experience
  // don't change until then.
  const Training::Progress before = progressOf(*selected_);
  const auto after = before.after(slot->hasExp(), levelCapOf(*selected_));
  const int64_t lost = before.lossOf(slot->hasExp(), levelCapOf(*selected_));
  Label& loss = InjectView<Label>("loss");
  // A refit has to wait for the end of the training, but the commander can rise before he claims it.
  const auto warning = [&] {
    return isCappedByRefit(*selected_) ? text(kPartIsLost, after.level, lost) : text(kClaimLater, lost);
  };
  loss.setText(lost > 0 ? warning() : "");
  NodeUtil::shrinkToFit(loss, kForecastRoom);

  const auto [level, exp] = before;
  // The lower bound of 1 keeps the division below valid when no experience is listed for the
  // level.
  const int64_t needed = std::max<int64_t>(1, Training::upgradeExp(level)), now = exp + slot->hasExp();
  const auto percentOf = [&](int64_t has) { return float(std::min(100.0, 100.0 * has / needed)); };
  // One bar shows what has been earned so far, the other what the slot's full amount would reach.
  // With 400 needed, 100 owned, 60 earned and 200 in slot->exp, they stand at 40 and 75 percent.
  InjectView<ProgressBar>("progressBar").setPercent(percentOf(now));
  InjectView<ProgressBar>("loadingBar").setPercent(percentOf(exp + slot->exp));
  // Once the earnings reach beyond this level, a fraction of its need would exceed the whole, so
  // the text names the usable experience and the levels instead.
  InjectView<Label>("progressNum")
      .setText(after.level > level ? text(kWouldBring, slot->hasExp() - lost, level, after.level)
                                   : fillIn("%d/%d", now, needed));
  InjectView<Label>("tankLevelNum").setText(std::to_string(level));
  InjectView<Label>("rapidTrainCost").setText(std::to_string(grounds().rapidCost));
  rapidPrice.setPrice(grounds().rapidCost);
  rapidTrainBtn.setBright(!isCurTankExpFull(*selected_));
}

void TrainingView::showFunds() {
  InjectView<Label>("diamondTxt").setText(InternationalUtil::getResNumString(player::commander().diamond()));
  InjectView<Label>("silverTxt").setText(InternationalUtil::getResNumString(player::commander().silver()));
}

// Reads the gains from the model, so it may be called only after a reply has been stored there.
void showGains(Point fromCentre) {
  const Size window = Stage::current().size();
  showSomeImageToast(grounds().getAddAttribute(), Point{window.width / 2, window.height / 2} + fromCentre);
}

// --- Choosing

const TrainAreaEntity* TrainingView::area() const { return selected_ ? grounds().areaOf(*selected_) : nullptr; }

// A selection that isn't in the list gives the row after the last one, which is 0 while tanks_ is
// empty.
int TrainingView::selectedRow() const { return int(std::ranges::find(tanks_, selected_) - tanks_.begin()); }

void TrainingView::select(TankPtr tank) {
  selected_ = std::move(tank);
  // Only the tank list marks the selection, so the slots need no reload.
  tankList.reload();
  showPanel();
}

void TrainingView::scrollToSelected() {
  const float above = float(selectedRow()) * kTankCell.height;
  // Puts the row in the middle of the visible part. With a list 650 high, row 5 begins at 650 and
  // the offset becomes 650 - (650 - 130) / 2 = 390. The clamp below keeps the first and last rows
  // at the edges.
  const float centred = above - (tankList.size().height - kTankCell.height) / 2;
  tankList.scrollTo({0, std::clamp(centred, 0.f, tankList.bottomEdge().y)});
}

void TrainingView::scrollAreas(int direction) {
  // Each tap moves by two cells from the present offset: with a step of 210 and an offset of 100,
  // the right arrow leads to 520, or to the right edge if that is nearer.
  const float to = areaList.offset().x + float(direction) * 2 * areaStep_;
  areaList.scrollTo({std::clamp(to, 0.f, areaList.rightEdge().x), 0}, kArrowTime);
}

// --- Acting

Answer TrainingView::thenRefresh() {
  return {life(), [this](const Value&) { refresh(); }};
}

void TrainingView::begin() {
  // Room comes first, then a free slot, then the funds, so a player is not told about money for a
  // training that couldn't begin anyway.
  if (!hasRoom()) return;
  const TrainAreaEntity* free = grounds().firstFreeArea();
  if (!free) return hint(text(kNoFreeSlot));
  if (award::affords(Training::currencyOf(selectCostIdx_), grounds().getTrainFee(selectCostIdx_)))
    TrainingService::startTrain(free->train_index, selected_->unique_id, selectCostIdx_, thenRefresh());
}

void TrainingView::stop() {
  if (!area()) return;
  // Slot and answer are fixed now, because the player may confirm later, when area() could give
  // another result. The answer only shows the gains; the redraw comes from the GARAGE_UPDATE that
  // the request dispatches.
  const auto collect = [slot = area()->train_index, answer = Answer(life(), [](const Value&) { showGains(); })] {
    TrainingService::stopTrainOrReceive(slot, answer);
  };
  // A training that has run its full time is collected without a question, as stopping it gives
  // nothing up.
  if (area()->getRemainTime() == 0) return collect();
  // The question names only what the tank can keep: of 500 earned with room for 320, it promises
  // 320.
  const int64_t earned = area()->hasExp(), lost = progressOf(*selected_).lossOf(earned, levelCapOf(*selected_));
  confirm(kStop, text(kAskStop, earned - lost), collect);
}

// Requires a selected tank. When there is no room, it also tells the player whether a refit or the
// commander's level is what holds the tank back.
bool TrainingView::hasRoom() const {
  if (!isCurTankExpFull(*selected_)) return true;
  hint(text(isCappedByRefit(*selected_) ? kRefitFirst : kAtCap));
  return false;
}

void TrainingView::rush() {
  const auto rushed = [](const Value&) {
    showGains();
    guideGate().done("rush the training");
  };
  // The order protects hasRoom(), which dereferences selected_: area() is null when no tank is
  // selected.
  if (area() && hasRoom() && award::affords(AwardType::DIAMOND, grounds().rapidCost))
    TrainingService::rapidTrain(area()->train_index, {life(), rushed});
}

void TrainingView::feedCards() {
  // The dialog receives the slot's number instead of a pointer, because the list of slots can be
  // rebuilt while it is open.
  if (area() && hasRoom()) showDialog<BatchTrainDialog>(selected_, area()->train_index);
}

void TrainingView::refit() {
  // The tank's id is captured rather than read from selected_ later, so the refit goes to the tank
  // that the question named. The answer redraws the screen, as reform() dispatches no event for
  // it.
  confirm(kRefit, text(kAskRefit, selected_->name(), nextRatioOf(*selected_)),
          [tankUid = selected_->unique_id(), answer = thenRefresh()] { TrainingService::reform(tankUid, answer); });
}

}  // namespace training
