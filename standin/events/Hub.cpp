/*
 * Gathers what the registered events add to the game's named records and shapes it into replies.
 * Lists and marks are built anew at each call; infos and claims go to an event through a record
 * that carries its name. Building the lists isn't a pure read: events look up their runs for it,
 * which can turn the commander's progress to a new run.
 */
#include "standin/events/Hub.h"

#include <algorithm>

#include "standin/events/Event.h"

namespace events {
namespace {
// The lists of events and modes, by the numbers of List.
Value listsOf(const Game& game, Commander& commander) {
  const Value usualLists = game.record("events", commander), offers = commander["offers"];
  Value listed = game.record("listed", commander);
  // An offered name that no event has registered still gets listed, with an empty record for its
  // times, unless it was withdrawn.
  for (const auto& [name, offer] : offers.fields())
    if (!usualLists[name].exists() && !offer["withdrawn"].flag()) listed[name] = Value::record();

  Value lists = Value::record({{"1", Value::list()}, {"2", Value::list()}, {"3", Value::record()}});
  std::vector<std::string> cards;
  for (const auto& [name, times] : listed.fields()) {
    // The list chosen with an offer comes first, then the event's own, then the grid. A number
    // other than 1 to 3 puts the name in no list.
    const List list = List(offers[name]["list"].whole(usualLists[name].whole(int(List::Grid))));
    if (list == List::BattleRoom) cards.push_back(name);
    if (list == List::Grid) lists["2"].add(name);
    if (list == List::Icons) lists["3"][name] = times;
  }
  // Cards with the same opening level keep their order from `listed`.
  std::ranges::stable_sort(cards, {}, openingLevel);
  const Value attempts = game.record("attempts", commander);
  for (const std::string& card : cards) {
    const Value& left = attempts[card];
    lists["1"].add(left.exists() ? Value::record({{card, left}}) : Value(card));
  }
  return lists;
}
}  // namespace

Value marksOf(const Game& game, Commander& commander) {
  Value marks = game.record("activity_list_status", commander);
  for (const auto& [name, mark] : commander["dots"].fields())  // set by tests: the lever `dot`
    if (mark.isText()) marks[name] = mark;
  return marks;
}

void addLists(const Game& game, Commander& commander, Value& record) {
  record["activity_list"] = listsOf(game, commander);
  record["activity_list_status"] = marksOf(game, commander);
}

void addNotices(Commander& commander, Value& main) {
  for (const char* fight : {"boss", "legion_boss", "legion_fight"})
    main[fight + std::string("_is_guide")] = commander["calls"][fight].whole();
}

Value getList(Game& game, Commander& commander, const Value& p) {
  Value reply;
  addLists(game, commander, reply);
  if (!p["type"].exists()) return reply;
  const Value list = reply["activity_list"][p["type"].text()];
  if (!list.exists()) return game.refuse("There is no such list.", "没有该列表。");
  reply["activity_list"] = list;
  return reply;
}

Value getInfo(Game& game, Commander& commander, const Value& p) {
  // This start value is the reply for a name that no event answers to; an event that does answer
  // replaces it.
  const Value ofNobody = Value::record({{"activity_info", Value::record()}});
  return game.record("info of " + p["activity_name"].text(), commander, ofNobody);
}

Value getAward(Game& game, Commander& commander, const Value& p) {
  const Value call = game.record("claim of " + p["activity_name"].text(), commander, Value::record({{"p", p}}));
  // No reply means that no event of this name takes claims. A closed event does reply, with its
  // own refusal.
  return call["reply"].exists() ? call["reply"] : game.refuse(Refusal::kNothingToClaim);
}

}  // namespace events
