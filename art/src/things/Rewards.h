// The light and the confetti behind the sign of a level gained or a battle won.
#pragma once
#include "Output.h"
#include "Recipe.h"

void glory(const Recipe& r, Output& out);     // rays that turn and embers that rise, without end
void confetti(const Recipe& r, Output& out);  // a flash throws it to all sides, and it flutters down
