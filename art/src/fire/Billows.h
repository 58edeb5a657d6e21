// Fire and smoke with a body: puffs as lumpy balls that roll, shade each other, and glow longest in their folds.
#pragma once
#include "fire/Fire.h"

// How fire of a heat looks, from 0, where it is soot, to 1, where it is white.
Rgb flameColour(float heat);

// The cloud at one moment. `middle` is the point from which the puffs' places count, in pixels from the picture's upper
// left corner.
Canvas billowsAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t smoke, uint32_t seed);
