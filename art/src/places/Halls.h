// Where tanks are designed, built and supplied. Panels cover the middle of these pictures, so what tells the place
// stands at the sides.
#pragma once
#include "drawing/Canvas.h"

Canvas drawingOffice(int w, int h, uint32_t seed);
Canvas assemblyLine(int w, int h, uint32_t seed);
Canvas depot(int w, int h, uint32_t seed);
