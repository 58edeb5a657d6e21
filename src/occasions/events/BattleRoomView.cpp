/*
 * Shows the modes in names_ as a scrolling list of cards and keeps them up to date. refresh()
 * copies the names from ActivityLists and reloads the list, whose callbacks read names_ by index.
 * A watch on the frontmost node fetches the modes again when the room comes back to the top. While
 * the guide leads to a card, leadTo() scrolls there and gives the background the tap, and
 * followGuide() switches touch between the list and the background.
 */
#include "events/BattleRoomView.h"

#include <algorithm>
#include <utility>

#include "core/ActivitiesCommand.h"
#include "core/ColorMarkup.h"
#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Pictures.h"
#include "engine/RichText.h"
#include "engine/Stage.h"
#include "events/ActivityLists.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"
#include "rules/modules/Front.h"
#include "ui/BaseScene.h"
#include "ui/ViewStyle1.h"

namespace events {

namespace {
constexpr TextId kOpensAt = 70041_text, kAttemptsLeft = 70060_text, kAllQuiet = 121002_text;
constexpr Size kCard{305, 505};
constexpr float kGuidedGap = 5, kGuidedMargin = 20;

// Whether the player's guide goes on at a mode's card. For most modes it ends in this room.
bool isLedTo(std::string_view name) {
  return name == ModuleType::ARENA || name == ModuleType::CLASSIC_BATTLE || name == ModuleType::FIGHT_JAPAN;
}

// A mode's card. render() stores the mode's name as the node's name, under which the red dot and
// the guide's target are then looked up, so it has to run before onEnter().
class RoomCell : public BaseView {
 public:
  RoomCell() : BaseView("view/activity/RoomCell") {}

  void render(const std::string& name) {
    node().name = name;
    // Only the title picture is looked for. If it is missing, both pictures fall back to
    // "unknown", so a mode needs the two together.
    const bool hasCard = Stage::current().pictures->has("Resources/activity/title_" + name + ".png");
    const std::string look = hasCard ? name : "unknown";
    title.setPicture("Resources/activity/title_" + look + ".png");
    picture.setPicture("Resources/activity/img_" + look + ".jpg");

    const Value& row = functions::functionNamed(name);
    const int64_t level = row["open_level"].whole();
    const Value attempts = model<ActivityLists>().attemptsAt(name);
    // One label serves two purposes. With an open_level of 15, a commander of level 10 sees the
    // opening level, and one of level 15 sees the attempts left, even if they are 0. Where no
    // attempts are counted the label is empty.
    if (player::commander().level < level)
      openLevel.setText(text(kOpensAt, level));
    else
      openLevel.setText(attempts.exists() ? text(kAttemptsLeft, attempts.whole()) : "");
    // Reads the label's text, so it must come after the label is set: the ornament fills the place
    // of an empty one.
    InjectView("ornament").setVisible(openLevel.text().empty());
    const std::string introduction = tableText(row, "introduce2");
    // The markup is added to what is there, so a card that is filled again would keep its former
    // text.
    description.clear();
    ColorMarkup::add(description, ColorMarkup::read(introduction), {.size = 18});
    InjectView("plan").setVisible(introduction.empty());
  }

  void onEnter() override {
    listen(reddot::RECORD_CHANGED, [this] { showDot(); });
    showDot();
    guideGate().targets[node().name] = frame;
  }

 private:
  void showDot() { redDot.setVisible(reddot::isLit(node().name)); }

  Sprite& title = InjectView<Sprite>("title");
  Sprite& picture = InjectView<Sprite>("picture");
  Node& frame = InjectView("frame");
  RichText& description = InjectView<RichText>("description");
  Label& openLevel = InjectView<Label>("openLevel");
  Node& redDot = InjectView("redDot");
};
}  // namespace

BattleRoomView::BattleRoomView() : BaseView("view/activity/BattleRoomView") {
  addView<ViewStyle1>({.titleUrl = "Resources/common/title/zuozhanshi.png", .onExit = [this] { dismiss(); }});
  InjectView<Label>("quietTxt").setText(text(kAllQuiet));
  // The callbacks look into names_ when they are called, so a reload() is enough after names_ has
  // changed.
  roomList.show({.count = [this] { return int(names_.size()); },
                 .size = kCard,
                 .make = [] { return create<RoomCell>(); },
                 .fill = [this](Node& card, int index) { viewOf<RoomCell>(card).render(names_[index]); },
                 .tap =
                     [this](int index) {
                       DRUPlaySound::playEffect(SoundType::COMMON_CLICK);
                       ActivitiesCommand::showActivity(names_[index]);
                     }});
  refresh();
  // In a mode the player may spend attempts. So the list is fetched anew when he has closed what lay over the room.
  Stage::current().realClock.every(life(), 0, [this, isOnTop = true](float) mutable {
    // The exchange yields the former state and stores the new one, so the fetch starts once per
    // return to the top and not at every tick. Starting with true avoids a fetch for a room that
    // is on top from the outset.
    const bool wasOnTop = std::exchange(isOnTop, frontmost() == &node());
    if (isOnTop && !wasOnTop)
      ActivityLists::fetch(ActivityLists::BattleRoom, {life(), [this](const Value&) { refresh(); }},
                           {.showLoading = false, .isSilent = true});
  });
  // Comes after refresh(), because leadTo() searches names_.
  if (dru.isTriggerGuide) leadTo(guideGate().getTriggerGuideIcon());
}

void BattleRoomView::refresh() {
  names_ = model<ActivityLists>().names(ActivityLists::BattleRoom);
  InjectView("quiet").setVisible(names_.empty());
  roomList.reload();
}

// Scrolls to the card to which the guide leads. The guide lets only a tap on that card through, and the list can't be
// touched meanwhile, so the background takes the tap and opens the mode.
void BattleRoomView::leadTo(const std::string& name) {
  const auto card = std::ranges::find(names_, name);
  if (card == names_.end()) return;
  // How far the card's right edge lies beyond the screen. On a screen 960 wide, the fourth card
  // ends at 310 * 4 = 1240, which is 280 too far, so the list scrolls to 300. The third ends at
  // 930 and needs no scrolling.
  const float beyond = (kGuidedGap + kCard.width) * float(card - names_.begin() + 1) - Stage::current().size().width;
  if (beyond > 0) roomList.scrollTo({beyond + kGuidedMargin, 0});
  if (!isLedTo(name)) return;
  OnClick(bg, [name] { ActivitiesCommand::showActivity(name); }, {.isScale = false});
}

// Exactly one of the list and the background can be touched. It runs on entering and whenever the
// guide changes, so the list can be touched again once the guide no longer leads to a card here.
void BattleRoomView::followGuide() {
  const bool isLed = dru.isTriggerGuide && isLedTo(guideGate().getTriggerGuideIcon());
  roomList.setTouchable(!isLed);
  bg.setTouchable(isLed);
}

void BattleRoomView::onEnter() {
  listen(GuideGate::CHANGED, [this] { followGuide(); });
  followGuide();
}

}  // namespace events
