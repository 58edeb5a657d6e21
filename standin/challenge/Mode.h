// What the challenge modes have in common.
#pragma once
#include <initializer_list>

#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/challenge/Challenges.h"
#include "standin/events/Event.h"

namespace challenge {

struct Method {
  const char* name;
  Value (*order)(Game& game, Commander& commander, const Value& p);
};
// Adds a mode: its card in the battle room, and its methods, which refuse whoever is below its level.
void addMode(Game& game, const char* name, events::Event card, std::initializer_list<Method> methods);

Value timesOver(const Value& awards, int64_t times);

Value refuseAsOutOfReach(const Game& game);
Value refuseAsUnarmed(const Game& game);

void addClassicBattles(Game& game);
void addInvasion(Game& game);
void addWorldBoss(Game& game);
void addSingleHero(Game& game);
void addSoldiersWar(Game& game);
void addSoulRoad(Game& game);

// The commander's fight for a classic battle, which is a row of the table classicbattle, by the rules of its play type.
battle::Fight classicFight(const Game& game, const Commander& commander, const Value& row);

}  // namespace challenge
