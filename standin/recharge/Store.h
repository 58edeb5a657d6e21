// Orders for what is sold for money. An order is credited when it is known to be paid, and only once.
#pragma once
#include "standin/Game.h"

namespace recharge {

Value productNamed(const Game& game, const std::string& id);  // its row of a payment table; empty if none has it
void installStore(Game& game);

}  // namespace recharge
