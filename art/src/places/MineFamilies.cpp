// The mines: diggings seen from a hill, the moor on which they lie, and the heap of ore in the commander's own.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "drawing/Paints.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
constexpr float kElevation = 32;

Canvas fromTheHill(const Solid& solid, int w, int h, float pixelsPerMetre, float foot, bool castsShadow = true) {
  DrawOptions o;
  o.samples = 2, o.shadow = castsShadow, o.shadowMap = 900, o.skyLights = 10, o.keyLights = 4, o.exposure = .5f;
  return Canvas(draw(solid, Camera::slanted(kElevation, pixelsPerMetre, {w / 2.f, h * foot}), w, h, o));
}

// Dark stone in which some facets are pure metal.
Paint ore(uint32_t colour) {
  return [metal = rgb(colour)](V3 p, V3 n, float edge) {
    const uint32_t facet = latticeHash(int(n.x * 40 + 99), int(n.y * 40 + 99), int(n.z * 40 + 99), 3) % 8;
    const Rgb stone = rgb(0x262d36) * metal * (.4f + .9f * noise(p * 2.5f, 4));
    if (facet == 0) return Finish{metal, .5f, .2f, .1f};
    return Finish{stone + metal * (.03f * edge + .004f * facet), .1f};
  };
}

// A cone of lumps.
constexpr float kSteep = .86f;
Solid heap(float radius, float lump, const Paint& paint, uint32_t seed) {
  const float high = kSteep * radius;
  Rng rng(seed);
  Solid s;
  s.use(s.addPaint(paint));
  s.lathe({}, {0, 0, 1}, {{0, radius * .97f}, {high * .93f, .05f}}, 24);
  for (int i = 0; i < 9 * radius * radius / (lump * lump); ++i) {
    const float out = std::sqrt(rng(0, 1)), turn = rng(0, 2 * kPi);
    Solid stone = scenery::boulder(lump * rng(.4f, 1), 0, rng.next());
    for (Paint& own : stone.paints) own = paint;
    s.add(stone,
          {.at = {radius * out * std::cos(turn), radius * out * std::sin(turn), high * (1 - out)}, .yaw = rng(0, 360)});
  }
  return s;
}

// A belt on trestles, from a bunker to a place above the heap.
constexpr V3 kBeltFrom{5.1f, 1.6f, 1.5f}, kBeltTo{.3f, .3f, 6.1f};

Solid conveyor() {
  Solid s;
  const V3 way = kBeltTo - kBeltFrom, aside = unit(cross({0, 0, 1}, way)) * .42f, up{0, 0, 1};
  s.use(s.addPaint(wornSteel(0x5c6468, 3)));
  for (float side : {-1.f, 1.f}) {
    const V3 beam = aside * (side * 1.15f);
    s.tube({kBeltFrom + beam, kBeltTo + beam}, .09f),
        s.tube({kBeltFrom + beam - up * .5f, kBeltTo + beam - up * .5f}, .06f);
    for (float t = 0; t < .99f; t += .125f)
      s.tube({kBeltFrom + way * t + beam, kBeltFrom + way * (t + .0625f) + beam - up * .5f,
              kBeltFrom + way * (t + .125f) + beam},
             .04f, 4);
    for (float t : {.12f, .48f}) {
      const V3 head = kBeltFrom + way * t + beam;
      s.tube({head, {head.x + .5f, head.y, 0}}, .07f), s.tube({head, {head.x - .5f, head.y, 0}}, .07f);
    }
    s.lathe(kBeltTo + beam * .8f, aside, {{0, 0}, {0, .26f}, {.1f, .26f}, {.1f, 0}}, 14);
  }
  s.use(s.addPaint(plain(0x24201e, .2f)));
  s.quad(kBeltFrom - aside, kBeltFrom + aside, kBeltTo + aside, kBeltTo - aside);
  s.use(s.addPaint(scenery::boards(0x84603c)));
  const V3 bunker = kBeltFrom + V3{.9f, .2f, -1.1f};
  s.prism({{-.7f, 0}, {.7f, 0}, {1.1f, 2.1f}, {-1.1f, 2.1f}}, 'y', -.9f, .9f, .05f, 0, {bunker});
  s.add(heap(.85f, .4f, ore(0xd8e4f4), 3), {bunker + V3{0, 0, 1.95f}});
  return s;
}

