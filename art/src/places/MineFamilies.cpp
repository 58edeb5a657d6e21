// The mines: diggings seen from a hill, the quarry in which they lie, and the heap of ore in the commander's own.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "drawing/Paints.h"
#include "places/CityBuildings.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
constexpr float kElevation = 32;

Canvas fromTheHill(const Solid& solid, int w, int h, float pixelsPerMetre, float foot, bool castsShadow = true) {
  DrawOptions o;
  o.samples = 2, o.shadow = castsShadow, o.shadowMap = 900, o.skyLights = 10, o.keyLights = 4, o.exposure = .5f;
  return Canvas(draw(solid, Camera::slanted(kElevation, pixelsPerMetre, {w / 2.f, h * foot}), w, h, o));
}

constexpr uint32_t kSilver = 0xd8e4f4, kGold = 0xf0c040;

// Brown stone with veins of metal, and dust on all that looks up.
Paint ore(uint32_t colour) {
  return [metal = rgb(colour)](V3 p, V3 n, float) {
    const float grain = .5f * cloud(p * 5, 4, 3) + .5f * noise(p * 1.6f, 6),
                vein = ramp(.07f, .03f, std::fabs(cloud(p * 1.6f, 9, 3) - .5f)) * ramp(.5f, .62f, noise(p * 4, 2));
    const Rgb stone = mix(rgb(0x2a2827), rgb(0x787068), grain),
              dusty = mix(stone, rgb(0x807468), .3f * ramp(.5f, 1, n.z));
    const Rgb ore = mix(dusty, metal * .62f, vein);
    return Finish{.colour = ore, .gloss = .1f + .7f * vein, .metal = .8f * vein, .rough = .35f * (1 - vein)};
  };
}

// A lump of the metal itself.
Paint nugget(uint32_t colour) {
  return [metal = rgb(colour)](V3 p, V3, float) {
    return Finish{.colour = metal * (.4f + .6f * noise(p * 6, 5)), .gloss = .85f, .metal = .9f, .rough = .05f};
  };
}

// A stone that was broken and has rolled, so that no edge is left sharp.
Solid stone(float size, const Paint& paint, Rng& rng) {
  constexpr int kAround = 8, kRings = 5;
  const uint32_t seed = rng.next();
  const V3 shape{rng(.85f, 1.2f), rng(.75f, 1), rng(.65f, .9f)};
  const auto towards = [](int ring, int turn) {
    const float down = kPi * ring / kRings, around = 2 * kPi * (turn + .5f * (ring % 2)) / kAround;
    return V3{std::sin(down) * std::cos(around), std::sin(down) * std::sin(around), std::cos(down)};
  };
  const auto at = [&](V3 way) {
    const V3 out = way * (size * (.45f + .9f * noise(way * 1.3f + V3{3, 3, 3}, seed)));
    return V3{out.x * shape.x, out.y * shape.y, out.z * shape.z};
  };
  Solid s;
  s.use(s.addPaint(paint));
  const auto face = [&](V3 a, V3 b, V3 c) {
    const V3 flat = unit(cross(at(b) - at(a), at(c) - at(a)));
    const auto rounded = [&](V3 way) { return unit(flat + way * .6f); };
    s.triSmooth(at(a), at(b), at(c), rounded(a), rounded(b), rounded(c));
  };
  for (int ring = 0; ring < kRings; ++ring)
    for (int turn = 0; turn < kAround; ++turn) {
      const int aside = ring % 2;
      const V3 a = towards(ring, turn), b = towards(ring, turn + 1), c = towards(ring + 1, turn + aside),
               d = towards(ring + 1, turn + aside - 1);
      if (ring + 1 < kRings) face(a, d, c);
      if (ring > 0) face(a, c, b);
    }
  return s;
}

constexpr float kSteep = .86f;  // a heap's height, as a share of its radius
// A cone of lumps, some of which may be `bare` metal.
Solid heap(float radius, float lump, const Paint& paint, uint32_t seed, const Paint& bare = nullptr) {
  const float high = kSteep * radius;
  Rng rng(seed);
  Solid s;
  s.use(s.addPaint(paint));
  s.lathe({}, kUp, {{0, radius * .97f}, {high * .93f, .05f}}, 24);
  for (int i = 0; i < 9 * radius * radius / (lump * lump); ++i) {
    const float out = std::sqrt(rng(0, 1)), turn = rng(0, 2 * kPi);
    const bool isBare = bare && rng.chance(.28f);
    const Solid one = stone(lump * rng(.4f, isBare ? .7f : 1), isBare ? bare : paint, rng);
    s.add(one,
          {.at = {radius * out * std::cos(turn), radius * out * std::sin(turn), high * (1 - out)}, .yaw = rng(0, 360)});
  }
  return s;
}

