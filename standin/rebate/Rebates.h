// The events that reward recharging, and the growth fund. None keeps a count of what was paid: they read the ledger.
#pragma once
#include "standin/events/Event.h"

namespace rebate {

void addGifts(Game& game);    // for a first recharge, and for a single large one
void addRebates(Game& game);  // for all that was recharged during the event
void addFund(Game& game);
void addMilitarySupply(Game& game);

}  // namespace rebate