// A pithead between its rock and its ore; a `large` one has a works and a siding, too.
Canvas diggings(const Recipe& r) {
  const uint32_t seed = r.seed();
  Solid s;
  const auto put = [&](const char* name, V3 at, float yaw) { s.add(prop(name, seed)->turned(yaw), {at}); };
  put("pithead", {-2, 1, 0}, -15);
  put("stores", {7, -6, 0}, 0);
  s.add(heap(5, 2, plain(0x8c8478, .05f), seed), {{-8, 5, 0}});
  s.add(heap(3.6f, .8f, ore(r.colour("ore", "d8e4f4")), seed), {{-5, -6, 0}});
  if (r.whole("large")) {
    put("tower", {15, 6, 0}, 0);
    put("hut", {-16, -2, 0}, 25);
    put("wagon", {5, -12, 0}, -8);
    s.add(scenery::rails(24).turned(-8), {{5, -12, 0}});
    s.add(heap(6, 2.4f, plain(0x8c8478, .05f), seed + 1), {{4, 12, 0}});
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

// Three movements, from the full heap to the small one, on which lights come and go. The belt brings more.
void oreHeap(const Recipe& r, Output& out) {
  constexpr float kLength = 3, kPixelsPerMetre = 42, kFoot = .54f, kFalls = .86f;
  const Camera camera = Camera::slanted(kElevation, kPixelsPerMetre, {0, r.h * (kFoot - .5f)});
  const Paint silver = ore(0xd8e4f4);
  EffectFile effect(r.file);
  const std::string glint = effect.frame(softLight(36, 0xffffff));
  Solid stone = scenery::boulder(.3f, 0, 5);
  for (Paint& own : stone.paints) own = silver;
  const std::string lump = effect.frame(fromTheHill(stone, 34, 34, kPixelsPerMetre, .5f, false));
  Rng rng(r.seed());
  for (const float radius : {5.2f, 4.f, 2.8f}) {
    Solid all = heap(radius, .6f, silver, r.seed());
    all.add(conveyor(), {});
    const std::string picture = effect.frame(fromTheHill(all, r.w, r.h, kPixelsPerMetre, kFoot));
    Movement glitter{kLength, true, {{{picture}, {Key{}}}}};
    constexpr int kLumps = 9, kSteps = 30;
    const auto onItsWay = [&](float way, float time) {
      const V3 belt = mix(kBeltFrom, kBeltTo, std::min(1.f, way / kFalls)) + V3{0, 0, .2f};
      const float fallen = std::max(0.f, way - kFalls) / (1 - kFalls);
      const V2 at = camera.project(belt + V3{-.5f * fallen, 0, (kSteep * radius - belt.z) * fallen * fallen});
      return Key{time, {at.x, -at.y}, 400 * fallen, {1, 1}, way < .03f || way > .985f ? 0.f : 255.f};
    };
    for (int i = 0; i < kLumps; ++i) {
      Part part{{lump}, {}};
      for (int step = 0; step <= kSteps; ++step) {
        const int along = (step + i * kSteps / kLumps) % kSteps;
        if (along == 0 && step > 0) part.keys.push_back(onItsWay(1, kLength * step / kSteps - .002f));
        part.keys.push_back(onItsWay(float(along) / kSteps, kLength * step / kSteps));
      }
      glitter.parts.push_back(part);
    }
    for (float t = .1f; t < kLength - .6f; t += .2f) {
      const V2 at = V2{rng(-.6f, .6f), rng(-.3f, .35f)} * (radius * kPixelsPerMetre);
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
