// Paints that many solids share.
#pragma once
#include "drawing/Solid.h"

Paint plain(uint32_t hex, float gloss = .2f, float metal = 0, float rough = .05f);
Paint wornSteel(uint32_t hex, uint32_t seed);
