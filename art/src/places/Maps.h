// A printed map, and the table on which it lies at a briefing.
#pragma once
#include "drawing/Canvas.h"

Canvas terrainMap(int w, int h, uint32_t seed);  // hills, woods, rivers, roads and towns on folded paper
Canvas briefingTable(int w, int h, uint32_t seed);
