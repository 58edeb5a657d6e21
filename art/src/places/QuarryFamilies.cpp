// The quarry in which the rare mines lie, and their diggings, seen from a hill.
#include "Family.h"
#include "drawing/Develop.h"
#include "places/CityBuildings.h"
#include "places/Landscape.h"
#include "places/Ore.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
// A quarry whose steps rise away from the eye and around the sides. The rare mines stand on them in three rows of
// three, where the screen shows them. Only the middle of the farthest row lies a step lower, level with the row before
// it: a large mine stands there and needs the room.
class Quarry {
 public:
  explicit Quarry(uint32_t seed) : seed_(seed) {}

  Solid solid() const {
    Solid land = ground(
        {-82, -90}, {82, 96}, .8f, [this](V2 p) { return height(p); }, [this](V3 p, V3 n) { return colour(p, n); });
    strew(land);
    for (Pose stop :
         {Pose{{-62, kRows[0] - 4}, 0}, Pose{{23, -29}, 90}, Pose{{-23, 6}, -90}, Pose{{62, kRows[1] - 4}, 180}}) {
      stop.at.z = height({stop.at.x, stop.at.y});
      land.add(lorry(stop.at.x < 0), stop);
    }
    for (const Placed& camp :
         {Placed{"tent", {-56, -31}, -60, 1.9f}, Placed{"tent", {-61, -33}, -70, 1.9f},
          Placed{"tower", {-59, -6}, 0, 1}, Placed{"hut", {-58, 24}, 20, 1}, Placed{"stores", {-16, -40}, 30, 1.6f},
          Placed{"tower", {17, -38}, 0, 1}, Placed{"hut", {59, -38}, 75, 1}, Placed{"stores", {57, -6}, 0, 1.6f},
          Placed{"tent", {57, 25}, 60, 1.9f}, Placed{"tent", {62, 27}, 70, 1.9f}})
      land.add(prop(camp.name, seed_)->posed({{camp.at.x, camp.at.y, height(camp.at)}, camp.yaw, 0, 0, camp.size}), {});
    return land;
  }

 private:
  static constexpr float kStep = 5, kRows[] = {-43, -10, 22}, kColumn = 43, kRamp = 23;  // metres

  // Firs stand on the heights, birches where nobody digs, and stones lie at the foot of each step.
  void strew(Solid& land) const {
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
  }

  float patches(V2 p, float size, int octaves = 3) const {
    return ::patches(p, size, seed_ + uint32_t(10 * size), octaves);
  }

  float height(V2 p) const {
    const float wide = std::fabs(p.x), middle = std::exp(-p.x * p.x / 500);
    const float away = p.y + 50 * ramp(58, 84, wide) + 9 * (patches(p, 18) - .5f) + 2.6f * (patches(p, 3.5f) - .5f);
    const float steep = mix(1.2f, 10, ramp(7, 3, std::fabs(wide - kRamp)));  // lorries climb between the columns
    float z = 0;
    for (float foot : {-25.f, 8 + 38 * middle, 39 + 11 * middle, 52 + 6 * middle, 66.f})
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
    for (float row : kRows) least = std::min(least, std::hypot(std::max(0.f, std::fabs(q.x) - 52), q.y - row + 4));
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
    for (float row : kRows)
      for (float column : {-kColumn, 0.f, kColumn}) {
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
    return mix(c, strata(at), ramp(.88f, .7f, normal.z)) * grain;
  }
  Rgb strata(V3 p) const {  // of the rock, on the steps' faces
    const float layer = p.z * 1.7f + 2.4f * patches({p.x, p.y}, 12), up = layer - std::floor(layer);
    const float tone = lattice(int(std::floor(layer)), 0, 0, seed_),
                cracks = patches({p.x + .3f * p.y, p.z * .2f}, 1.1f);
    return mix(rgb(0x84684c), rgb(0xc4b08c), tone) * ((.62f + .4f * ramp(0, .3f, up)) * (.4f + 1.2f * cracks));
  }

  const uint32_t seed_;
};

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

Canvas quarry(const Recipe& r) {
  DrawOptions o;
  o.samples = 2, o.shadowMap = 1900, o.skyLights = 12, o.keyLights = 5, o.exposure = .44f;
  o.key = {3.1f, 2.6f, 1.9f}, o.sky = {.46f, .54f, .68f}, o.keyFrom = {-.8f, -.12f, .5f};
  const Camera camera = Camera::slanted(kHill, r.w / 160.f, {r.w / 2.f, r.h / 2.f});
  Canvas c(draw(Quarry(r.seed()).solid(), camera, r.w, r.h, o));
  develop(c);
  c.grain(.014f, r.seed());
  return c;
}
}  // namespace

FamilyGroup quarryFamilies() { return {{"diggings", diggings}, {"quarry", quarry}}; }
