// What a commander does on the expedition: he fights, opens chests, revives his tanks, and pays for encouragement with
// whisky.
#pragma once
#include "standin/Game.h"

namespace expedition {

Value getList(const Game& game, Commander& commander, const Value& p);
Value restart(const Game& game, Commander& commander, const Value& p);
Value getFormation(const Game& game, Commander& commander, const Value& p);
Value fight(const Game& game, Commander& commander, const Value& p);
Value openChest(const Game& game, Commander& commander, const Value& p);
Value revive(const Game& game, Commander& commander, const Value& p);

// --- Encouragement.cpp

Value getEncourage(const Game& game, Commander& commander, const Value& p);
Value encourage(const Game& game, Commander& commander, const Value& p);
Value buyWhisky(const Game& game, Commander& commander, const Value& p);

// --- What the client and other features are told of the tanks on the expedition

Value servingTanks(const Commander& commander);
int64_t totalMorale(const Commander& commander);
void markServingTanks(Commander& commander, Value& main);
void tellFormation(Commander& commander, Value& kept);

}  // namespace expedition
