// The sign-in: once a day, with awards that depend on how often the commander has signed in this month.
#pragma once
#include "standin/Game.h"

namespace task {
void installSignIn(Game& game);
}  // namespace task
