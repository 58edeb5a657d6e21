// The pictures behind a reward: the light and the confetti of a level gained.
#pragma once
#include "Output.h"
#include "Recipe.h"

void glory(const Recipe& r, Output& out);     // rays that turn and embers that rise, without end
void confetti(const Recipe& r, Output& out);  // a flash throws it to all sides, and it flutters down
