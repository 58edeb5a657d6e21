// The arena, which pays commanders by their ranks each night, and the weekly war between servers.
#pragma once
#include "standin/arena/Ladder.h"

namespace arena {

inline constexpr std::string_view kChallenged = "challenged in the arena";  // a deed; `is_win` tells whether he won

Ladder ladderOf(Game& game);  // the arena's

void installArena(Game& game);
void installWar(Game& game);

}  // namespace arena
