// A bomber with two engines, 13 metres across the wings. Its nose points along x, its body lies around the origin.
#pragma once
#include "drawing/Solid.h"

Solid bomber(bool flies);  // in flight its propellers turn too fast to be seen
