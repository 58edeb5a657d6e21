// What a VIP level gives: a gift once, and an award each day.
#pragma once
#include "standin/Game.h"

namespace recharge {

void installVipAwards(Game& game);

}  // namespace recharge
