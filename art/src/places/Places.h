// The hangar behind the garage, and what other large pictures share with it.
#pragma once
#include "drawing/Canvas.h"
#include "drawing/Solid.h"

// The lens that sees tanks in the garage; `centre` is where the tank stands in the picture.
Camera garageLens(V2 centre, float zoom = 1);
Canvas hangar(int w, int h, V2 tank, uint32_t seed);

void rock(Solid& s, V3 at, float size, int paint, uint32_t seed);
void darkenCorners(Canvas& c, float amount);
void shineOver(Canvas& c, const Canvas& light, float share = 1);  // adds a picture's light
