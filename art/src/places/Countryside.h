// What a chapter's country and a checkpoint's view have in common: seasons, fields, things, light and fires.
#pragma once
#include "Recipe.h"
#include "drawing/Canvas.h"

struct Season {
  uint32_t grass[2], crops[3], leaves[2], earth, water, air;
  bool snow = false;
};
Season seasonOf(const Recipe& r);

Solid propOf(const Recipe& r, const Season& season, const std::string& name, uint32_t seed);
Solid treeOf(const Season& season, bool isFir, float height, float detail, uint32_t seed);

DrawOptions countryLight();
void burn(Canvas& c, V2 at, float size, Rng& rng);  // draws a fire, and its smoke, which leans with the wind

// Strips of field between hedges.
struct Field {
  V2 at;          // within it, in metres
  float hedge;    // metres to the nearest one
  uint32_t crop;  // from 3 on it lies fallow
};
Field fieldAt(V2 p, uint32_t seed);
Rgb farmed(const Season& season, V2 p, Rgb meadow, uint32_t seed);  // the colour of a field's ground
