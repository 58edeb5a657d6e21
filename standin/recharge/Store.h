// Orders for what is sold for money. An order is credited when it is known to be paid, and only once.
#pragma once
#include "standin/Game.h"

namespace recharge {

// Its row of a payment table, as he sees it; empty if none has it.
Value productNamed(const Game& game, const Commander& commander, const std::string& id);
void installStore(Game& game);

}  // namespace recharge
