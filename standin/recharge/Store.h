// Orders for what is sold for money. An order is credited when it is known to be paid, and only once.
#pragma once
#include "standin/Game.h"

namespace recharge {

void installStore(Game& game);

}  // namespace recharge
