// Still pictures of what a battle leaves on the ground, and the shadow around its screen.
#pragma once
#include "drawing/Canvas.h"

Canvas crater(int w, int h, uint32_t seed);
Canvas trackMark(int w, int h);
Canvas farField(int w, int h);  // a stencil; turned by half, it covers all above the diagonal from its upper left
Canvas wire(int w, int h, uint32_t seed);  // coils of barbed wire, falling from upper left to lower right
Canvas vignette(int w, int h, float strength);
