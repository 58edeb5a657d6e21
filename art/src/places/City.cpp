/*
 * Builds a small town seen from a slanted camera as one Solid and draws pictures of it. A Layout
 * turns pixel places into metres on the ground and answers how near a point is to roads, yards and
 * woods; the soil's colour and whatever is strewn about ask it. The City constructor runs once in
 * a fixed order: ground, buildings, homes, trees, road things, and last the lighting. One Rng goes
 * through all of these steps, so a draw added or dropped in one changes what comes after it.
 * `picture` and `lit` then only read the finished solid and its lighting.
 */
#include "places/City.h"

#include <cassert>

#include "drawing/Develop.h"
#include "places/Scenery.h"

namespace {
constexpr float kScale = 10, kTilt = 38;  // pixels a metre; degrees above the horizon
constexpr float kYaw = 24;                // degrees by which all buildings are turned

struct Site {
  City::Building build;
  V2 at;            // in pixels from the picture's lower left corner, y up
  V2 yard{15, 12};  // half of each side
  float size = 1;
  V3 middle{};  // where `at` is on the ground; Layout finds it
};
constexpr Site kHome[] = {
    {&CityBuilder::commandCentre, {437, 700}, {15, 13}},     {&CityBuilder::trainingGround, {1112, 470}, {22, 16}},
    {&CityBuilder::supplyDepot, {745, 655}, {20, 11}, .95f}, {&CityBuilder::laboratory, {270, 505}, {17, 12}},
    {&CityBuilder::factory, {612, 285}, {23, 20}},           {&CityBuilder::mine, {1105, 715}, {18, 13}},
};

// Where buildings, roads and woods are. Metres from the picture's middle, unless told in pixels.
struct Layout {
  struct Road {
    V3 from, to;
  };
  // Must stay declared before `half`, whose initialiser reads it.
  const V2 picture;
  const uint32_t seed;
  // Half of the land in metres, reaching past the picture by 14 m at the sides and 24 m above and
  // below. A picture 1000 pixels wide gives 50 + 14 = 64.
  const V2 half{picture.x / kScale * .5f + 14, picture.y / (kScale * std::sin(radians(kTilt))) * .5f + 24};
  std::vector<Site> sites;
  std::vector<Road> roads;

  Layout(V2 picture, uint32_t seed, City::Plan plan) : picture(picture), seed(seed) {
    if (plan == City::ClanBase) {
      for (const City::Plot& plot : City::kClanBuildings) settle({plot.build, plot.at});
      road({-80, 280}, {picture.x + 80, 320});
      // Joins each site of the first half of the list to its partner in the second: of six, 0 to
      // 3, 1 to 4, 2 to 5. With an odd count the last gets no such road.
      for (size_t i = 0; i < sites.size() / 2; ++i)
        roads.push_back({sites[i].middle, sites[i + sites.size() / 2].middle});
    } else {
      // `settle` must come first, as the road ends at the site it has just appended.
      for (const Site& site : kHome) settle(site), roads.push_back({plaza(), sites.back().middle});
      road({-80, 330}, {270, 440}), road({612, 200}, {760, -80}), road({1112, 400}, {1500, 250});
      road({270, 440}, {612, 200}), road({437, 690}, {300, 990});
      road({1500, 652}, {1130, 640}), road({1130, 640}, {930, 592});
    }
  }
  V3 at(V2 pixel) const { return City::ground(pixel - picture * .5f); }
  V3 plaza() const { return at({770, 480}); }
  V3 somewhere(Rng& rng, float margin = 0) const {
    return {rng(-half.x + margin, half.x - margin), rng(-half.y + margin, half.y - margin), 0};
  }

  // Drops p on each road's line and clamps the foot of it to the stretch between the ends. The
  // ends of a road must differ, since its squared length is the divisor. Height is ignored, and
  // without roads the answer is 1e9.
  float toRoad(V3 p) const {  // how far it is to the middle of the next road
    float nearest = 1e9f;
    for (const Road& road : roads) {
      const V3 way = road.to - road.from, there{p.x - road.from.x, p.y - road.from.y, 0};
      nearest = std::min(nearest, length(there - way * clamp01(dot(there, way) / dot(way, way))));
    }
    return nearest;
  }
  // Turns p into the building's own axes and takes the distance to the nearest edge, negative
  // outside; the largest over all yards wins. Yards lie 2 m towards the near side of their
  // building, so at the middle of a 15 by 12 yard the answer is min(15, 12 - 2) = 10. `wider`
  // moves every edge outwards, or inwards if negative.
  float inYard(V3 p, float wider = 0) const {  // above nought in the paved yard of a building
    float in = -1e9f;
    for (const Site& site : sites) {
      const V3 there = Pose{{}, -kYaw}(V3{p.x, p.y, 0} - site.middle);
      const V2 yard = site.yard;
      in = std::max(in, std::min(yard.x + wider - std::fabs(there.x), yard.y + wider - std::fabs(there.y + 2)));
    }
    return in;
  }
  // Towards the rim of the land up to .2 is added, so the noise needs only .35 there instead of
  // .55, and woods grow thicker at the edges.
  float inWood(V3 p) const {  // above nought in a wood
    const float rim = std::max(std::fabs(p.x) / half.x, std::fabs(p.y) / half.y);
    return cloud(p * .04f, seed + 20, 3) + .2f * ramp(.5f, .95f, rim) - .55f;
  }

