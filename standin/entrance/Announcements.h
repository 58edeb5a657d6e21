// The notices that a player reads before logging in, and again in the mailbox.
#pragma once
#include "standin/Game.h"

namespace entrance {

void installAnnouncements(Game& game);

}  // namespace entrance
