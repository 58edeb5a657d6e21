// The sign-in: once a day, with awards that go by the count of the month.
#pragma once
#include "standin/Game.h"

namespace task {
void installSignIn(Game& game);
}  // namespace task