 private:
  void settle(Site site) { site.middle = at(site.at), sites.push_back(site); }
  void road(V2 from, V2 to) { roads.push_back({at(from), at(to)}); }
};

// Grass, trodden bare beside roads and yards; paved yards and metalled roads. On blades of grass, `blade` is above
// nought.
Finish soil(const Layout& city, V3 p, float blade) {
  const uint32_t seed = city.seed;
  const float dry = cloud(p * .09f, seed, 5), lumps = cloud(p * .6f, seed + 1, 4),
              ragged = (cloud(p * .3f, seed + 3, 3) - .5f) * 1.6f;
  const float yard = city.inYard(p) + ragged, road = city.toRoad(p);
  Rgb c = mix(rgb(0x4c6030), rgb(0x78784a), ramp(.42f, .66f, dry + .3f * (lumps - .5f))) * (.6f + .5f * lumps);
  c = mix(c, rgb(0x4c4228) * (.6f + .6f * lumps), .8f * ramp(-.03f, .05f, city.inWood(p)));
  // Leaving raggedness aside, bare earth begins 6.6 m from a road's middle and is full at 3.1 m,
  // just outside the metalling.
  c = mix(c, rgb(0x8c7c58) * (.6f + .6f * lumps), ramp(-4, -.5f, std::max(yard, 2.6f - road + ragged)));
  // Blades leave here, before paving and metalling are mixed in, and are paler the higher their
  // `blade` is.
  if (blade > 0) return {.colour = c * (.5f + blade), .gloss = .03f};

  const float oil = ramp(.56f, .74f, cloud(p * .22f, seed + 4, 4));
  // A slab is 1 / .28, about 3.6 m, wide. Adding 100 keeps the numbers positive, so that int()
  // rounds down as floor does; this holds to some 350 m from the middle.
  const V3 slabs = Pose{{}, -kYaw}(V3{p.x, p.y, 0}) * .28f + V3{100, 100, 0};  // the slabs lie along the buildings
  const float slab = lattice(int(slabs.x), int(slabs.y), 0, 14);
  const float joint =
      std::max(std::fabs(slabs.x - std::floor(slabs.x) - .5f), std::fabs(slabs.y - std::floor(slabs.y) - .5f));
  const Rgb paved =
      rgb(0x8c8670) * (.66f + .5f * lumps + .1f * slab) * (1 - .2f * ramp(.45f, .49f, joint)) * (1 - .4f * oil);
  // `road` has no sign, so the wheel tracks, .65 m and 2.15 m from the middle, appear on both
  // sides.
  const float wheels = ramp(.6f, .2f, std::fabs(std::fabs(road - 1.4f) - .75f)), grit = noise(p * 5, seed + 6);
  const Rgb metalled = rgb(0x605c52) * (.74f + .2f * lumps + .3f * grit - .16f * wheels) * (1 - .3f * oil);
  // Metalling is mixed in last, so a road stays visible where it crosses a yard.
  c = mix(mix(c, paved, ramp(-.3f, .2f, yard)), metalled, ramp(3, 2.7f, road + .3f * ragged));
  return {.colour = c, .gloss = .05f, .rough = .1f};
}

void layGround(Solid& land, const Layout& city, Rng& rng) {
  const auto [x, y] = city.half;
  // The layout is captured by copy because it is a local of the City constructor, while the solid
  // is drawn long after that.
  land.use([city](V3 p, V3, float blade) { return soil(city, p, blade); });
  land.quad({-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0});
  for (int i = 0; i < 260000; ++i) {  // grass
    const V3 p = city.somewhere(rng), lean{rng(-.2f, .2f), rng(-.2f, .2f), 0};
    if (city.toRoad(p) < 3.2f || city.inYard(p, .4f) > 0) continue;
    const float high = rng(.2f, .8f) * (.4f + cloud(p * .15f, city.seed + 5, 3));
    const V3 low = unit(lean + V3{0, 0, .4f}), half{.08f, 0, 0};
    // The last number is the `blade` that `soil` gets. It must stay above nought, or grass would
    // be coloured as paving and road where those lie.
    land.triSmooth(p - half, p + half, p + lean + kUp * high, low, low, kUp, rng(.05f, .8f));
  }
}

// Homes and barracks between the sites; returns where they stand.
std::vector<V3> buildHomes(Solid& land, const Layout& city, Rng& rng) {
  std::vector<V3> homes;
  // Tries at most 700 places for 34 homes, so a crowded layout may end up with fewer. Wall and
  // roof colours follow the number of the try, not of the home.
  for (int i = 0; i < 700 && homes.size() < 34; ++i) {
    const V3 at = city.somewhere(rng, 8);
    const float road = city.toRoad(at);
    const auto isClose = [&](V3 home) { return length(home - at) <= 12.5f; };
    if (road <= 7 || road >= 15 || city.inYard(at, 8) >= 0 || std::ranges::any_of(homes, isClose)) continue;
    homes.push_back(at);
    CityBuilder home;
    const V2 corner{rng(3, 5.5f), rng(2.4f, 3.2f)};
    const float eaves = rng(3, 5.2f);
    home.block({-corner.x, -corner.y, 0}, {corner.x, corner.y, eaves}, i % 3 ? home.cream : home.brick);
    home.gable(corner * -1, corner, eaves, 2, i % 2 ? home.roofRed : home.roofGrey, 'x');
    land.add(home, {at, kYaw + (rng.chance(.5f) ? 90 : 0)});
  }
  return homes;
}

void plantTrees(Solid& land, const Layout& city, const std::vector<V3>& homes, Rng& rng) {
  constexpr int kKinds = 7;
  std::vector<Solid> leafy, firs;
  // Each kind is built once at size 1 and set down many times, scaled by `tall`.
  for (uint32_t i = 0; i < kKinds; ++i) {
    leafy.push_back(scenery::leafyTree(1, i % 2 ? 0x506c30 : 0x607438, city.seed + i, .4f));
    firs.push_back(scenery::fir(1, city.seed + i, .6f));
  }
  for (int i = 0; i < 2000; ++i) {  // trees hide neither buildings nor roads
    const V3 at = city.somewhere(rng);
    const float tall = rng(6, 10.5f) * (city.inWood(at) > .02f ? 1 : .7f);
    bool isFree = (city.inWood(at) > 0 || rng.chance(.05f)) && city.toRoad(at) > 5.4f && city.inYard(at, 3.5f) < 0;
    // Up the picture is +y, so a tree covers the ground behind it. One 10 m tall is tested against
    // yards 10 m behind its foot and against roads 8 m behind; the loop below tests homes 7 m
    // behind.
    isFree = isFree && city.inYard(at + V3{0, tall, 0}, -3) < 0 && city.toRoad(at + V3{0, .8f * tall, 0}) > 4;
    for (V3 home : homes) isFree = isFree && length(home - at) > 7.5f && length(home - at - V3{0, .7f * tall, 0}) > 5;
    const bool isFir = cloud(at * .05f, city.seed + 21, 2) > .52f;
    if (isFree) land.add((isFir ? firs : leafy)[rng.pick(kKinds)], {at, rng(0, 360), 0, 0, tall});
  }
}

// Lamps and lorries along the roads.
void furnishRoads(CityBuilder& things, const Layout& city, Rng& rng) {
  for (const auto& [from, to] : city.roads) {
    const V3 way = unit(to - from);
    // The flip keeps y from being negative: for a way of (-1, 0) the plain perpendicular is (0,
    // -1), and it becomes (0, 1).
    const V3 aside = V3{-way.y, way.x, 0} * (way.x < 0 ? -1 : 1);  // to the far side, where no lamp hides what drives
    const float reach = length(to - from);
    // A road 30 m long gets lamps at 9 and 17.5 m; the next, at 26, would be too near its end.
    for (float along = 9; along < reach - 6; along += 8.5f) {
      const V3 foot = from + way * along + aside * 3.5f;
      if (city.inYard(foot) > 0) continue;
      things.use(things.dark).tube({foot, foot + V3{0, 0, 4.4f}, foot + V3{0, 0, 4.6f} - aside * 1.1f}, .07f, 5);
      things.use(things.lit).lathe(foot + V3{0, 0, 4.45f} - aside * 1.1f, kUp, {{0, .2f}, {.16f, .1f}, {.16f, 0}}, 8);
    }
    // Lorries stand on the near half of the road, across from the lamps.
    const V3 stop = from + way * (reach * rng(.3f, .6f)) - aside * 1.3f;
    bool isFree = reach > 30 && city.inYard(stop, 3) < 0;
    for (V2 busy : City::kDelivery) isFree = isFree && length(city.at(busy) - stop) > 12;
    if (isFree) things.add(lorry(rng.chance(.7f)), {stop, heading(way)});
  }
}
}  // namespace