// A pithead between its rock and its ore; a `large` one has a water tower and a siding, too.
Canvas diggings(const Recipe& r) {
  const uint32_t seed = r.seed(), metal = r.colour("ore", "d8e4f4");
  Solid s;
  const auto put = [&](const char* name, V3 at, float yaw) { s.add(prop(name, seed)->turned(yaw), {at}); };
  put("pithead", {-2, 1, 0}, -15);
  put("stores", {7, -4.5f, 0}, 0);
  s.add(heap(5, 2, plain(0x8c8478, .05f), seed), {{-8, 5, 0}});
  s.add(heap(3.4f, .8f, ore(metal), seed, nugget(metal)), {{-6, -3.6f, 0}});
  if (r.whole("large")) {
    put("tower", {15, 6, 0}, 0);
    put("stores", {-13, -3, 0}, 25);
    put("wagon", {5, -12, 0}, -8);
    s.add(scenery::rails(24).turned(-8), {{5, -12, 0}});
    s.add(heap(6, 2.4f, plain(0x8c8478, .05f), seed + 1), {{4, 12, 0}});
  }
  return fromTheHill(s, r.w, r.h, r.number("scale"), r.number("foot", .59f));
}

// A quarry whose steps rise away from the eye and around the sides. The rare mines stand on them in three rows of
// three, where the screen shows them. Only the middle of the farthest row lies a step lower, level with the row before
// it: a large mine stands there and needs the room.
class Quarry {
 public:
  explicit Quarry(uint32_t seed) : seed_(seed) {}

  Solid solid() const {
    Solid land = ground(
        {-82, -90}, {82, 96}, .8f, [this](V2 p) { return height(p); }, [this](V3 p, V3 n) { return colour(p, n); });
    Rng rng(seed_);
    std::vector<Solid> firs, birches, stones;
    for (uint32_t i = 0; i < 6; ++i)
      firs.push_back(scenery::fir(1, seed_ + i, .7f)),
          birches.push_back(scenery::leafyTree(1, 0x687c34, seed_ + i, .35f)),
          stones.push_back(scenery::boulder(1, 0xa49880, seed_ + i));
    const auto put = [&](const Solid& thing, V2 at, float size) {
      land.add(thing, {{at.x, at.y, height(at)}, rng(0, 360), 0, 0, size});
    };
    for (int i = 0; i < 5000; ++i) {
      const V2 at{rng(-82, 82), rng(-88, 94)};
      const float rise = height(at + V2{0, 3}) - height(at);
      const float green = overgrown(at);
      if (green > .6f && height(at) > 3.3f * kStep && rng.chance(.4f))
        put(firs[rng.pick(6)], at, rng(6, 10));
      else if (green > .5f && rng.chance(.25f))
        put(birches[rng.pick(6)], at, rng(1.5f, 5));
      else if (toRoad(at) > 1 && toPool(at) > 0 && rng.chance(rise > 1.5f ? .7f : .07f))
        put(stones[rng.pick(6)], at, rng(.2f, 1) * (rise > 1.5f ? 1.5f : 1));
    }
    for (const V3 at : {V3{-62, kRows[0] - 4, 0}, {23, -29, 90}, {-23, 6, -90}, {62, kRows[1] - 4, 180}})
      land.add(lorry(at.x < 0), {{at.x, at.y, height({at.x, at.y})}, at.z});
    struct Camp {
      const char* thing;
      V2 at;
      float yaw, size;
    };
    for (const Camp& camp :
         {Camp{"tent", {-56, -31}, -60, 1.9f}, Camp{"tent", {-61, -33}, -70, 1.9f}, Camp{"tower", {-59, -6}, 0, 1},
          Camp{"hut", {-58, 24}, 20, 1}, Camp{"stores", {-16, -40}, 30, 1.6f}, Camp{"tower", {17, -38}, 0, 1},
          Camp{"hut", {59, -38}, 75, 1}, Camp{"stores", {57, -6}, 0, 1.6f}, Camp{"tent", {57, 25}, 60, 1.9f},
          Camp{"tent", {62, 27}, 70, 1.9f}})
      land.add(prop(camp.thing, seed_)->posed({{camp.at.x, camp.at.y, height(camp.at)}, camp.yaw, 0, 0, camp.size}),
               {});
    return land;
  }

