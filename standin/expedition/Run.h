// A commander's run of the expedition: the chain that he marches along, and what it has done to his tanks. It lies in
// commander["expedition"] and lasts until he starts over.
#pragma once
#include <vector>

#include "rules/Expedition.h"
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace expedition {

inline constexpr char kRun[] = "expedition";
inline constexpr char kFormationField[] = "expedition_formation";

// A node of the chain, by its number among the enemies or its id in expedition_chest; the other is 0.
struct Stop {
  int64_t enemy = 0, chest = 0;
};
std::vector<Stop> chain();

// Draws the enemies, by what is usual at the commander's level. Wounds and encouragement are forgotten.
void beginRun(const Game& game, Commander& commander);
Value chainRecord(const Game& game, const Commander& commander);  // `expedition_index_list` and `checkpoint_list`

// Takes wrecks out of the formation, for only outside it can they be revived. A new run fills the formation's gaps from
// the main one.
void muster(Commander& commander);
// Gear serves only on tanks of the main formation. So a tank that marches in the place of one of those wears its gear:
// here, by the tanks' unique ids.
Value borrowedGear(const Commander& commander);
inline bool isDead(const Value& condition) { return condition["status"].whole() == 1; }

// What one encouragement of a kind brings and costs. Each further one costs that much more.
struct Terms {
  int64_t gain, cost, most;
};
Terms termsOf(int64_t kind);
int64_t encouragements(const Commander& commander, int64_t kind);
inline int64_t bonusOf(const Commander& commander, int64_t kind) {
  return encouragements(commander, kind) * termsOf(kind).gain;
}

// The commander's tanks come as the last fight has left them; the enemy is whole at every attempt.
battle::Fight fightAgainst(const Game& game, const Commander& commander, int64_t enemy);
void keepWounds(Commander& commander, const battle::Fight& fight, const battle::Outcome& outcome);

}  // namespace expedition