Camera City::camera(V2 middle) { return Camera::slanted(kTilt, kScale, middle); }

// The slant shortens depth by sin(38°), so 100 pixels sideways are 10 m, but 100 pixels upwards
// about 16.2 m.
V3 City::ground(V2 fromMiddle) { return {fromMiddle.x / kScale, fromMiddle.y / kScale / std::sin(radians(kTilt)), 0}; }

// Only for buildings of kHome, and for a picture of kWidth by kHeight, from whose middle the place
// is measured.
Pose City::place(Building building) {
  const Site* site = std::ranges::find(kHome, building, &Site::build);
  assert(site != std::end(kHome));
  return {ground(site->at - V2{kWidth, kHeight} * .5f), kYaw};
}

DrawOptions City::daylight() {
  DrawOptions o;
  o.samples = 2, o.exposure = .5f, o.shadowMap = 1900, o.skyLights = 20, o.keyLights = 8;
  o.key = {3.3f, 2.75f, 1.95f}, o.sky = {.46f, .54f, .68f}, o.keyFrom = {-.74f, -.1f, .66f};
  o.extra = {{{.5f, -.75f, .45f}, {.3f, .3f, .32f}, false}};
  return o;
}

City::City(int w, int h, uint32_t seed, Plan plan) : w_(w), h_(h), seed_(seed), camera_(camera({w * .5f, h * .5f})) {
  const Layout city({float(w), float(h)}, seed, plan);
  Rng rng(seed);
  layGround(solid_, city, rng);
  for (const Site& site : city.sites) {
    CityBuilder building;
    (building.*site.build)();
    // Pushed before the size is read, so parts count from 1 in the order of `buildings_`; `lit`
    // finds its building by that number.
    buildings_.push_back(site.build);
    for (Tri& t : building.tris) t.part = int(buildings_.size());
    solid_.add(building, {site.middle, kYaw, 0, 0, site.size});
  }
  // The homes are built before the trees, as an argument is evaluated before the call, and trees
  // keep clear of them.
  plantTrees(solid_, city, buildHomes(solid_, city, rng), rng);
  CityBuilder things;
  furnishRoads(things, city, rng);
  // The row runs along the turned buildings, some 3.4 m from lorry to lorry, and 114 is kYaw + 90,
  // so they park across it.
  for (int i = 0; plan == Home && i < 5; ++i)
    things.add(lorry(i != 2), {city.plaza() + V3{-13.f + i * 3.1f, -11.5f + i * 1.35f, 0}, 114});
  solid_.add(things, {});
  // Must follow the last `add`, since the lighting is worked out from the solid as it is now.
  lighting_.emplace(solid_, camera_, options_);
}