 private:
  static constexpr float kStep = 5, kRows[] = {-43, -10, 22}, kColumn = 43, kRamp = 23;  // metres

  float patches(V2 p, float size, int octaves = 3) const {
    return cloud({p.x / size, p.y / size, .5f}, seed_ + uint32_t(10 * size), octaves);
  }

  float height(V2 p) const {
    const float wide = std::fabs(p.x), middle = std::exp(-p.x * p.x / 500);
    const float away = p.y + 50 * ramp(58, 84, wide) + 9 * (patches(p, 18) - .5f) + 2.6f * (patches(p, 3.5f) - .5f);
    const float steep = mix(1.2f, 10, ramp(7, 3, std::fabs(wide - kRamp)));  // lorries climb between the columns
    float z = 0;
    for (const float foot : {-25.f, 8 + 38 * middle, 39 + 11 * middle, 52 + 6 * middle, 66.f})
      z += kStep * ramp(-steep, steep, away - foot);
    return z + .5f * patches(p, 5);
  }
  // How overgrown the ground is: from 0, where machines have been, to 1.
  float overgrown(V2 p) const {
    const float high = ramp(2.6f * kStep, 3.4f * kStep, height(p)),
                away = ramp(1, 6, std::min({toRoad(p), nearestSite(p).away, toPool(p)}));
    return away * ramp(.56f - .3f * high, .66f - .3f * high, patches(p, 13, 4));
  }

  float toRoad(V2 p) const {
    const V2 q = p + V2{patches(p, 24, 1) - .5f, patches(p, 27, 1) - .5f} * 11;
    float least = 1e4f;
    for (const float row : kRows)
      least = std::min(least, std::hypot(std::max(0.f, std::fabs(q.x) - 52), q.y - row + 4));
    const float below = q.x < 0 ? 0 : std::max(0.f, kRows[0] - 4 - q.y);  // the left road leads on out of the quarry
    return std::min(least, std::hypot(std::fabs(q.x) - kRamp, std::max(below, q.y - kRows[2] + 4))) - 2.6f;
  }
  float toPool(V2 p) const { return std::hypot((p.x - 52) / 1.7f, p.y + 73) - 9 + 8 * (patches(p, 8) - .5f); }
  struct Site {
    float away;
    Rgb dust;  // of what is dug there
  };
  Site nearestSite(V2 p) const {
    constexpr uint32_t kDusts[] = {0x3c3a38, 0x6c5040, 0x94886c, 0x847048, 0x544c44,
                                   0x585854, 0x74543c, 0x4c4844, 0x9c9078};
    Site nearest{1e4f, {}};
    int number = 0;
    for (const float row : kRows)
      for (const float column : {-kColumn, 0.f, kColumn}) {
        const bool isLow = row == kRows[2] && column == 0;
        const float away = std::hypot(p.x - column, p.y - row - (isLow ? 8 : 0));
        if (away < nearest.away) nearest = {away, rgb(kDusts[number])};
        ++number;
      }
    nearest.away += 7 * (patches(p, 6) - .5f) - 13;
    return nearest;
  }

  Rgb colour(V3 at, V3 normal) const {
    const V2 p{at.x, at.y};
    const float grain = .34f + .6f * patches(p, 2.4f) + .7f * patches(p, .35f, 2);
    const float layer = at.z * 1.7f + 2.4f * patches(p, 12), cracks = patches({p.x + .3f * p.y, at.z * .2f}, 1.1f);
    const Rgb strata = mix(rgb(0x84684c), rgb(0xc4b08c), lattice(int(std::floor(layer)), 0, 0, seed_)) *
                       ((.62f + .4f * ramp(0, .3f, layer - std::floor(layer))) * (.4f + 1.2f * cracks));
    Rgb c = mix(rgb(0x8c7858), rgb(0xb0a080), ramp(.3f, .7f, patches(p, 20, 4)));
    c = mix(c, mix(rgb(0x4c5c2c), rgb(0x7c7c44), patches(p, 6)), .9f * overgrown(p));
    const Site site = nearestSite(p);
    c = mix(c, site.dust, .8f * ramp(3, -5, site.away));
    if (const float pool = toPool(p); pool < 4) {  // a pool of rain, with a wet shore
      const Rgb clouds = rgb(0xb4bcb8) * ramp(.4f, .7f, patches({p.x * .35f, p.y}, 4));
      const Rgb water = mix(rgb(0x3c4840), rgb(0x80785c), ramp(-6, 0, pool)) + clouds * .3f;
      c = mix(c * mix(.5f, 1, ramp(0, 4, pool)), water, ramp(.2f, -.3f, pool));
    }
    const float road = toRoad(p), rut = ramp(.7f, .25f, std::fabs(std::fabs(road + 2.6f) - 1.1f));
    c = mix(c * (1 - .25f * ramp(1.6f, .2f, road)), rgb(0xac9c7c) * (1 - .25f * rut), .75f * ramp(.6f, -1, road));
    return mix(c, strata, ramp(.88f, .7f, normal.z)) * grain;
  }

