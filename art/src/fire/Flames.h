// Fire that goes on burning. `phase` runs from 0 to 1, and then all is as it was.
#pragma once
#include "drawing/Canvas.h"

// Licks up around a square icon in the middle of the picture, and leaves the icon itself free.
Canvas burningFrame(int w, int h, float icon, float phase, uint32_t seed);

// Burns in a round button of the picture's size, behind its emblem.
Canvas burningDisc(int size, float phase, uint32_t seed);

// Stands on the ground, which is a tenth of the picture above its lower edge.
Canvas blaze(int w, int h, float phase, uint32_t seed);
