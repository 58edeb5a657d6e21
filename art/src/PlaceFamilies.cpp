/*
 * Reads recipes for the two places and passes them on to their painters.
 */
#include "Family.h"
#include "Places.h"

FamilyGroup placeFamilies() {
  return {
      {"hangar",
       [](const Recipe& r) {
         return hangar(r.w, r.h, {r.w * .5f, r.number("floor", 415)}, r.seed());
       }},
      {"field",
       [](const Recipe& r) {
         // Recipes count lands from 1, so `land` must lie between 1 and 8.
         return battlefield(r.w, r.h, {r.number("dx"), r.number("dy")}, kLands[r.whole("land", 1) - 1], r.seed());
       }},
  };
}
