// The sign-in: once a day, counted by the month.
#pragma once
#include "standin/Game.h"

namespace task {
void installSignIn(Game& game);
}  // namespace task
