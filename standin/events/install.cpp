// What the city offers and announces: the three lists of events and modes (Event.h), and the calls to fights.
#include <algorithm>

#include "standin/events/Event.h"

namespace events {
namespace {

// By the numbers of List.
Value listsOf(const Game& game, Commander& commander) {
  const Value usualLists = game.record("events", commander), offers = commander["offers"];
  Value listed = game.record("listed", commander);
  for (const auto& [name, offer] : offers.fields())
    if (!usualLists[name].exists() && !offer["withdrawn"].flag()) listed[name] = Value::record();

  Value lists = Value::record({{"1", Value::list()}, {"2", Value::list()}, {"3", Value::record()}});
  std::vector<std::string> cards;
  for (const auto& [name, times] : listed.fields()) {
    const List list = List(offers[name]["list"].whole(usualLists[name].whole(int(List::Grid))));
    if (list == List::BattleRoom) cards.push_back(name);
    if (list == List::Grid) lists["2"].add(name);
    if (list == List::Icons) lists["3"][name] = times;
  }
  std::ranges::stable_sort(cards, {}, openingLevel);
  for (const std::string& card : cards) lists["1"].add(card);
  return lists;
}

void addLists(const Game& game, Commander& commander, Value& record) {
  record["activity_list"] = listsOf(game, commander);
  record["activity_list_status"] = game.record("activity_list_status", commander);
  for (const auto& [name, mark] : commander["dots"].fields())  // a lever's
    if (mark.isText()) record["activity_list_status"][name] = mark;
}

// The bosses have no screens, so only a lever calls to them.
void addNotices(Commander& commander, Value& main) {
  for (const char* fight : {"boss", "legion_boss", "legion_fight"})
    main[fight + std::string("_is_guide")] = commander["calls"][fight].whole();
}

void addMethods(Game& game) {
  game.onMethod("Activity.getList", [&game](Commander& commander, const Value& p) {
    Value reply;
    addLists(game, commander, reply);
    const Value list = reply["activity_list"][p["type"].text("2")];
    if (!list.exists()) return game.refuse("There is no such list.", "没有该列表。");
    reply["activity_list"] = list;
    return reply;
  });
  game.onMethod("Activity.getInfo", [&game](Commander& commander, const Value& p) {
    const Value ofNobody = Value::record({{"activity_info", Value::record()}});
    return game.record("info of " + p["activity_name"].text(), commander, ofNobody);
  });
  game.onMethod("Activity.getaward", [&game](Commander& commander, const Value& p) -> Value {
    const Value call = game.record("claim of " + p["activity_name"].text(), commander, Value::record({{"p", p}}));
    return call["reply"].exists() ? call["reply"] : game.refuse(Refusal::kNothingToClaim);
  });
}

void addLevers(Game& game) {
  game.onLever("offer EVENT [LIST]",
               "a run of it begins for him; listed in 1 the battle room, 2 the grid or 3 the city",
               [](Commander& commander, const Game::Words& words) {
                 Value offer = Value::record({{"since", worldTime()}});
                 if (!words[1].empty()) offer["list"] = Value(words[1]).whole();
                 commander["offers"][words[0]] = offer;
                 return true;
               });
  game.onLever("withdraw EVENT", "it is over for him, whatever the calendar says",
               [](Commander& commander, const Game::Words& words) {
                 commander["offers"][words[0]] = Value::record({{"withdrawn", true}});
                 return true;
               });
  game.onLever("call FIGHT", "from his next login on the city calls him to `boss`, `legion_boss` or `legion_fight`",
               [](Commander& commander, const Game::Words& words) {
                 commander["calls"][words[0]] = 1;
                 return true;
               });
}
}  // namespace

void install(Game& game) {
  game.onRecord("main", [&game](Commander& commander, Value& main) { addLists(game, commander, main); });
  game.onRecord("main", addNotices);
  game.onRecord("reply", [&game](Commander& commander, Value&) {
    Value gain = commander.news["user_exp"];
    if (gain["upgrade_level"].whole() == 0) return;
    addLists(game, commander, gain);
    commander.news["user_exp"] = gain;
  });
  addMethods(game);
  addLevers(game);
}

}  // namespace events
