// Still pictures for the ground of a battle, and the shadow around its screen.
#pragma once
#include "drawing/Canvas.h"

Canvas crater(int w, int h, uint32_t seed);
Canvas trackMark(int w, int h);
// A stencil for the far half of the battlefield. It fills what lies below a diagonal. The game mirrors it top to
// bottom; then it covers all above the diagonal that begins in its upper left corner.
Canvas farField(int w, int h);
Canvas wire(int w, int h, uint32_t seed);  // coils of barbed wire, falling from upper left to lower right
Canvas vignette(int w, int h, float strength);
