/*
 * Turns the ticked packs into a forecast and then into a single request. Taps change only choice_,
 * and refresh() redraws ticks, card count and forecast from it, so nothing on screen has to be
 * kept in step by hand. feed() sends the choice; its reply clears the ticks, redraws against the
 * updated tank, and shows the gains in place of the forecast. The dialog closes itself in
 * refresh() once the tank has no room left.
 */
#include "training/BatchTrainDialog.h"

#include "award/Price.h"
#include "base/Text.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "rules/AwardType.h"
#include "tank/TankItem.h"
#include "training/TrainingService.h"
#include "training/TrainingView.h"

namespace training {
using namespace tank;

namespace {
constexpr TextId kTooFewCards = 122017_text, kNothingChosen = 122018_text, kWouldLose = 122019_text,
                 kGain = 122020_text;
constexpr int kOptions = Training::kCardPacks.size();

// An offset from the centre of the window, as showGains() expects it.
constexpr Point kOverTank{202, -130};
// Seconds until a rising number has left the panel, and from one rising number to the next.
constexpr float kRise = 0.9f, kNextRise = 0.3f;

int64_t ownedCards() { return award::balanceOf(AwardType::EXP_CARD); }
}  // namespace

BatchTrainDialog::BatchTrainDialog(TankPtr tank, int slot)
    : BaseDialog("view/training/BatchTrainDialog"), tank_(std::move(tank)), slot_(slot) {
  OnClose("closeBtn", {}, {.audioType = SoundType::BTN_CLOSE});
  for (int option = 1; option <= kOptions; ++option)
    OnClick(fillIn("btn_tick_%d", option), [this, option] { toggle(option); });
  OnClick("choiceBtn", [this] { chooseBest(); });
  OnClick("confirmBtn", [this] { feed(); });
  addViewTo<TankItem>(InjectView("tank")).update(*tank_, {.namePos = TankItem::kNameInside});
  refresh();
}

void BatchTrainDialog::refresh() {
  if (isCurTankExpFull(*tank_)) return dismiss();
  // A choice that has become too expensive is dropped whole, not trimmed to the cards that are
  // left.
  if (choice_.cards() > ownedCards()) choice_ = {};
  InjectView<Label>("cardNum").setText(fillIn("x %d", ownedCards()));
  for (int option = 1; option <= kOptions; ++option)
    InjectView(fillIn("card_tick_%d", option)).setVisible(choice_.isTicked(option));
  showOutcome();
}

void BatchTrainDialog::showOutcome() {
  // showGainsInPanel() may have left a fade running here. Without the stop and the full opacity, a
  // new tick would change a forecast that is still invisible.
  outcome.stopMotions();
  outcome.setOpacity(255);
  const int64_t exp = choice_.cards() * Training::kCardExp;
  // The level gain counts the cards alone, but the loss also counts what the running training has
  // earned, as both have to fit below the cap. With room for 1000, 300 earned and cards worth 800,
  // the cards alone would fit, yet 100 would be lost.
  const int64_t cap = levelCapOf(*tank_), inAll = exp + earnedFor(*tank_);
  const Training::Progress now = progressOf(*tank_), then = now.after(exp, cap);
  const int64_t lost = now.lossOf(inAll, cap);
  InjectView<Label>("expGain").setText(text(kGain, exp));
  InjectView<Label>("levelGain")
      .setText(then.level > now.level ? fillIn("LV.%d → LV.%d", now.level, then.level) : fillIn("LV.%d", now.level));
  InjectView<Label>("loss").setText(lost > 0 ? text(kWouldLose, now.after(inAll, cap).level, lost) : "");
}

// The gained numbers rise where the dialog's forecast stands, so the forecast fades out meanwhile.
void BatchTrainDialog::showGainsInPanel() {
  showGains(kOverTank);
  const auto gains = float(model<TrainingModel>().getAddAttribute().size());
  // The wait grows with the count of rising numbers: for three gains it lasts 0.9 + 3 * 0.3 = 1.8
  // seconds.
  outcome.run(Sequence(FadeOut(0.1f), Wait(kRise + kNextRise * gains), FadeIn(0.2f)));
}

void BatchTrainDialog::toggle(int option) {
  // Only ticking can fail; a ticked pack can be unticked whatever the player owns.
  if (!choice_.toggle(option, ownedCards())) return hint(text(kTooFewCards));
  refresh();
}

void BatchTrainDialog::chooseBest() {
  if (ownedCards() <= 0) return hint(text(kTooFewCards));
  choice_.optimalMassRapidScheme(ownedCards(), roomOf(*tank_));
  refresh();
}

void BatchTrainDialog::feed() {
  if (choice_.cards() == 0) return hint(text(kNothingChosen));
  const auto begin = [this] {
    choice_ = {};  // unticks all packs, even if no answer came: the tank may have got them
    refresh();
  };
  // begin() has to come first: its refresh reaches showOutcome(), which would stop the fade that
  // showGainsInPanel() starts.
  const auto fed = [this, begin](const Value&) {
    begin();
    showGainsInPanel();
  };
  TrainingService::massRapid(slot_, choice_.getSelectCardList(), {life(), fed, {}, begin});
}

}  // namespace training