Canvas City::picture() const {
  Canvas c(draw(solid_, camera_, w_, h_, options_, *lighting_));
  develop(c);
  c.grain(.02f, seed_);
  return c;
}

Canvas City::lit(Building building, V2 corner, int w, int h) const {
  DrawOptions alone = options_;
  // A building that the city lacks gets one more than the last number, which no building bears.
  alone.onlyPart = int(std::ranges::find(buildings_, building) - buildings_.begin()) + 1;
  alone.exposure *= 1.45f;
  const Canvas all(draw(solid_, camera_, w_, h_, alone, *lighting_));
  Canvas bright(w, h);
  // `corner` counts upwards from the picture's lower left, but rows count downwards. With h_ =
  // 900, h = 300 and corner.y = 200 the shift is -400, so rows 400 to 699 land in the window.
  bright.paste(all, -corner.x, corner.y + h - h_);
  Canvas c = bright.copy();
  // Alpha is left alone, so this makes a flat yellow silhouette, which the blur then spreads past
  // the outline.
  c.eachPixel([](int, int, Canvas::Px& p) { p.r = 1, p.g = .84f, p.b = .45f; });
  c.blur(5);
  // Strengthens the blurred rim: an alpha of .3 becomes .66, and from about .45 it is full. The
  // building is pasted over it, so the glow shows around its outline.
  c.eachPixel([](int, int, Canvas::Px& p) { p.a = std::min(1.f, p.a * 2.2f); });
  c.paste(bright, 0, 0);
  return c;
}
