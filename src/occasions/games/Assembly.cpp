/*
 * Runs one round of the card game at a time: pick sends the claim, turnOver shows the won card,
 * showPrize presents the award, showOthers turns the remaining cards and reset lays them all down.
 * Each stage starts the next from a callback or a timed motion, so the durations must fit
 * together. The faces are temporary nodes laid over the fixed cards, and isRevealing_ blocks new
 * picks from the reply until the last card is back. The labels come from the event's record, but
 * the prize comes from the reply itself.
 */
#include "games/Assembly.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/AwardItem.h"
#include "core/Chance.h"
#include "core/Config.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "events/OperatingActivities.h"
#include "rules/modules/Occasions.h"

namespace games {
using namespace events;

namespace {
constexpr TextId kNoCalls = 42001_text, kCallsOver = 42002_text, kTimeLeft = 42003_text, kAmount = 42004_text,
                 kFull = 42005_text, kCallsLeft = 42006_text, kUpTo = 42007_text, kCallsADay = 42009_text;
constexpr int kCards = 6, kHighestMultiple = 8;
constexpr float kHalfTurn = 0.15f, kPause = 1.5f;

Value getAssemblyInfo() { return model<OperatingActivitiesModel>().record(ModuleType::ASSEMBLY); }
Motion toEdge() { return ScaleTo(kHalfTurn, 0, 1.1f).eased(sineIn); }
Motion fromEdge() { return ScaleTo(kHalfTurn, 1).eased(backOut); }
}  // namespace

void updateAssembly(const Value& reply) {
  model<OperatingActivitiesModel>().initInfo(ModuleType::ASSEMBLY, Value::record({{"activity_info", reply}}));
}

// With lot 8 the rows come as 4, 5, 6, 1, 2, 3; if row 5 was won, 4, 6, 1, 2, 3 remain. The lot is
// reduced before the step is added, so a huge one can't overflow. It must not be negative, or the
// row could fall below 1.
std::vector<Value> getAssOtherAward(int64_t wonRow, int64_t lot) {
  std::vector<Value> awards;
  for (int64_t step = 1; step <= kCards; ++step)
    if (const int64_t row = (lot % kCards + step) % kCards + 1; row != wonRow)
      awards.push_back(config("assembly_award")[row]["award"]);
  return awards;
}

AssemblyDialog::AssemblyDialog() : BaseDialog("assembly/ui/AssemblyDialog") {
  OnClose("close_btn", {}, kUsualTap);
  for (int number = 1; number <= kCards; ++number)
    OnClick(card(number), [this, number] { pick(number); }, {.isScale = false});
  refresh();
}

void AssemblyDialog::refresh() {
  const Value info = getAssemblyInfo();
  // Without an end in the record, the countdown keeps the one it was given before.
  if (const int64_t end = info["end_time"].whole()) timeLeft_.runUntil(end);  // the reply to a call may lack it
  const bool isFull = info["today_times"].whole() >= info["max_times"].whole();
  for (const std::string amount : {"silver", "diamond", "energy"})
    InjectView<Label>(amount + "_txt")
        .setText(isFull ? text(kFull) : text(kAmount, InternationalUtil::getResNumString(info[amount])));
  InjectView<Label>("num_txt").setText(text(kCallsLeft) + info["left_times"].text());
  InjectView<Label>("tip_txt").setText(text(kUpTo) + info["max_times"].text() + text(kCallsADay));
  InjectView<Label>("get_txt").setText(info["today_times"].text());
}

void AssemblyDialog::updateTime(int64_t secondsLeft) {
  const std::string left =
      secondsLeft > 0 ? NumberUtil::secondsToTimeStr(secondsLeft, NumberUtil::AllInWords) : text(kCallsOver);
  InjectView<Label>("time_txt").setText(text(kTimeLeft) + left);
}

void AssemblyDialog::pick(int number) {
  if (getAssemblyInfo()["left_times"].whole() <= 0) return hint(text(kNoCalls));
  if (isRevealing_) return;
  const auto reveal = [this, number](const Value& reply) {
    isRevealing_ = true;
    refresh();
    turnOver(number, reply["award"], [this, number, reply] { showPrize(number, reply); });
  };
  // The usual award display is turned off, because showPrize presents the award once the card has
  // turned.
  OperatingActivitiesService::getCommonGiftAward(ModuleType::ASSEMBLY, {.isShowAward = false}, {life(), reveal});
}

void AssemblyDialog::showPrize(int number, const Value& call) {
  // Lies behind the faces and plays without end; reset removes it along with them, as it is a
  // child of the same node.
  Effect& shine = faces.add(make<Effect>("fx/ui/ui_fx_tishi"), -1);
  shine.setPosition(card(number).position());
  shine.setScale(1.7f);
  shine.play(0, Effect::ForEver);

  // With no award there is no window whose closing could continue the round, so the next stage is
  // called directly.
  if (call["award"].size() == 0) return showOthers(number, call);
  // The player may close the dialog before the award window, hence the guard on the callback.
  const auto seen = guarded(life(), [this, number, call] { showOthers(number, call); });
  const int multiple = int(std::clamp<int64_t>(call["double"].whole(), 0, kHighestMultiple));
  award::AwardCommand::show(call["award"], {.callback = seen, .critMultiple = multiple});
}

void AssemblyDialog::showOthers(int picked, const Value& call) {
  // At least five awards come back, as at most one of the six rows is left out. The loop takes
  // exactly five, so `next` can't run past the end.
  const auto others = getAssOtherAward(call["id"].whole(), chance());
  auto next = others.begin();
  for (int number = 1; number <= kCards; ++number)
    if (number != picked) turnOver(number, *next++);
  // The turn takes 0.3 seconds, which leaves 1.5 to look at the cards.
  faces.run(Sequence(Wait(2 * kHalfTurn + kPause), Call([this] { reset(); })));
}

// The card narrows to its edge in 0.15 seconds while the face waits, already as narrow and as tall
// as the card will be. Then the face widens, so the two look like one turning card. Only the first
// award fits on it.
void AssemblyDialog::turnOver(int number, const Value& awards, std::function<void()> turned) {
  Node& face = faces.add(make<Sprite>("assembly/res/face.png"));
  face.setPosition(card(number).position());
  face.setScale(0, 1.1f);
  if (awards[0].exists()) {
    Node& prize = face.add(award::createAwardView(awards[0]));
    prize.setPosition({face.size().width / 2, 126});
    prize.setScale(0.88f);  // its name fits within the card's rim
  }
  card(number).run(toEdge());
  face.run(Sequence(Wait(kHalfTurn), fromEdge(), Call(turned ? std::move(turned) : [] {})));
}

void AssemblyDialog::reset() {
  for (const auto& face : faces.children()) face->run(Sequence(toEdge(), Remove()));
  for (int number = 1; number <= kCards; ++number) card(number).run(Sequence(Wait(kHalfTurn), fromEdge()));
  // Picks stay blocked for these 0.3 seconds too, or a new face could appear over a card that is
  // still turning back.
  faces.run(Sequence(Wait(2 * kHalfTurn), Call([this] { isRevealing_ = false; })));
}

}  // namespace games
