// Where tanks are designed, built and supplied. Panels cover the middle of these pictures, so what tells the place
// stands at the sides.
#pragma once
#include "drawing/Canvas.h"

Canvas plan(int w, int h, uint32_t seed);                           // a tank in white lines, to adorn empty panels
Canvas drawingOffice(int w, int h, uint32_t seed, bool isEvening);  // in the evening the lamps are lit
Canvas assemblyLine(int w, int h, uint32_t seed);
Canvas depot(int w, int h, uint32_t seed);
