/*
 * Shows the heroes of one month and lets the player leaf through the months and watch the battles
 * of each hero. The first month is fetched by the caller and passed in; later ones come through
 * turn() and end in the same updateView(). A hero's button asks for his log, which opens a dialog
 * whose rows each fetch and replay one fight. listCombats() fills such a list for different
 * layouts.
 */
#include "race/HeroView.h"

#include "battle/playBattle.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "player/UserResUtil.h"
#include "race/GreatestRaceModel.h"
#include "ui/DialogStyle.h"
#include "ui/HelpDialog.h"
#include "ui/ViewStyle1.h"

namespace race {

namespace {
constexpr TextId kNoRecords = 90211_text, kHeroesOfMonth = 90212_text, kVacant = 126002_text;
constexpr int kHeroes = 4;
constexpr Color kLit{255, 255, 255}, kInTheDark{8, 10, 12};  // a vacant place shows only an outline
}  // namespace

HeroView::HeroView(const Value& history) : BaseView("greatest_race/ui/HeroView") {
  addView<ViewStyle1>({.titleUrl = kTitleUrl, .onExit = [this] { dismiss(); }});
  OnClick("left_btn", [this] { turn(Race::kMonthBefore); });
  OnClick("right_btn", [this] { turn(Race::kMonthAfter); });
  OnClick("help_btn", [] { showDialog<HelpDialog>(kRules); });
  updateView(history);
}

void HeroView::updateView(const Value& history) {
  // Kept for the next request and for the heroes' logs, so it is forced into the range of real
  // months.
  month_ = std::clamp<int64_t>(history["month"].whole(), 1, 12);
  InjectView<Label>("title_mon").setText(std::to_string(month_) + text(kHeroesOfMonth));
  for (int i = 1; i <= kHeroes; ++i) {
    const Value& hero = history["heroes"][i - 1];
    // Two sets of pictures alternate by month: month 7 takes set 2 (7 % 2 + 1), month 8 takes set
    // 1.
    InjectView<Sprite>(fillIn("img_%d", i)).setPicture(fillIn("greatest_race/res/%d_%d.jpg", month_ % 2 + 1, i));
    Sprite& portrait = InjectView<Sprite>(fillIn("head_%d", i));
    // A vacant place has no headicon and falls back to a stock portrait for its position, which
    // the tint below darkens.
    portrait.setPicture(player::getRoleImgByHeadType(hero["headicon"].text(fillIn("head_%d", i))));
    portrait.setTint(hero.exists() ? kLit : kInTheDark);
    InjectView<Label>(fillIn("name_%d", i)).setText(hero["nickname"].text(text(kVacant)));
    for (const char* node : {"head_%d", "name_%d"}) NodeUtil::shrinkToFit(InjectView(fillIn(node, i)), 190);
    InjectView<Label>(fillIn("des_%d", i)).setText(hero["server_name"].text());
    Node& button = InjectView(fillIn("btn_%d", i));
    button.setVisible(hero.exists());
    // Set again for each month, because the kid is captured by value. month_ is read at the tap
    // and by then belongs to the heroes on show.
    OnClick(button, [this, kid = hero["kid"].whole()] { showRecords(kid, month_, life()); });
  }
}

void HeroView::turn(int64_t dir) {
  // Sends the month on show and a direction, and leaves it to the server which month follows.
  // month_ changes only when the reply is displayed.
  GreatestRaceService::getHistory(month_, dir, {life(), [this](const Value& history) { updateView(history); }});
}

UserCombatDialog::UserCombatDialog(const Value& user, const Value& log)
    : BaseDialog("greatest_race/ui/UserCombatDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {488, 470}});
  OnClick("btn", [this] { dismiss(); });
  InjectView<Label>("name").setText(user["nickname"].text());
  InjectView<Label>("server").setText(user["server_name"].text());
  listCombats(InjectView<TableView>("combats"), log, "greatest_race/ui/UserCombatCell", {448, 45}, "des");
}

// `owner` is the life of the view that asks, to which the answer is tied. An empty log gives a
// hint instead of an empty dialog.
void showRecords(int64_t kid, const Value& month, const Life& owner) {
  const auto show = [](const Value& reply) {
    if (!reply["log"].size()) return hint(text(kNoRecords));
    showDialog<UserCombatDialog>(reply["user"], reply["log"]);
  };
  GreatestRaceService::getLog(kid, month, {owner, show});
}

// The closures outlive this call. They hold copies of `log`, but keep `layout` and `titleNode` as
// bare pointers, so pass string literals or other text that lasts as long as the list.
void listCombats(TableView& list, const Value& log, const char* layout, Size size, const char* titleNode) {
  const auto replay = [&list](const Value& id) {
    GreatestRaceService::getCombat(
        id, {list.life(), [](const Value& reply) { battle::watchBattle(reply["fight_result"], {.isReport = true}); }});
  };
  const auto fill = [=](Node& node, int index) {
    auto& row = viewOf<BaseView>(node);
    row.InjectView<Label>(titleNode).setText(log[index]["title"].text());
    // Not each layout has this label, so it is filled only where it is found.
    if (node.find("vs_info")) {
      row.InjectView<Label>("vs_info").setText(log[index]["vs"].text());
      NodeUtil::shrinkToFit(row.InjectView("vs_info"), 255);
    }
    // Set at each fill, so that the button replays the fight of the index the row now shows.
    row.OnClickForBuilding("btn", [=] { replay(log[index]["id"]); }, {.afterDrag = false});
  };
  list.show({.count = [log] { return int(log.size()); },
             .size = size,
             .make = [layout] { return create<BaseView>(layout); },
             .fill = fill});
}

}  // namespace race
