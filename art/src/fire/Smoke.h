// A puff of smoke or dust.
#pragma once
#include "drawing/Canvas.h"

Canvas puff(int size, uint32_t colour, uint32_t seed, float density = 1);
Canvas haze(int size, uint32_t colour, uint32_t seed, float density = 1);  // softer, as dust and far smoke are
