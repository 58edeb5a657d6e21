// The commander's own silver mine: a background, and what the game lays over it.
#include "Family.h"
#include "drawing/Develop.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "drawing/Paints.h"
#include "places/Landscape.h"
#include "places/Ore.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
// All is seen by the same eye. It looks away along y, so that rails lie level and go on from one picture to the other,
// however wide the window.
constexpr V3 kEye{0, -27.6f, 8.5f};
constexpr V3 kMouth{-1, .4f, 5.9f};  // from here ore falls on the heap below
constexpr float kTrack = 7;          // the y at which the rails lie
const Weather kMorning{rgb(0x3c78b4), rgb(0xc8d4d8), rgb(0xfcf4e4), {1, .74f, .42f}, {.3f, .16f}, .03f, 210};

// The camera for a picture that lies over the background with its upper left corner at `corner`.
Camera mineLens(V2 corner) { return Camera::lens(kEye, kEye + V3{0, 1, 0}, 1300, V2{640, 210} - corner); }

DrawOptions morning(bool castsShadow = false) {
  DrawOptions o;
  o.shadow = castsShadow, o.samples = 2, o.exposure = .37f, o.skyLights = 10, o.keyLights = 4, o.shadowMap = 1000;
  o.key = {4.3f, 3.3f, 2}, o.sky = {.42f, .55f, .8f}, o.keyFrom = {-.75f, -.2f, .5f}, o.bounce = {.5f, .44f, .36f};
  return o;
}

Canvas beforeTheMine(const Solid& solid, int w, int h, V2 corner, DrawOptions o) {
  Canvas c(draw(solid, mineLens(corner), w, h, o));
  develop(c, 0);
  return c;
}

// A yard of cinders above a valley, which begins on its right.
class Yard {
 public:
  explicit Yard(uint32_t seed) : seed_(seed) {}

  Terrain terrain() const {
    return {[this](V2 p) { return height(p); }, [this](V3 p) { return soil(p); },
            [this](V2 p) { return bare(p) > .3f ? 0 : .25f + .4f * patches(p, 5); }};
  }
  float height(V2 p) const {
    const float hill = 18 * ramp(34, 150, p.y) * patches(p, 60), slope = 24 * ramp(100, 190, p.y);
    return std::max(lumps(p), kWater) + mix(hill, slope - 16, valley(p));
  }

 private:
  static constexpr float kWater = -.06f;
  float valley(V2 p) const { return ramp(0, 9, p.x - 2 - .1f * (p.y - 26)) * ramp(20, 42, p.y); }  // 1 in it
  float patches(V2 p, float size, int octaves = 3) const { return ::patches(p, size, seed_, octaves); }
  float lumps(V2 p) const {
    return .3f * (patches(p, 2.6f, 4) - .5f) * ramp(2, 4, std::fabs(p.y - kTrack)) * ramp(30, 20, p.y);
  }
  float bare(V2 p) const {
    return ramp(1.15f, .85f, std::hypot((p.x + 1) / 22, (p.y - 6) / 18) + .5f * (patches(p, 7) - .5f));
  }
  Finish soil(V3 at) const {
    const V2 p{at.x, at.y};
    const float grit = .55f + .5f * patches(p, .4f) + .4f * patches(p, .08f, 1), wet = ramp(.03f, 0, lumps(p) - kWater);
    const Rgb cinders = mix(mix(rgb(0x40382e), rgb(0x7c6648), ramp(.35f, .7f, patches(p, 6))), rgb(0x80786c),
                            ramp(2.4f, 1.6f, std::fabs(p.y - kTrack + .4f * patches(p, 1))));
    const Rgb grass = mix(rgb(0x54742c), rgb(0x98903c), patches(p, 12));
    const float isUnder = ramp(.8f, .95f, wet);
    const Rgb sky =
        mix(kMorning.horizon, kMorning.zenith, .5f) * (.2f + .35f * ramp(.35f, .65f, patches({p.x * .3f, p.y}, 1, 2)));
    return {.colour = mix(mix(grass, cinders, bare(p)) * (grit * (1 - .5f * wet)), sky, isUnder),
            .gloss = .05f + .4f * wet,
            .glow = .5f * isUnder,
            .rough = .5f * (1 - wet)};
  }
  const uint32_t seed_;
};

