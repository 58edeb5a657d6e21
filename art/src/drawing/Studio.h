// Takes the pictures of items: always from the same place, among lamps that bare metal mirrors.
#pragma once
#include "drawing/Canvas.h"

// Fills the picture with the solid, inked around so that it stands out on any ground, with `glints` sparks of light.
Canvas photograph(Solid solid, int w, int h, int glints = 0);

// Sets a flat thing upright, so that its z axis points to the camera. `lean` tips it to the left, `turn` shows its left
// edge.
Pose facing(V3 at = {}, float lean = 0, float turn = 0, float size = 1);
