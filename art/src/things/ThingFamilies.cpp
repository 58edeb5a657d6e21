/*
 * Maps family names to the code that draws their recipes: a solid is built and photographed onto a
 * canvas, while the emblem is drawn flat. The two rewards write to an Output themselves, so their
 * canvas function is null.
 */
#include "Family.h"
#include "drawing/Emblem.h"
#include "drawing/Studio.h"
#include "things/Gear.h"
#include "things/Rewards.h"
#include "things/Things.h"
#include "things/Treasures.h"

namespace {
Canvas treasure(const Recipe& r) {
  const Treasure t{r.text("model"), r.whole("grade", 1), r.colour("colour", "green"), r.text("glyph")};
  return photograph(buildTreasure(t), r.w, r.h, r.whole("glints"));
}

Canvas gear(const Recipe& r) {  // ids count through the four slots of each set
  // Id 6 gives index 5, hence set 2 and slot 1. Id 0 would still come out as set 1, so the index
  // is tested as well.
  const int index = r.whole("id") - 1, set = index / 4 + 1;
  if (index < 0 || set > kGearSets) r.fault("no gear has the id " + r.text("id"));
  return photograph(buildGear(Slot(index % 4), set), r.w, r.h, r.whole("glints"));
}
}  // namespace

FamilyGroup thingFamilies() {
  return {
      {"treasure", treasure},
      {"gear", gear},
      {"glory", nullptr, glory},
      {"confetti", nullptr, confetti},
      {"thing",
       [](const Recipe& r) {
         Canvas c(r.w, r.h);
         c.paste(photograph(buildThing(r.text("model"), r.whole("quality", 1), r.seed(), r.text("glyph")), r.w, r.h), 0,
                 r.number("lower"));
         return c;
       }},
      {"emblem",
       [](const Recipe& r) {
         return emblem(r.w, r.h, r.text("glyph"), r.colour("colour", "gold"), r.number("depth", 1), r.number("turn"));
       }},
  };
}
