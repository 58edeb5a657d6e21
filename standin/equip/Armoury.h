// Putting gear on tanks, taking it off and strengthening it. Gear only counts on the tanks of the main formation.
#pragma once
#include "standin/Game.h"
#include "standin/Goods.h"
#include "standin/equip/Gear.h"

namespace equip {

Goods fragmentGoods();  // enough fragments of a kind become a piece of gear at once
Value load(const Game& game, Commander& commander, const Value& p);
Value unload(const Game& game, Commander& commander, const Value& p);
Value strengthen(const Game& game, Commander& commander, const Value& p);
TankBonus bonusInFormation(const Commander& owner, const Value& tank);
// When a tank takes another's place in the formation, it takes over the other tank's gear.
void handGearOver(Commander& commander, const Deed& deed);

void tellMain(const Commander& commander, Value& main);
void tellHoldings(const Commander& commander, Value& held);

// For the lever `armoury`, a test command: gives the formation's first tank three pieces of the best suit, with an
// alloy of each kind in its gun. The commander also gets `count` pieces that no tank wears, from the best kind down,
// and some alloys and fragments.
void stockArmoury(Commander& commander, int64_t count);

}  // namespace equip
