/*
 * Carries the meal event from serving to prize. The requests write the server's status and the
 * prize list into PotModel, and the screen draws itself from that status together with its own
 * phase_. After eating, taps on the background lead from stacked to dealt to shuffled pots, and a
 * tap on a lid asks for the prize. Timed motions end the dealing and shuffling, so the waits of
 * the screen and of the single pots must agree.
 */
#include "games/Pot.h"

#include "award/AwardCommand.h"
#include "award/AwardItem.h"
#include "engine/Motion.h"
#include "ui/ViewStyle1.h"

namespace games {
using namespace award;

namespace {
constexpr TextId kDelicious = 24003_text, kMealTimes = 80004_text, kLineUp = 80005_text, kPickOne = 80006_text,
                 kShuffle = 80007_text, kEnjoy = 80008_text;
constexpr int kPots = 5;
constexpr Point kStack{5.5f, 0}, kChicken{6.5f, -170.5f}, kBob{0, 10}, kAbovePot{0, 140.5f};
constexpr float kDealSeconds = 0.1f, kShuffleStep = 0.5f;
}  // namespace

void PotModel::update(const Value& reply) {
  status = reply["status"].whole(status);
  if (reply["list"].exists()) list = reply["list"];
}

void PotService::main(Answer answer) {
  const auto take = [](const Value& reply) {
    model<PotModel>().status = reply["status"].whole();
    model<PotModel>().list = reply["list"];
  };
  // Marked as shared, because a meal may begin or end while the player is there.
  Http::ask("Pot.main", Value::record(), take, std::move(answer), {.isShared = true});
}

void PotService::eat(Answer answer) {
  Http::send(
      "Pot.eat", Value::record(), [](const Value& reply) { model<PotModel>().update(reply); }, std::move(answer));
}

void PotService::getAward(Answer answer) {
  const auto take = [](const Value& reply) {
    model<PotModel>().update(reply);
    AwardCommand::add(reply["award"]);
  };
  Http::send("Pot.getAward", Value::record(), take, std::move(answer));
}

// One pot of the row. `home` is read from the layout while the pot is being built, before a motion
// can shift it, and is the place it returns to.
class PotPoint : public BaseView {
 public:
  explicit PotPoint(std::function<void(PotPoint&)> tapped) : BaseView("view/pot/potPoint") {
    OnClick(closed, [this, tapped = std::move(tapped)] { tapped(*this); });
  }

  void setClosed(bool isClosed) {
    closed.setVisible(isClosed);
    open.setVisible(!isClosed);
  }
  void clear() {
    setClosed(false);
    itemContainer.removeChildren();
  }
  void stand(Point at) {
    node().setPosition(at);
    shade.setVisible(at == home);  // stacked pots hang in the air and cast no shadow
  }
  // Position and scale are set anew, because an earlier shuffle() leaves the container moved and
  // at a tenth of its size.
  void upReward(const Value& award) {
    shade.setVisible(true);
    itemContainer.removeChildren();
    itemContainer.setPosition(kAbovePot);
    itemContainer.setScale(0);
    itemContainer.run(ScaleTo(0.2f, 1).eased(backOut));
    if (award.exists()) itemContainer.add(createAwardView(award));
  }
  // This pot's part in the shuffling: the prize drops in, the lid goes on, and the pot moves to the stack and back to
  // its place.
  void shuffle() {
    // The player may go on before the prize has finished popping up, which takes 0.2 s. Without
    // the stop, two motions would change the scale at once.
    itemContainer.stopMotions();
    itemContainer.setScale(1);
    itemContainer.run(Together(TurnBy(kShuffleStep, 720), ScaleTo(kShuffleStep, 0.1f),
                               CurveTo(kShuffleStep, kAbovePot, {-250, 30}, {})));
    const auto cover = [this] {
      itemContainer.removeChildren();
      setClosed(true);
      shade.setVisible(false);
    };
    // Three steps of 0.5 s: waiting for the prize to drop, the way by the stack, the way home.
    // PotView::shuffle() waits 3 * kShuffleStep for them, so a further step here must be counted
    // there.
    node().run(Sequence(Wait(kShuffleStep), Call(cover), CurveTo(kShuffleStep, kStack, kStack + Point{0, 200}, kStack),
                        MoveTo(kShuffleStep, home).eased(sineInOut), Call([this] { stand(home); })));
  }

