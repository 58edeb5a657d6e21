// A bomber with two engines, 17 metres across the wings. Its nose points along x, its body lies around the origin.
#pragma once
#include "drawing/Canvas.h"
#include "machines/Tank.h"

struct Livery {
  uint32_t paint = 0x4c5634, blots = 0x3a4430;
  int sign = TankDesign::Star;
};
// A bomber that flies has no propellers: from afar one can't see them turn.
Solid bomber(bool flies, const Livery& livery = {});
// The bomber with its propellers turning, for an eye that is close.
Canvas bomberInFlight(const Livery& livery, float yaw, const Camera& camera, int w, int h, const DrawOptions& light);
