// Loading, unloading and strengthening gear. It counts on the tanks of the main formation.
#pragma once
#include "standin/Game.h"
#include "standin/Goods.h"
#include "standin/equip/Gear.h"

namespace equip {

Goods fragmentGoods();  // as soon as there are enough of a kind, they become a piece
Value load(const Game& game, Commander& commander, const Value& p);
Value unload(const Game& game, Commander& commander, const Value& p);
Value strengthen(const Game& game, Commander& commander, const Value& p);
TankBonus bonusInFormation(const Commander& owner, const Value& tank);
// A tank that takes another's place in the formation takes over its gear.
void handGearOver(Commander& commander, const Deed& deed);

void tellMain(const Commander& commander, Value& main);
void tellHoldings(const Commander& commander, Value& held);

// Gives the first tank three pieces of the best suit, with an alloy of each kind in its gun. `count` more pieces lie
// free, of all kinds from the best down, and so do some alloys and fragments.
void stockArmoury(Commander& commander, int64_t count);

}  // namespace equip