  const Point home = node().position();
  Node &closed = InjectView("close"), &open = InjectView("open"), &itemContainer = InjectView("itemContainer"),
       &shade = InjectView("shade");
};

PotView::PotView() : BaseView("view/pot/PotView") {
  addView<ViewStyle1>({.titleUrl = "Resources/pot/title.png", .onExit = [this] { dismiss(); }});
  OnClick("BG", [this] { goOn(); }, {.isScale = false});
  OnClick(chicken, [this] { eat(); });
  for (int number = 1; number <= kPots; ++number)
    pots_.push_back(
        &InjectCustomView<PotPoint>("pot" + std::to_string(number), [this](PotPoint& pot) { getAward(pot); }));
  chicken.run(
      Forever(Sequence(MoveTo(1, kChicken + kBob).eased(sineInOut), MoveTo(1, kChicken - kBob).eased(sineInOut))));
  refresh();
}

void PotView::refresh() {
  const int64_t status = model<PotModel>().status;
  const bool isServed = status == PotModel::Served, isEaten = status == PotModel::Eaten,
             isDrawn = status == PotModel::Drawn;
  if (!isEaten && !isDrawn) {  // the next meal begins with stacked, empty pots
    phase_ = Pots::Stacked;
    for (PotPoint* pot : pots_) pot->clear();
  }
  InjectView("place").setVisible(!isEaten && !isDrawn);
  InjectView("closedPot").setVisible(!isServed);
  chicken.setVisible(isServed);
  InjectView("tips1").setVisible(isServed);
  InjectView("BG").setTouchable(!isServed);
  InjectView("pots").setVisible(isEaten || isDrawn);
  // In later phases the motions own the positions, and deal() and shuffle() both call refresh(). A
  // screen opened after the draw is still Stacked here, so its pots go to their homes.
  if (phase_ == Pots::Stacked)
    for (PotPoint* pot : pots_) pot->stand(isEaten ? kStack : pot->home);
  // `phase_ < Pots::Shuffling` leans on the order of the enum: once Stacked is ruled out, it
  // covers Dealing and Dealt.
  say(isDrawn                    ? kEnjoy
      : !isEaten                 ? kMealTimes
      : phase_ == Pots::Stacked  ? kLineUp
      : phase_ < Pots::Shuffling ? kShuffle
                                 : kPickOne);
}

void PotView::say(TextId line) {
  sayContent.setText(text(line));
  const Size bubble{sayContent.size().width + 40, sayContent.size().height + 60};
  InjectView("say1").setSize(bubble);
  sayContent.setPosition({20, bubble.height - 20});
}

void PotView::eat() {
  PotService::eat({life(), [this](const Value&) {
                     hint(text(kDelicious));
                     refresh();
                   }});
}

void PotView::goOn() {
  // Motions are running, and their last Call sets the next phase. Once the pots are Shuffled, a
  // tap here does nothing while the status is Eaten: the player has to choose a lid.
  if (phase_ == Pots::Dealing || phase_ == Pots::Shuffling) return;
  if (model<PotModel>().status != PotModel::Eaten) return dismiss();
  if (phase_ == Pots::Stacked) return deal();
  if (phase_ == Pots::Dealt) shuffle();
}

void PotView::deal() {
  phase_ = Pots::Dealing;
  refresh();
  // The pot at index n starts after n * 0.1 s and moves for 0.1 s. The last one, index 4, arrives
  // at 0.5 s, just when the prizes are shown.
  for (int index = 0; index < kPots; ++index)
    pots_[index]->node().run(
        Sequence(Wait(kDealSeconds * index), MoveTo(kDealSeconds, pots_[index]->home).eased(sineInOut)));
  const auto showPrizes = [this] {
    for (int index = 0; index < kPots; ++index) pots_[index]->upReward(model<PotModel>().list[index]);
    phase_ = Pots::Dealt;
  };
  node().run(Sequence(Wait(kDealSeconds * kPots), Call(showPrizes)));
}

void PotView::shuffle() {
  phase_ = Pots::Shuffling;
  refresh();
  for (PotPoint* pot : pots_) pot->shuffle();
  node().run(Sequence(Wait(3 * kShuffleStep), Call([this] { phase_ = Pots::Shuffled; })));
}

void PotView::getAward(PotPoint& pot) {
  // Opens at once, before the server answers; a refusal or a failure puts the lid back.
  pot.setClosed(false);
  const auto drawn = [this](const Value& reply) {
    AwardCommand::show(reply["award"]);
    refresh();
  };
  const auto closeAgain = [&pot](const auto&...) { pot.setClosed(true); };
  PotService::getAward({life(), drawn, closeAgain, closeAgain});
}

}  // namespace games
