#include <algorithm>

#include "standin/challenge/Mode.h"

namespace challenge {

void addMode(Game& game, const char* name, events::Event card, std::initializer_list<Method> methods) {
  card.list = events::List::BattleRoom;
  events::onEvent(game, name, std::move(card));
  for (const Method& method : methods)
    game.onMethod(method.name, [&game, name, order = method.order](Commander& commander, const Value& p) {
      if (!events::runOf(game, commander, name)) return game.refuse(Refusal::kNotOpen);
      return order(game, commander, p);
    });
}

Value rowsOfBand(const std::string& tableName, int64_t level) {
  int64_t lowest = INT64_MAX, highest = 0;
  for (const auto& [id, row] : table(tableName).fields()) {
    lowest = std::min(lowest, row["level_min"].whole());
    highest = std::max(highest, row["level_max"].whole());
  }
  level = std::max(lowest, std::min(level, highest));
  Value rows = Value::record();
  for (const auto& [id, row] : table(tableName).fields())
    if (row["level_min"].whole() <= level && level <= row["level_max"].whole()) rows[id] = row;
  return rows;
}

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

void install(Game& game) {
  addClassicBattles(game);
  addInvasion(game);
  addWorldBoss(game);
  addSingleHero(game);
  addSoldiersWar(game);
  addSoulRoad(game);
}

}  // namespace challenge