  const uint32_t seed_;
};

Canvas quarry(const Recipe& r) {
  DrawOptions o;
  o.samples = 2, o.shadowMap = 1900, o.skyLights = 12, o.keyLights = 5, o.exposure = .44f;
  o.key = {3.1f, 2.6f, 1.9f}, o.sky = {.46f, .54f, .68f}, o.keyFrom = {-.8f, -.12f, .5f};
  const Camera camera = Camera::slanted(kElevation, r.w / 160.f, {r.w / 2.f, r.h / 2.f});
  Canvas c(draw(Quarry(r.seed()).solid(), camera, r.w, r.h, o));
  develop(c);
  c.grain(.014f, r.seed());
  return c;
}

// ---- The commander's own mine: a background and what the game lays over it, all seen by the same eye. It looks away
// along y, so that rails lie level and go on from one picture to the other, however wide the window.

constexpr V3 kEye{0, -27.6f, 8.5f};
constexpr V3 kMouth{-1, .4f, 5.9f};  // from here ore falls on the heap below
constexpr float kTrack = 7;          // the y at which the rails lie
const Weather kMorning{rgb(0x3c78b4), rgb(0xc8d4d8), rgb(0xfcf4e4), {1, .74f, .42f}, {.3f, .16f}, .03f, 210};

// The camera for a picture that lies over the background with its upper left corner at `corner`.
Camera mineLens(V2 corner) { return Camera::lens(kEye, kEye + V3{0, 1, 0}, 1300, V2{640, 210} - corner); }

DrawOptions morning() {
  DrawOptions o;
  o.samples = 2, o.exposure = .37f, o.skyLights = 10, o.keyLights = 4, o.shadowMap = 1000;
  o.key = {4.3f, 3.3f, 2.0f}, o.sky = {.42f, .55f, .80f}, o.keyFrom = {-.75f, -.2f, .5f}, o.bounce = {.5f, .44f, .36f};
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
    return {[this](V2 p) { return height(p); },
            [this](V3 p) {
              return soil({p.x, p.y});
            },
            [this](V2 p) { return bare(p) > .3f ? 0 : .25f + .4f * patches(p, 5); }};
  }
  float height(V2 p) const {
    const float hill = 18 * ramp(34, 150, p.y) * patches(p, 60), slope = 24 * ramp(100, 190, p.y);
    return std::max(lumps(p), kWater) + mix(hill, slope - 16, valley(p));
  }
  float valley(V2 p) const { return ramp(0, 9, p.x - 2 - .1f * (p.y - 26)) * ramp(20, 42, p.y); }

 private:
  static constexpr float kWater = -.06f;
  float patches(V2 p, float size, int octaves = 3) const {
    return cloud({p.x / size, p.y / size, .5f}, seed_, octaves);
  }
  float lumps(V2 p) const {
    return .3f * (patches(p, 2.6f, 4) - .5f) * ramp(2, 4, std::fabs(p.y - kTrack)) * ramp(30, 20, p.y);
  }
  float bare(V2 p) const {
    return ramp(1.15f, .85f, std::hypot((p.x + 1) / 22, (p.y - 6) / 18) + .5f * (patches(p, 7) - .5f));
  }
  Finish soil(V2 p) const {
    const float grain = .55f + .5f * patches(p, .4f) + .4f * patches(p, .08f, 1),
                wet = ramp(.03f, .0f, lumps(p) - kWater);
    const Rgb cinders = mix(mix(rgb(0x40382e), rgb(0x7c6648), ramp(.35f, .7f, patches(p, 6))), rgb(0x80786c),
                            ramp(2.4f, 1.6f, std::fabs(p.y - kTrack + .4f * patches(p, 1))));
    const Rgb grass = mix(rgb(0x54742c), rgb(0x98903c), patches(p, 12));
    const float isUnder = ramp(.8f, .95f, wet);
    const Rgb sky =
        mix(kMorning.horizon, kMorning.zenith, .5f) * (.2f + .35f * ramp(.35f, .65f, patches({p.x * .3f, p.y}, 1, 2)));
    return {mix(mix(grass, cinders, bare(p)) * (grain * (1 - .5f * wet)), sky, isUnder), .05f + .4f * wet, 0,
            .5f * isUnder, .5f * (1 - wet)};
  }
  const uint32_t seed_;
};

