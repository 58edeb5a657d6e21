// A commander's run of the expedition: the chain of enemies and chests along which he marches, and what it has done to
// his tanks. It lies in commander["expedition"] and lasts until he starts over.
#pragma once
#include <map>
#include <vector>

#include "rules/Expedition.h"
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace expedition {

inline constexpr char kRun[] = "expedition";
inline constexpr char kFormationField[] = "expedition_formation";

// A stop on the chain: an enemy by its number, or a chest by its id in expedition_chest. The other one is 0.
struct Stop {
  int64_t enemy = 0, chest = 0;
};
std::vector<Stop> chain();

// Draws new enemies, as strong as is usual at the commander's level. Wounds and encouragement are forgotten.
void beginRun(const Game& game, Commander& commander);
// The chain as replies tell it, with an entry for each stop in both lists: `expedition_index_list` has the id of a
// chest or 0 for an enemy, `checkpoint_list` the enemy or chest itself, and whether it is open and passed.
Value chainRecord(const Game& game, const Commander& commander);

// Takes wrecked tanks out of the expedition's formation, for the client revives only tanks outside it. In a new run,
// tanks of the main formation fill its gaps.
void muster(Commander& commander);
// A tank that takes the place of one of the main formation on the expedition has that one's gear and crew there. The
// result tells whose: it holds the unique ids of both, the substitute's first.
std::map<int64_t, int64_t> substitutes(const Commander& commander);
inline bool isDead(const Value& condition) { return condition["status"].whole() == 1; }

// What one encouragement of a kind brings, and what the first one costs. Each further one costs that much more than the
// one before.
struct Terms {
  int64_t gain, cost, most;
};
Terms termsOf(int64_t kind);
int64_t encouragements(const Commander& commander, int64_t kind);
inline int64_t bonusOf(const Commander& commander, int64_t kind) {
  return encouragements(commander, kind) * termsOf(kind).gain;
}

// The fight with an enemy of the chain. The commander's tanks are as the last fight has left them; the enemy is
// unharmed at every attempt.
battle::Fight fightAgainst(const Game& game, const Commander& commander, int64_t enemy);
void keepWounds(Commander& commander, const battle::Fight& fight, const battle::Outcome& outcome);

}  // namespace expedition
