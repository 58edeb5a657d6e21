/*
 * Provides what several of the games share: a guard that lets a method through only during its
 * event, the scaling of awards, and rankings in which computer commanders join the players. The
 * guard looks up the run at each call, so methods registered once follow the event as it opens and
 * closes.
 */
#include "standin/games/Games.h"

namespace games {

void onEventMethod(Game& game, const char* event, const std::string& method, Game::Order order) {
  game.onMethod(method, [&game, event, order = std::move(order)](Commander& commander, const Value& p) {
    return events::runOf(game, commander, event) ? order(commander, p) : events::refuseAsClosed(game, commander, event);
  });
}

// Builds a new list and leaves `awards` as it is, so rows of a table can be passed in. Amounts are
// rounded to the nearest whole number: 5 times 1.5 gives 8.
Value multiplied(const Value& awards, double factor) {
  Value result = Value::list();
  for (const Value& award : awards.items())
    result.add(awardOf(award["type"].whole(), award["id"].whole(), int64_t(award["num"].number() * factor + .5)));
  return result;
}

Ranking standings(Game& game, const Commander& viewer, int64_t best,
                  const std::function<int64_t(const Commander&)>& pointsOf) {
  constexpr int64_t kRivals = 7;
  Ranking all;
  for (const auto& [id, player] : game.world.commanders)
    if (player["server"] == viewer["server"]) all.push_back({id, pointsOf(player), player.nickname()});
  // The rivals' points fall in even steps from `best` to a third of it: for 18 they are 18, 16,
  // 14, 12, 10, 8 and 6. A rival whom lookUp doesn't find is left out.
  for (int64_t rival = 0; rival < kRivals; ++rival)
    if (const auto held = game.lookUp(2400 + 37 * rival))
      all.push_back({held->id(), best * (kRivals + 2 - rival) / (kRivals + 2), held->nickname()});
  return ranked(all);
}

}  // namespace games