// A covered belt from one place to another, on trestles.
Solid gallery(V3 from, V3 to) {
  const V3 way = to - from;
  const float length = std::hypot(way.x, way.y), yaw = std::atan2(way.y, way.x) * 180 / kPi;
  Solid tube, s;
  tube.use(tube.addPaint(scenery::boards(0x7c6048))).box({0, -.75f, -.7f}, {length, .75f, .8f}, .03f);
  tube.use(tube.addPaint(wornSteel(0x6c7478, 4)));
  tube.prism({{-.95f, .75f}, {.95f, .75f}, {0, 1.35f}}, 'x', -.2f, length + .3f, .03f);
  tube.box({0, -.85f, -.9f}, {length, .85f, -.7f}, .02f);
  tube.use(tube.addPaint(plain(0x14120f, .05f)));
  tube.box({length - .1f, -.55f, -.6f}, {length + .04f, .55f, .55f}, 0);
  for (float x = 1.2f; x < length - 1; x += 1.7f) tube.box({x, -.79f, 0}, {x + .7f, .79f, .45f}, 0);
  s.add(tube, {from, yaw, std::atan2(way.z, length) * 180 / kPi});
  s.use(s.addPaint(wornSteel(0x4c5458, 3)));
  const V3 aside = unit(cross(kUp, way));
  for (float t : {.28f, .9f}) {
    const V3 head = from + way * t - V3{0, 0, .8f};
    const auto leg = [&](float side, float z) {
      const V3 at = head + aside * (side * mix(1.2f, .7f, z / head.z));
      return V3{at.x, at.y, z};
    };
    for (float side : {-1.f, 1.f}) {
      s.tube({leg(side, 0), leg(side, head.z)}, .13f);
      for (float z = 0; z < head.z - 1; z += head.z / 3) s.tube({leg(side, z), leg(-side, z + head.z / 3)}, .06f);
    }
  }
  return s;
}

// Of bricks, with a tower of boards in which ore is sorted.
Solid sortingShed() {
  Solid s = scenery::hall({13, 8, 5.5f}, scenery::bricks(0x98503c), 0x50565c);
  s.use(s.addPaint(scenery::boards(0x84664c)))
      .prism({{-4, 0}, {2, 0}, {2, 8.4f}, {-1, 10}, {-4, 8.4f}}, 'x', 6, 11, .03f);
  s.use(s.addPaint(wornSteel(0x6c7478, 4)));
  for (float side : {-1.f, 1.f}) {
    const V2 eaves{-1 + 3.5f * side, 8.1f}, ridge{-1, 10};
    s.prism({ridge, eaves, eaves + V2{0, .2f}, ridge + V2{0, .2f}}, 'x', 5.7f, 11.3f, .02f);
  }
  s.use(s.addPaint(plain(0x1c2226, .5f)));
  for (float x : {6.8f, 8.2f, 9.6f})
    for (float z : {2.2f, 5.2f}) s.box({x, -4.05f, z}, {x + .7f, -4, z + 1}, 0);
  return s;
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

// Wagons on the background's rails.
Canvas siding(const Recipe& r) {
  Solid s;
  s.add(oreWagon(0x6c4030, 1), {{-13.8f, kTrack, .15f}}), s.add(oreWagon(0x48544c, 2), {{-6.8f, kTrack, .15f}});
  DrawOptions o = morning();
  o.shadow = true;
  return beforeTheMine(s, r.w, r.h, {-15, 381}, o);
}

// The rare mines in the valley. They stand on the background's own land, so that nobody sees where the picture ends.
Canvas rareMines(const Recipe& r) {
  constexpr V2 kSite{32.5f, 124}, kCorner{738, 269};
  constexpr float kHalf = 26;
  enum { Land, Things };
  const Yard yard(r.seed());
  const Terrain terrain = yard.terrain();
  // The slope on the left is left out, or it would throw its shadow on the mines.
  const auto height = [&](V2 p) { return yard.height({std::max(p.x, kSite.x), p.y}); };
  Solid s = ground(kSite - V2{kHalf, kHalf}, kSite + V2{kHalf, kHalf}, 1, height, [&](V3 p, V3) {
    const float out = std::hypot(p.x - kSite.x - 5, 1.4f * (p.y - kSite.y)) + 8 * cloud(p * .2f, 3, 3);
    return mix(terrain.soil(p).colour, rgb(0x7c6448) * (.6f + .6f * cloud(p, 4, 3)), ramp(22, 15, out));
  });
  const auto put = [&](const Solid& thing, V2 at) {
    Solid posed = thing.posed({{kSite.x + at.x, kSite.y + at.y, height(kSite + at)}});
    for (Tri& t : posed.tris) t.part = Things;
    s.add(posed, {});
  };
  put(prop("pithead", 1)->turned(-20), {-4, 0}), put(heap(4, 1, ore(kGold), 2, nugget(kGold)), {12, -2});
  Rng rng(r.seed());
  for (int i = 0; i < 13; ++i) {
    const float turn = rng(-.1f, .2f) * kPi;
    put(scenery::fir(rng(4, 8), rng.next(), .4f), V2{std::cos(turn), std::sin(turn)} * rng(14, 19));
  }
  DrawOptions o = morning();
  o.air = [](Rgb seen, V3) { return mix(seen, kMorning.horizon, .32f); };  // here the mist has lifted
  const auto shown = [&](int part) {
    o.onlyPart = part;
    return beforeTheMine(s, r.w, r.h, kCorner, o);
  };
  Canvas c = shown(Land);
  const V2 middle = mineLens(kCorner).project({kSite.x, kSite.y, height(kSite)});
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float aside = x - middle.x;  // the picture fades sooner on the left, where the wood is close
    p.a *= ramp(1, .35f, std::hypot(aside / (aside < 0 ? 105 : 190), (y - middle.y) / 46));
  });
  c.paste(shown(Things), 0, 0);
  return c;
}

