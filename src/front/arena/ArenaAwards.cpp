/*
 * Lets the player turn over one of five cards to see an award that is already his, and previews
 * the rewards for ranks. The card view runs on timed actions: its constructor schedules five
 * deals, the last one unlocks the cards, and a tap leads to choose, which locks them again,
 * reveals the prizes in steps and finally lets the panel close the view. The preview dialog lists
 * the bands of arena_daily_award and then writes the player's own standing from ArenaModel.
 */
#include "arena/ArenaAwards.h"

#include "arena/ArenaModel.h"
#include "award/AwardCommand.h"
#include "award/AwardView.h"
#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/RichText.h"
#include "engine/TableView.h"
#include "ui/DialogStyle.h"

namespace arena {
using namespace award;

namespace {
constexpr TextId kClimb = 4018_text, kNightly = 4019_text, kHold = 4020_text, kPlace = 4021_text, kRewards = 4023_text,
                 kHighest = 4024_text, kByMail = 4025_text;
constexpr int kCards = 5, kAwardsOfABand = 3;
constexpr float kDealEvery = 0.15f, kTurnTime = 0.2f;
constexpr Color kCream{255, 242, 207}, kOrange{255, 136, 0}, kCyan{0, 255, 255}, kMissed{140, 140, 140};

Point slotOf(int place) { return {230.f + 205 * place, 370}; }
std::string iconOf(const Value& award) { return getAwardIconByType(int(award["type"].whole()), award["id"]); }
}  // namespace

ArenaAwardCard::ArenaAwardCard(std::function<void()> onClick) : BaseView("view/arena/ArenaAwardCard") {
  OnClick(card, std::move(onClick), {.isScale = false});
  card.setTouchable(false);
}

// The wait equals the time in which the card shrinks to no width, so the face begins to widen just
// when the card is gone.
void ArenaAwardCard::playFx() {
  card.run(ScaleTo(kTurnTime, 0, 1));
  InjectView("face").run(Sequence(Wait(kTurnTime), ScaleTo(kTurnTime, 1, 1)));
}

ArenaAwardView::ArenaAwardView(const Value& awards, const Value& show_awards)
    : BaseView("view/arena/ArenaAwardView"), awards_(awards), show_awards_(show_awards) {
  OnClick(panel, [this] { dismiss(); }, {.isScale = false});
  // Stays locked until the last step of choose, so that a stray tap can't close the view before
  // the prizes are shown.
  panel.setTouchable(false);
  // The deals start at 0.15, 0.3, 0.45, 0.6 and 0.75 seconds. Their order matters: deal appends to
  // cards_, and choose and reveal use the place as the index.
  for (int place = 0; place < kCards; ++place)
    panel.run(Sequence(Wait(kDealEvery * (place + 1)), Call([this, place] { deal(place); })));
}

void ArenaAwardView::deal(int place) {
  cards_.push_back(&addViewTo<ArenaAwardCard>(InjectView("table"), [this, place] { choose(place); }));
  Node& card = cards_.back()->node();
  card.setPosition({640, 870});
  card.setOpacity(0);
  card.setScale(1.5f);
  DRUPlaySound::playEffect(SoundType::SWITCH_CHAPTER);
  // The fade is the longest part, so the last card, dealt at 0.75 seconds, is done at about 1.25.
  // The four earlier cards pass false here, which keeps taps out while cards are still missing.
  card.run(Sequence(Together(FadeIn(0.5f), MoveTo(0.2f, slotOf(place)),
                             Sequence(ScaleTo(0.2f, 0.5f), ScaleTo(0.1f, 1.5f), ScaleTo(0.1f, 0.9f))),
                    Call([this, place] { setCardsTouchable(place == kCards - 1); })));
}

void ArenaAwardView::choose(int chosen) {
  // Comes first, so that a second tap can't start another reveal while this one runs.
  setCardsTouchable(false);
  DRUPlaySound::playEffect(SoundType::SWITCH_CHAPTER);
  InjectView("JJC_0018_4").setVisible(false);  // the words "tap a card"
  cards_[chosen]->InjectView("light").setVisible(true);
  reveal(chosen, awards_[0]);
  const auto revealOthers = [this, chosen] {
    for (int place = 0; place < kCards; ++place) {
      if (place == chosen) continue;
      // show_awards_ has no entry for the chosen card, so later places move down by one: with card
      // 2 chosen, places 0, 1, 3 and 4 take entries 0, 1, 2 and 3.
      reveal(place, show_awards_[place < chosen ? place : place - 1]);
      cards_[place]->node().setTint(kMissed);
    }
  };
  const auto present = [this] {
    panel.setTouchable(true);
    InjectView("leaveTip").setVisible(true);
    AwardCommand::show(awards_);
  };
  panel.run(Sequence(Wait(1), Call(revealOthers), Wait(1), Call(present)));
}

void ArenaAwardView::reveal(int place, const Value& award) {
  // Without an award the card still turns over, but no prize is added.
  if (award.exists()) {
    const ItemData prize = getItemData(award);
    viewOf<AwardView>(cards_[place]->InjectView("prize").add(createAwardView(prize))).showTitle(false);
    cards_[place]->InjectView<Sprite>("face").setPicture(fillIn("Resources/arena/prize_%d.png", prize.quality));
  }
  cards_[place]->playFx();
}

void ArenaAwardView::setCardsTouchable(bool touchable) {
  for (ArenaAwardCard* card : cards_) card->card.setTouchable(touchable);
}

void AwardPreviewCell::render(const Value& band) {
  InjectView<Label>("rank").setText(rangeOf(band));
  for (int i = 1; i <= kAwardsOfABand; ++i) {
    const Value& award = band["award"][i - 1];
    InjectView<Label>(fillIn("num%d", i)).setText(award["num"].text());
    InjectView<Sprite>(fillIn("icon%d", i)).setPicture(award.exists() ? iconOf(award) : "");
  }
}

AwardPreviewDialog::AwardPreviewDialog() : BaseDialog("view/arena/AwardPreviewDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {896, 587}});
  const float size = InternationalUtil::getLabel1FontSize();
  for (const auto& [name, words] : {std::pair{"label1", kClimb}, {"label2", kNightly}}) {
    InjectView<Label>(name).setFont("", size);
    InjectView<Label>(name).setText(text(words));
  }
  const Value& bands = config("arena_daily_award");
  // The view's rows count from 0 and those of the config table from 1, so row 0 shows bands[1].
  InjectView<TableView>("bands").show(
      {.count = [&bands] { return int(bands.size()); },
       .size = {800, 50},
       .make = [] { return create<AwardPreviewCell>(); },
       .fill = [&bands](Node& row, int index) { viewOf<AwardPreviewCell>(row).render(bands[index + 1]); }});
  refresh();
}

void AwardPreviewDialog::refresh() {
  const auto& arena = model<ArenaModel>();
  const float size = InternationalUtil::getLabel1FontSize();
  const std::string blank = InternationalUtil::blank();
  RichText& present = InjectView<RichText>("present");
  present.clear();
  present.add(text(kHold) + blank, {.size = size, .color = kCream});
  present.add(text(kPlace, arena.rank()), {.size = size, .color = kOrange});
  present.add(blank + text(kRewards), {.size = size, .color = kCream});
  // bandOf returns a value, so band keeps it alive for the whole loop.
  for (const Value band = bandOf(arena.rank()); const Value& award : band["award"].items()) {
    present.add(" " + award["num"].text(), {.size = size, .color = kCream});
    auto icon = make<Sprite>(iconOf(award));
    // Brings the icon to a height of 40 and keeps its proportions: 120 by 80 becomes 60 by 40.
    icon->setSize({icon->size().width * 40 / icon->size().height, 40});
    present.add(std::move(icon));
  }
  RichText& best = InjectView<RichText>("best");
  best.clear();
  best.add(text(kHighest), {.size = size, .color = kCream});
  best.add(blank + std::to_string(arena.max_rank) + blank, {.size = size, .color = kOrange});
  best.add(text(kByMail), {.size = size, .color = kCyan});
}

}  // namespace arena
