// Fire and smoke that move: many puffs, each with a life of its own, drawn together as one lit cloud.
#pragma once
#include <vector>

#include "drawing/Canvas.h"

Rgb fireColour(float heat);  // 0 dark red .. 1 white

struct Puff {
  V2 from, speed;                // pixels, and pixels a second; y up
  float born = 0, life = .5f;    // seconds
  float small = 10, large = 40;  // radius at birth and at the end
  float heat = 0;                // 0 smoke .. 1 white fire
  float cooling = .15f;          // seconds in which it loses most of its heat
  float density = 1;
  float rise = 30;  // how fast warm air lifts it on average; slowly at first
  float drag = 4;   // how fast it loses its speed
};

// The cloud at one moment. `middle` is the point from which the puffs' places count, in pixels from the picture's upper
// left corner. With `period` every puff is born again each time so many seconds have passed, so that the pictures of
// one period join without a seam.
Canvas cloudAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t smoke, uint32_t seed,
               float period = 0);
