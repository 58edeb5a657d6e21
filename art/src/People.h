// Busts of officers and crew for portraits.
#pragma once
#include "Canvas.h"

// The seed chooses face, hair, head-dress and rank; `backdrop` is the colour behind the head.
Canvas bust(int w, int h, uint32_t seed, uint32_t backdrop);
