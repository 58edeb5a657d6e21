// The mines: diggings seen from a hill, the moor on which they lie, and the heap of ore in the commander's own.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
constexpr float kElevation = 32;

Canvas fromTheHill(const Solid& solid, int w, int h, float pixelsPerMetre, float foot, bool castsShadow = true) {
  DrawOptions o;
  o.samples = 2, o.shadow = castsShadow, o.shadowMap = 900, o.skyLights = 10, o.keyLights = 4, o.exposure = .5f;
  return Canvas(draw(solid, Camera::slanted(kElevation, pixelsPerMetre, {w / 2.f, h * foot}), w, h, o));
}

// A cone of lumps.
Solid heap(float radius, float lump, uint32_t colour, uint32_t seed) {
  Rng rng(seed);
  Solid s;
  for (int i = 0; i < 9 * radius * radius / (lump * lump); ++i) {
    const float out = std::sqrt(rng(0, 1)), turn = rng(0, 2 * kPi);
    s.add(scenery::boulder(lump * rng(.5f, 1), colour, rng.next()),
          {.at = {radius * out * std::cos(turn), radius * out * std::sin(turn), .6f * radius * (1 - out)},
           .yaw = rng(0, 360)});
  }
  return s;
}

// A pithead between its rock and its ore; a `large` one has a works and a siding, too.
Canvas diggings(const Recipe& r) {
  const uint32_t seed = r.seed();
  Solid s;
  const auto put = [&](const char* name, V3 at, float yaw) { s.add(prop(name, seed)->turned(yaw), {at}); };
  put("pithead", {-2, 1, 0}, -15);
  put("stores", {7, -6, 0}, 0);
  s.add(heap(5, 2, 0x8c8478, seed), {{-8, 5, 0}});
  s.add(heap(3.6f, .8f, r.colour("ore", "b0b8c8"), seed), {{-5, -6, 0}});
  if (r.whole("large")) {
    put("tower", {15, 6, 0}, 0);
    put("hut", {-16, -2, 0}, 25);
    put("wagon", {5, -12, 0}, -8);
    s.add(scenery::rails(24).turned(-8), {{5, -12, 0}});
    s.add(heap(6, 2.4f, 0x8c8478, seed + 1), {{4, 12, 0}});
  }
  return fromTheHill(s, r.w, r.h, r.number("scale"), r.number("foot", .66f));
}

// A line of rails with its wagons.
Canvas siding(const Recipe& r) {
  Solid s = scenery::rails(38);
  for (const float x : {-9.f, 1.f}) s.add(*prop("wagon", r.seed()), {{x, 0, 0}});
  s.add(*prop("stores", r.seed()), {{13, -3, 0}});
  return fromTheHill(s.turned(-4), r.w, r.h, 16, .66f);
}

// Bare ground with stones and firs, which keep to its sides.
Canvas moor(const Recipe& r) {
  const uint32_t seed = r.seed();
  Solid land = ground(
      {-82, -86}, {82, 86}, 2, [](V2) { return 0.f; },
      [&](V3 at, V3) {
        const float grass = ramp(.42f, .62f, cloud({at.x / 22, at.y / 22, .5f}, seed, 5));
        return mix(rgb(0x8c7858), rgb(0x5c6c38), grass) * (.6f + .7f * cloud({at.x, at.y, .5f}, seed, 3));
      });
  Rng rng(seed);
  for (int i = 0; i < 420; ++i) {
    const V3 at{rng(-82, 82), rng(-86, 86), 0};
    land.add(std::fabs(at.x) > 68 ? scenery::fir(rng(5, 8), rng.next())
                                  : scenery::boulder(rng(.2f, .8f), 0x948c80, rng.next()),
             {at});
  }
  return fromTheHill(land, r.w, r.h, r.w / 160.f, .5f, false);
}

// Three movements, from the full heap to the small one, on which lights come and go.
void oreHeap(const Recipe& r, Output& out) {
  constexpr float kLength = 3, kPixelsPerMetre = 42;
  EffectFile effect(r.file);
  const std::string glint = effect.frame(softLight(36, 0xffffff));
  Rng rng(r.seed());
  for (const float radius : {5.2f, 4.f, 2.8f}) {
    const std::string ore =
        effect.frame(fromTheHill(heap(radius, .6f, 0x9ca6b8, r.seed()), r.w, r.h, kPixelsPerMetre, .56f));
    Movement glitter{kLength, true, {{{ore}, {Key{}}}}};
    for (float t = .1f; t < kLength - .6f; t += .3f) {
      const V2 at = V2{rng(-.6f, .6f), rng(-.3f, .25f)} * (radius * kPixelsPerMetre);
      const auto lit = [&](float time, float opacity) { return Key{time, at, 0, {1, 1}, opacity}; };
      glitter.parts.push_back({{glint}, {lit(0, 0), lit(t, 0), lit(t + .2f, 255), lit(t + .6f, 0)}, true});
    }
    effect.add(glitter);
  }
  effect.write(out);
}
}  // namespace

FamilyGroup mineFamilies() {
  return {{"diggings", diggings}, {"siding", siding}, {"moor", moor}, {"oreheap", nullptr, oreHeap}};
}
