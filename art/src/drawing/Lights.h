// Small pictures of light, of which effects are made.
#pragma once
#include "drawing/Canvas.h"

Canvas softLight(int size, uint32_t colour);
Canvas glint(int size, uint32_t colour);                 // a star of four rays
Canvas beams(int size, uint32_t colour, uint32_t seed);  // rays all round; they look the same after half a turn