// A covered belt from one place to another, on trestles.
Solid gallery(V3 from, V3 to) {
  const V3 way = to - from;
  const float length = std::hypot(way.x, way.y);
  Solid tube, s;
  tube.use(scenery::boards(0x7c6048)).box({0, -.75f, -.7f}, {length, .75f, .8f}, .03f);
  tube.use(wornSteel(0x6c7478, 4));
  tube.prism({{-.95f, .75f}, {.95f, .75f}, {0, 1.35f}}, 'x', -.2f, length + .3f, .03f);
  tube.box({0, -.85f, -.9f}, {length, .85f, -.7f}, .02f);
  tube.use(plain(0x14120f, .05f));
  tube.box({length - .1f, -.55f, -.6f}, {length + .04f, .55f, .55f}, 0);
  for (float x = 1.2f; x < length - 1; x += 1.7f) tube.box({x, -.79f, 0}, {x + .7f, .79f, .45f}, 0);
  s.add(tube, {from, heading(way), heading(V2{length, way.z})});
  s.use(wornSteel(0x4c5458, 3));
  const V3 aside = unit(cross(kUp, way));
  for (float t : {.28f, .9f}) {
    const V3 head = from + way * t - V3{0, 0, .8f};
    const auto leg = [&](float side, float z) {
      const V3 at = head + aside * (side * mix(1.2f, .7f, z / head.z));
      return V3{at.x, at.y, z};
    };
    for (float side : {-1, 1}) {
      s.tube({leg(side, 0), leg(side, head.z)}, .13f);
      for (float z = 0; z < head.z - 1; z += head.z / 3) s.tube({leg(side, z), leg(-side, z + head.z / 3)}, .06f);
    }
  }
  return s;
}

// Of bricks, with a tower of boards in which ore is sorted.
Solid sortingShed() {
  Solid s = scenery::hall({13, 8, 5.5f}, scenery::bricks(0x98503c), 0x50565c);
  s.use(scenery::boards(0x84664c)).prism({{-4, 0}, {2, 0}, {2, 8.4f}, {-1, 10}, {-4, 8.4f}}, 'x', 6, 11, .03f);
  s.use(wornSteel(0x6c7478, 4));
  for (float side : {-1, 1}) {
    const V2 eaves{-1 + 3.5f * side, 8.1f}, ridge{-1, 10};
    s.prism({ridge, eaves, eaves + V2{0, .2f}, ridge + V2{0, .2f}}, 'x', 5.7f, 11.3f, .02f);
  }
  s.use(plain(0x1c2226, .5f));
  for (float x : {6.8f, 8.2f, 9.6f})
    for (float z : {2.2f, 5.2f}) s.box({x, -4.05f, z}, {x + .7f, -4, z + 1}, 0);
  return s;
}

Solid oreWagon(uint32_t colour, uint32_t seed) {
  Solid s = scenery::wagon(scenery::Load::Open, colour);
  Rng rng(seed);
  for (int i = 0; i < 90; ++i) {
    const float x = rng(-1, 1), y = rng(-1, 1);
    s.add(stone(rng(.18f, .4f), i % 6 ? ore(kSilver) : nugget(kSilver), rng),
          {{2.6f * x, .8f * y, 2 + .7f * (1 - x * x) * (1 - y * y)}});
  }
  return s;
}