Canvas silverHeap(float radius, const Recipe& r, V2 corner) {
  const Paint silver = ore(kSilver);
  Rng rng(r.seed());
  Solid s;
  s.add(heap(radius, .6f, silver, r.seed(), nugget(kSilver)), {{kMouth.x, 0, 0}});
  for (int i = 0; i < 130; ++i) {  // some stones have rolled away
    const float turn = rng(0, 2 * kPi), away = radius * (.9f + .5f * rng() * rng());
    s.add(stone(rng(.06f, .24f), silver, rng), {{kMouth.x + away * std::cos(turn), away * std::sin(turn), 0}});
  }
  DrawOptions o = morning();
  o.shadow = true;
  return beforeTheMine(s, r.w, r.h, corner, o);
}

// Three movements, one for each size of the heap, the full one first. Ore falls on the heap, and glints come and go.
void oreHeap(const Recipe& r, Output& out) {
  constexpr float kLength = 3, kPixelsPerMetre = 46;
  constexpr int kLumps = 10;
  constexpr V2 kMiddle{600, 570};  // where the effect's middle lies in the background's picture
  const Camera camera = mineLens(kMiddle);
  EffectFile effect(r.file);
  Rng rng(r.seed());
  const std::string glint = effect.frame(::glint(56, 0xf0f8ff));
  const std::string lump =
      effect.frame(fromTheHill(stone(.3f, ore(kSilver), rng), 34, 34, kPixelsPerMetre, .5f, false));
  for (const float radius : {4.9f, 3.9f, 2.8f}) {
    const std::string picture = effect.frame(silverHeap(radius, r, kMiddle - V2{r.w / 2.f, r.h / 2.f}));
    Movement glitter{kLength, true, {{{picture}, {Key{}}}}};
    const V2 from = camera.project(kMouth), to = camera.project({kMouth.x, 0, kSteep * radius});
    for (int i = 0; i < kLumps; ++i) {
      const float start = i * (kLength - .5f) / kLumps, aside = rng(-12, 12);
      const auto falling = [&](float time, float way, float opacity) {
        const V2 at{from.x + aside * way, -mix(from.y, to.y, way)};
        return Key{start + time, at, 300 * way, {1, 1}, opacity, "sineIn"};
      };
      glitter.parts.push_back({{lump}, {falling(0, 0, 255), falling(.4f, 1, 255), falling(.45f, 1, 0)}});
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
  return {{"diggings", diggings}, {"quarry", quarry},       {"silvermine", silverMine},
          {"siding", siding},     {"raremines", rareMines}, {"oreheap", nullptr, oreHeap}};
}
