/*
 * Registers a mode's battle room card and its methods, each behind a check that the mode is open
 * to the commander, and supplies the award arithmetic and refusals that modes share.
 */
#include "standin/challenge/Mode.h"

namespace challenge {

void addMode(Game& game, const char* name, events::Event card, std::initializer_list<Method> methods) {
  card.list = events::List::BattleRoom;
  events::onEvent(game, name, std::move(card));
  // The handlers outlive this call, so each copies `order`; of `name` they keep only the pointer,
  // whose text must last as long.
  for (const Method& method : methods)
    game.onMethod(method.name, [&game, name, order = method.order](Commander& commander, const Value& p) {
      if (!events::runOf(game, commander, name)) return events::refuseAsClosed(game, commander, name);
      return order(game, commander, p);
    });
}

// Builds a new list, so a table row passed in stays as it is: a num of 3 with `times` 2 becomes 6.
Value timesOver(const Value& awards, int64_t times) {
  Value more = Value::list();
  for (const Value& award : awards.items())
    more.add(awardOf(award["type"].whole(), award["id"].whole(), award["num"].whole() * times));
  return more;
}

Value refuseAsOutOfReach(const Game& game) {
  return game.refuse("You can't fight this enemy now.", "现在无法挑战该敌人。");
}
Value refuseAsUnarmed(const Game& game) {
  return game.refuse("Choose a tank for this fight first.", "请先选择出战的战车。");
}

}  // namespace challenge