Canvas silverHeap(float radius, const Recipe& r, V2 corner) {
  const Paint silver = ore(kSilver);
  Rng rng(r.seed());
  Solid s;
  s.add(heap(radius, .6f, silver, r.seed(), nugget(kSilver)), {{kMouth.x, 0, 0}});
  for (int i = 0; i < 130; ++i) {  // some stones have rolled away
    const float turn = rng(0, 2 * kPi), away = radius * (.9f + .5f * rng() * rng());
    s.add(stone(rng(.06f, .24f), silver, rng), {V3{kMouth.x, 0, 0} + around(turn, away)});
  }
  return beforeTheMine(s, r.w, r.h, corner, morning(true));
}

// The rare mines lie in the valley. They stand on the background's own land, so that nobody sees where their picture
// ends.
constexpr V2 kRareMines{32.5f, 124};
enum ValleyPart { Ground, Things };

// The slope on the left is left out, or it would throw its shadow on the mines.
float valleyHeight(const Yard& yard, V2 p) { return yard.height({std::max(p.x, kRareMines.x), p.y}); }

Solid valley(const Yard& yard, uint32_t seed) {
  constexpr V2 kHalf{26, 26};
  const auto height = [&](V2 p) { return valleyHeight(yard, p); };
  Solid s = ground(kRareMines - kHalf, kRareMines + kHalf, 1, height, [soil = yard.terrain().soil](V3 p, V3) {
    const float out = std::hypot(p.x - kRareMines.x - 5, 1.4f * (p.y - kRareMines.y)) + 8 * cloud(p * .2f, 3, 3);
    return mix(soil(p).colour, rgb(0x7c6448) * (.6f + .6f * cloud(p, 4, 3)), ramp(22, 15, out));
  });
  const auto put = [&](const Solid& thing, V2 at) {
    Solid posed = thing.posed({{kRareMines.x + at.x, kRareMines.y + at.y, height(kRareMines + at)}});
    for (Tri& t : posed.tris) t.part = Things;
    s.add(posed, {});
  };
  put(prop("pithead", 1)->turned(-20), {-4, 0}), put(heap(4, 1, ore(kGold), 2, nugget(kGold)), {12, -2});
  Rng rng(seed);
  for (int i = 0; i < 13; ++i) {
    const float turn = rng(-.1f, .2f) * kPi;
    put(scenery::fir(rng(4, 8), rng.next(), .4f), V2{std::cos(turn), std::sin(turn)} * rng(14, 19));
  }
  return s;
}

constexpr float kMetre = 46;  // in pixels, where the heap of ore lies

// Lumps fall on the heap, one after the other.
void dropOre(Movement& m, const std::string& lump, V2 from, V2 to, Rng& rng) {
  constexpr int kLumps = 10;
  for (int i = 0; i < kLumps; ++i) {
    const float start = i * (m.length - .5f) / kLumps, aside = rng(-12, 12);
    const auto falling = [&](float time, float way, float opacity) {
      const V2 at{from.x + aside * way, -mix(from.y, to.y, way)};
      return Key{start + time, at, 300 * way, {1, 1}, opacity, "sineIn"};
    };
    m.parts.push_back({{lump}, {falling(0, 0, 255), falling(.4f, 1, 255), falling(.45f, 1, 0)}});
  }
}

void glitter(Movement& m, const std::string& glint, float radius, Rng& rng) {
  for (float t = .1f; t < m.length - .6f; t += .2f) {
    const V2 at = V2{rng(-.6f, .6f), rng(-.3f, .35f)} * (radius * kMetre);
    const auto lit = [&](float time, float opacity) { return Key{time, at, 0, {1, 1}, opacity}; };
    m.parts.push_back({{glint}, {lit(0, 0), lit(t, 0), lit(t + .2f, 255), lit(t + .6f, 0)}, true});
  }
}

