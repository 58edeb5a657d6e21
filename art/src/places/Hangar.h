// The hangar behind the garage.
#pragma once
#include "drawing/Canvas.h"

// The lens that sees tanks in the garage; `centre` is where the tank stands in the picture.
Camera garageLens(V2 centre, float zoom = 1);
Canvas hangar(int w, int h, V2 tank, uint32_t seed);
