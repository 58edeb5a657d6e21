/*
 * Offers two families of pictures, each a name with a function that turns a recipe into a finished
 * Canvas. "thing" builds a solid of triangles and renders it through a camera fitted to it;
 * "emblem" hands its values straight on.
 */
#include "Emblem.h"
#include "Family.h"
#include "Things.h"

FamilyGroup thingFamilies() {
  return {
      {"thing",
       [](const Recipe& r) {
         Solid s = buildThing(r.text("model"), r.whole("quality", 1), r.seed(), r.text("glyph"));
         V2 lo{1e9f, 1e9f}, hi{-1e9f, -1e9f};  // fit the picture
         Camera c = Camera::lens({1.2f, -7.5f, 4.2f}, {0, 0, .7f}, 100, {0, 0});
         for (const Tri& t : s.tris)
           for (V3 p : t.p) {
             V2 q = c.project(p);
             lo = {std::min(lo.x, q.x), std::min(lo.y, q.y)}, hi = {std::max(hi.x, q.x), std::max(hi.y, q.y)};
           }
         // The smaller ratio wins, so neither side passes 90%: a 300x100 box in a 200x100 picture
         // gets min(.6, .9) = .6.
         float k = std::min(r.w * .90f / (hi.x - lo.x), r.h * .90f / (hi.y - lo.y));
         c.scale *= k;
         c.centre = {r.w * .5f - (lo.x + hi.x) * .5f * k, r.h * .5f - (lo.y + hi.y) * .5f * k};
         DrawOptions o;
         o.samples = 4, o.shadow = true, o.exposure = .62f, o.keyFrom = {-.6f, -.35f, .75f};
         return Canvas(draw(s, c, r.w, r.h, o));
       }},
      {"emblem",
       [](const Recipe& r) {
         return emblem(r.w, r.h, r.text("glyph"), r.colour("colour", "gold"), r.number("depth", 1), r.number("turn"));
       }},
  };
}