Canvas silverMine(const Recipe& r) {
  const Yard yard(r.seed());
  Landscape land(mineLens({}), yard.terrain(), r.seed());
  const auto put = [&](const char* name, V2 at, float yaw, float size = 1) {
    land.put(*prop(name, r.seed()), at, yaw, size * lifeSize(name));
  };
  land.put(sortingShed(), {-20, 15});
  land.put(gallery({-10.4f, 13, 5.4f}, kMouth), {});
  land.put(scenery::rails(90), {0, kTrack}, 0, 1, .1f);
  put("pithead", {-5.5f, 38}, 166);
  put("tower", {-27, 34}, 0);
  put("stores", {-9.6f, -3}, 20, 1.4f), put("stores", {9, 9}, -15, 1.2f);
  Rng rng(r.seed());
  std::vector<Solid> firs;
  for (uint32_t i = 0; i < 6; ++i) firs.push_back(scenery::fir(13, i, .6f));
  for (int i = 0; i < 700; ++i) {
    const float away = rng(50, 200);
    const V2 p{rng(-.6f, .6f) * away, away};
    const bool isWood = p.x < rng(.04f, .155f) * (away - kEye.y);  // the wood thins out towards the rare mines
    if (isWood || away > 140) land.put(firs[rng.pick(6)], p, rng(0, 360), rng(.7f, 1.2f));
  }
  Canvas c = land.picture(r.w, r.h, kMorning, morning());
  develop(c);
  return c;
}

// Wagons on the background's rails.
Canvas siding(const Recipe& r) {
  Solid s;
  s.add(oreWagon(0x6c4030, 1), {{-13.8f, kTrack, .15f}}), s.add(oreWagon(0x48544c, 2), {{-6.8f, kTrack, .15f}});
  return beforeTheMine(s, r.w, r.h, {-15, 381}, morning(true));
}

Canvas rareMines(const Recipe& r) {
  constexpr V2 kCorner{738, 269};
  const Yard yard(r.seed());
  const Solid mines = valley(yard, r.seed());
  DrawOptions o = morning();
  o.air = [](Rgb seen, V3) { return mix(seen, kMorning.horizon, .32f); };  // here the mist has lifted
  const auto shown = [&](ValleyPart part) {
    o.onlyPart = part;
    return beforeTheMine(mines, r.w, r.h, kCorner, o);
  };
  Canvas c = shown(Ground);
  const V2 middle = mineLens(kCorner).project({kRareMines.x, kRareMines.y, valleyHeight(yard, kRareMines)});
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float aside = x - middle.x;  // the picture fades sooner on the left, where the wood is close
    p.a *= ramp(1, .35f, std::hypot(aside / (aside < 0 ? 105 : 190), (y - middle.y) / 46));
  });
  c.paste(shown(Things), 0, 0);
  return c;
}

// Three movements, one for each size of the heap, the full one first. Ore falls on the heap, and glints come and go.
void oreHeap(const Recipe& r, Output& out) {
  constexpr V2 kMiddle{600, 570};  // where the effect's middle lies in the background's picture
  const Camera camera = mineLens(kMiddle);
  EffectFile effect(r.file);
  Rng rng(r.seed());
  const std::string shine = effect.frame(glint(56, 0xf0f8ff));
  const std::string lump = effect.frame(fromTheHill(stone(.3f, ore(kSilver), rng), 34, 34, kMetre, .5f, false));
  for (float radius : {4.9f, 3.9f, 2.8f}) {
    const std::string picture = effect.frame(silverHeap(radius, r, kMiddle - V2{r.w / 2.f, r.h / 2.f}));
    Movement m{3, true, {{{picture}, {Key{}}}}};
    dropOre(m, lump, camera.project(kMouth), camera.project({kMouth.x, 0, kSteep * radius}), rng);
    glitter(m, shine, radius, rng);
    effect.add(m);
  }
  effect.write(out);
}
}  // namespace

FamilyGroup mineFamilies() {
  return {{"silvermine", silverMine}, {"siding", siding}, {"raremines", rareMines}, {"oreheap", nullptr, oreHeap}};
}
