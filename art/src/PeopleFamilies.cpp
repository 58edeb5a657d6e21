/*
 * Offers bust() as two families: on a backdrop from the recipe, or cut out.
 */
#include "Family.h"
#include "People.h"

FamilyGroup peopleFamilies() {
  return {
      {"portrait", [](const Recipe& r) { return bust(r.w, r.h, r.seed(), r.colour("back", "4f574c")); }},
      {"figure", [](const Recipe& r) { return bust(r.w, r.h, r.seed()); }},
  };
}
