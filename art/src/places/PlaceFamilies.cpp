/*
 * Ties the names of the place pictures to the functions that paint them from a recipe's size, seed
 * and numbers.
 */
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "places/Battlefields.h"
#include "places/Hangar.h"
#include "places/Maps.h"

FamilyGroup placeFamilies() {
  return {
      {"hangar",
       [](const Recipe& r) {
         return hangar(r.w, r.h, {r.w * .5f, r.number("floor", 415)}, r.seed());
       }},
      {"battleground", battleground},
      {"terrain",
       [](const Recipe& r) {
         Canvas c = terrainMap(r.w, r.h, r.seed());
         // Shade comes before the darkened corners, so the corners darken the shade too.
         setColour(c, 0x101416, r.number("shade")), cairo_paint(c);  // for screens that lay panels over it
         darkenCorners(c, .45f);
         return c;
       }},
      {"briefing", [](const Recipe& r) { return briefingTable(r.w, r.h, r.seed()); }},
  };
}
