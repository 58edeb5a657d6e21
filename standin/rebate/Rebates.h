// The events that reward recharging. They keep no count of their own, but read the ledger.
#pragma once
#include "standin/Game.h"

namespace rebate {

void addMilitarySupply(Game& game);

}  // namespace rebate
