// Fire and smoke with a body: puffs as lumpy balls that roll, shade each other, and glow longest in their folds.
#pragma once
#include "fire/Fire.h"

// How fire of a heat looks, from 0, where it is soot, to 1, where it is white.
Rgb flameColour(float heat);

// The cloud at one moment. The puffs' places count from `middle`, a point of the picture, y down.
Canvas billowsAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t smoke, uint32_t seed);
