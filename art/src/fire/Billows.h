// Fire and smoke with a body: puffs as lumpy balls that roll, shade each other, and glow longest in their folds.
#pragma once
#include <vector>

#include "drawing/Canvas.h"

struct Puff {
  V2 from, speed;                // pixels, and pixels a second; y up
  float born = 0, life = .5f;    // seconds
  float small = 10, large = 40;  // radius at birth and at the end
  float heat = 0;                // 0 smoke .. 1 white fire
  float cooling = .15f;          // seconds in which it loses most of its heat
  float density = 1;
  float rise = 30;  // how fast warm air lifts it on average; slowly at first
  float drag = 4;   // how fast it loses its speed
  // Where in the picture it is at that age, if its places count from `middle` there.
  V2 at(float age, V2 middle) const;
};

// How fire of a heat looks, from 0, where it is soot, to 1, where it is white.
Rgb flameColour(float heat);

// The cloud at one moment. `middle` is the point from which the puffs' places count, in pixels from the picture's upper
// left corner.
Canvas billowsAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t smoke, uint32_t seed);
