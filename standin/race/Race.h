// The greatest race: each week sixteen commanders meet in a knockout, on Friday evening. The computer's commanders fill
// the list, and each player who signs up takes a place from one of them. A race's record holds no fights, only who met
// and who won:
//
//   week, step     which race it is, and how far it has come in `schedule()`
//   order          the entrants: those still in it first, opponents side by side; then the others, by their ranks
//   lineups        the players' sides, by their ids
//   games          those fought, by their ids: `step`, `left`, `right`, `winner`, and the players' `lineups` in it
//   backers        whom each spectator supports in the present game
#pragma once
#include "rules/Race.h"
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace race {

inline constexpr int64_t kEntrants = 16, kFinalRound = 3, kCoinsOfABacker = 20, kHeroes = 4;

struct Step {
  int64_t end;  // seconds from Monday, 0:00
  Race::Status status;
  int64_t round = 0;  // from 0
  Race::Action action = Race::ACTION_NONE;
  int64_t game = 0;  // of the final's three, from 1
};
const std::vector<Step>& schedule();

inline const Step& stepOf(const Value& race) { return schedule()[race["step"].whole()]; }
inline int64_t pairsIn(int64_t round) { return kEntrants / 2 >> round; }
inline int64_t gameId(const Value& race, int64_t pair) {
  return race["week"].whole() * 1000 + race["step"].whole() * 10 + pair;
}
int64_t endOfStep(const Value& race);                    // in the world's time
std::pair<int64_t, int64_t> monthOf(const Value& race);  // the year, and the month in it
int64_t winsOf(const Value& race, int64_t kid, int64_t fromRound = 0);

// This week's race from shared["race"], brought up to the present. When it is asked for the first time, some earlier
// races are run, too.
Value currentRace(Game& game);
void fillField(const Game& game, Value& race);  // with the computer's commanders, beside those who have signed up
// The races of the latest January if `month` is 1, and so on: their `games`, and in `order` all who took part, by the
// prizes that they have won.
Value racesOfMonth(const Game& game, int64_t month);

battle::Fight fightOf(const Game& game, const Value& played);

void installVisits(Game& game);

}  // namespace race
