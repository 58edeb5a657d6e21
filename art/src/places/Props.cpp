/*
 * Builds things for landscapes by name, and the ground they stand on. The builders put solids
 * together from boxes, tubes, turned profiles and other solids, and a table in findProp gives them
 * names and a scale for drawing. prop() looks a name up and builds the thing afresh, while
 * lifeSize() only reports the scale, which the caller has to apply. placedIn() reads names and
 * places from a recipe without looking at the table, so an unknown name shows up only when prop()
 * returns nothing. ground() stands apart and turns a function of heights into a net.
 */
#include "places/Props.h"

#include <map>
#include <sstream>

#include "drawing/Paints.h"
#include "machines/Aircraft.h"
#include "machines/Tank.h"
#include "places/Scenery.h"
#include "things/Things.h"

using namespace scenery;

namespace {
Paint matt(uint32_t colour) {
  return [k = rgb(colour)](V3 p, V3, float) {
    return Finish{.colour = k * (.7f + .6f * noise(p * 1.3f, 5)), .gloss = .05f};
  };
}

// Plaster goes by seed % 4 and the roof by seed / 4 % 3, so twelve seeds in a row give twelve
// different pairs. Seed 6 takes plaster 2 and roof 1, counted from 0.
Paint anyPlaster(uint32_t seed) { return plaster(std::array{0xe0d4b4u, 0xd8b888u, 0xd0a890u, 0xc8ccc4u}[seed % 4]); }
uint32_t anyRoof(uint32_t seed) { return std::array{0xa04828u, 0x8c3c28u, 0x505868u}[seed / 4 % 3]; }

Solid cottage(uint32_t seed) { return house({7, 4.6f, 2.8f}, anyPlaster(seed), anyRoof(seed)); }
Solid home(uint32_t seed) { return house({7, 4.6f, 2.8f}, anyPlaster(seed), anyRoof(seed), true); }  // at night
Solid cabin(uint32_t) { return house({6.5f, 4.6f, 2.6f}, boards(0x7c4830), 0x585048); }
Solid townHouse(uint32_t seed) { return house({7, 6, 6.f + seed % 3}, anyPlaster(seed), anyRoof(seed)); }
Solid townRuin(uint32_t seed) {
  // The same remainder sets height and wall: brick ruins, whose seed 3 divides, are 7 high, and
  // plastered ones 8 or 9.
  return ruin({7, 6, 7.f + seed % 3}, seed % 3 ? anyPlaster(seed) : bricks(0x98503c), seed);
}

Solid church() {
  Solid s = house({11, 6, 5}, plaster(0xe4dcc4), 0x8c3c28);
  s.add(house({3.6f, 3.6f, 10}, plaster(0xe4dcc4), 0x4c7868), {{-6.5f, 0, 0}});
  s.use(matt(0x4c7868)).lathe({-6.5f, 0, 10}, kUp, {{0, 2.7f}, {2, 1.3f}, {7, .02f}}, 8);
  return s;
}

Solid factory() {
  Solid s = hall({16, 8, 6}, bricks(0x98503c), 0x50565c);
  s.use(bricks(0x8c4834));
  for (float x : {-4, 3}) s.lathe({x, 5, 0}, kUp, {{0, 1.1f}, {15, .65f}, {15.1f, .85f}, {16, .8f}}, 12);
  return s;
}

Solid keep() {
  Solid s(bricks(0xa09884));
  s.box({-10, -1, 0}, {10, 1, 5.5f}, .05f);
  for (float x = -9; x < 9; x += 1.8f) s.box({x, -1.1f, 5.5f}, {x + 1, 1, 6.4f}, .05f);
  for (float x : {-10, 10}) s.lathe({x, 0, 0}, kUp, {{0, 3}, {8, 2.6f}, {8.1f, 3}, {9, 3}}, 14);
  s.use(matt(0x8c3c28));
  for (float x : {-10, 10}) s.lathe({x, 0, 9}, kUp, {{0, 3.4f}, {4, .02f}}, 14);
  s.use(matt(0x201814)).prism({{-1.6f, 0}, {1.6f, 0}, {1.6f, 3}, {0, 4.2f}, {-1.6f, 3}}, 'y', -1.1f, 1.1f, .02f);
  return s;
}

// `foot` and `top` are distances from the axis to a leg, not half widths: a foot of 2.6 makes a
// square with sides of about 3.7. Below, leg + 1 may be 4, which is leg 0 again after a full turn.
Solid steelTower(float height, float foot, float top) {
  Solid s(matt(0x504844));
  const auto corner = [&](int leg, float z) {
    return Pose{{0, 0, z}, 45 + 90.f * leg}({mix(foot, top, z / height), 0, 0});
  };
  for (int leg = 0; leg < 4; ++leg) {
    s.tube({corner(leg, 0), corner(leg, height)}, .14f);
    for (float z = 0, storey = height / 6; z < height - .1f; z += storey) {
      s.tube({corner(leg, z), corner(leg + 1, z + storey)}, .07f);
      s.tube({corner(leg, z + storey), corner(leg + 1, z + storey)}, .07f);
    }
  }
  return s;
}

// The wheel stands in the x-z plane with its axle along y. The rim has 2 * spokes + 1 points, of
// which the last repeats the first to close it, and spokes end at the even ones: 8 spokes put the
// points 22.5 degrees apart.
void wheel(Solid& s, V3 hub, float radius, float thick, int spokes) {
  std::vector<V3> rim;
  for (int i = 0; i <= 2 * spokes; ++i)
    rim.push_back(hub + V3{std::cos(i * kPi / spokes), 0, std::sin(i * kPi / spokes)} * radius);
  s.tube(rim, thick), s.tube({hub - V3{0, 2 * thick, 0}, hub + V3{0, 2 * thick, 0}}, 1.6f * thick);
  for (int i = 0; i < spokes; ++i) s.tube({hub, rim[2 * i]}, .5f * thick, 4);
}

// Two wheels on a tower, whose stays lean against the pull of the ropes, and the house that winds them.
Solid pithead() {
  constexpr float kAxle = 11.2f, kRadius = 1.5f;
  Solid s = steelTower(10, 2.6f, 1.9f);
  for (float y : {-1.3f, 1.3f}) {
    s.tube({{6.2f, 1.6f * y, 0}, {1.2f, y, 10}}, .19f);
    // `t` is the share of the way up a stay. The second end uses the x and z of the other stay at
    // t + .2, so each brace climbs by one step as it crosses.
    for (float t = .15f; t < .8f; t += .2f)
      s.tube({{6.2f - 5 * t, 1.6f * y, 10 * t}, {5.2f - 5 * t, -1.4f * y, 10 * t + 2}}, .07f);
  }
  s.box({-1.8f, -1.8f, 9.9f}, {1.9f, 1.8f, 10.1f}, 0);
  for (float y : {-.75f, .75f}) {
    const V3 hub{0, y, kAxle};
    s.use(matt(0x7c4030));
    wheel(s, hub, kRadius, .11f, 8);
    s.use(matt(0x342e2a));
    // The rope leaves the wheel on its rim, since .75 and 1.3 lie at a distance of 1.5 from the
    // hub; both must change with kRadius.
    s.tube({hub + V3{.75f, 0, 1.3f}, {9, y, 4}}, .045f, 4),
        s.tube({hub - V3{kRadius, 0, 0}, {-kRadius, y, 4}}, .045f, 4);
    for (float x : {-1, 1}) s.tube({{x, y, 10}, hub}, .09f);
  }
  s.add(hall({7, 5, 3.8f}, bricks(0x98503c), 0x50565c), {{11, 0, 0}});
  return s;
}

Solid cart() {  // with hay
  Solid s(boards(0x84643c));
  s.box({-2, -.8f, .95f}, {2, .8f, 1.05f}, 0);
  for (float side : {-1, 1}) {
    for (float x = -1.9f; x < 2; x += .54f) s.tube({{x, .8f * side, 1}, {x, 1.15f * side, 2.1f}}, .04f, 4);
    // The rails follow the lean of the staves, which go out by .35 over a height of 1.1, or about
    // .33 for each metre.
    for (float z : {.35f, .95f})
      s.tube({{-2.1f, (.8f + .33f * z) * side, 1 + z}, {2.1f, (.8f + .33f * z) * side, 1 + z}}, .05f, 4);
    s.tube({{2, .5f * side, 1}, {4.3f, .6f * side, .1f}}, .06f);
    for (float x : {-1.2f, 1.2f}) wheel(s, {x, .98f * side, .72f}, .7f, .055f, 10);
  }
  for (float x : {-.8f, 0.f, .8f}) s.add(haystack(), {{x, 0, .95f}, 80 * x, 0, 0, .74f - .06f * x});
  return s;
}

Solid lanterns() {  // of paper, on a line between two poles
  constexpr float kHalf = 3.6f;
  const auto line = [](float x) { return V3{x, 0, 3.4f + .6f * x * x / (kHalf * kHalf)}; };
  Solid s(matt(0x4c3828));
  for (float x : {-kHalf, kHalf}) s.tube({{x, 0, -.3f}, {x, 0, 4.2f}}, .07f);
  for (float x = -kHalf; x < kHalf - .1f; x += .6f) s.tube({line(x), line(x + .6f)}, .015f, 4);
  const int gold = s.addPaint([](V3, V3, float) { return Finish{.colour = rgb(0xffc850), .gloss = .3f, .glow = 1}; });
  const int paper = s.addPaint([](V3 p, V3 n, float) {
    const Rgb flame = mix(rgb(0xd01808), rgb(0xf05818), std::fabs(n.y) * (.7f + .3f * std::sin(60 * p.x)));
    return Finish{.colour = flame, .gloss = 0, .glow = 1.6f};
  });
  for (float x = -3; x < 3.1f; x += 1) {
    const V3 top = line(x) - V3{0, 0, .12f};
    s.use(paper).lathe(top, {0, 0, -1}, {{0, .1f}, {.08f, .24f}, {.24f, .31f}, {.4f, .24f}, {.48f, .1f}}, 14);
    s.use(gold), s.lathe(top, {0, 0, -1}, {{-.04f, .11f}, {.02f, .11f}}, 10),
        s.tube({top - V3{0, 0, .46f}, top - V3{0, 0, .8f}}, .03f, 5);
  }
  return s;
}

Solid hedge(uint32_t seed) {
  Solid s;
  // With seed 1 the heights run 1.7, 1.9, 2.1 and start again; with seed 3 they are all 1.7.
  for (uint32_t i = 0; i < 16; ++i)
    s.add(bush(1.7f + .2f * (i * seed % 3), 0x4c6c2c, seed + i), {{1.2f * i - 9, 0, -.4f}, 50.f * i});
  return s;
}

Solid kettle() {  // above logs that burn
  Solid s(matt(0x2c2824));
  for (int i = 0; i < 3; ++i) s.tube({around(2.1f * i, 1.1f), {0, 0, 2.3f}}, .04f);
  s.tube({{0, 0, 2.2f}, {0, 0, 1.4f}}, .02f);
  s.add(buildThing("openpot", 1, 1), {{0, 0, .62f}, 0, 0, 0, .55f});
  s.use(matt(0x4c3420));
  for (int i = 0; i < 5; ++i) s.tube({around(1.3f * i, .7f, .08f), {0, 0, .3f}}, .09f);
  return s;
}

// Builds the part of a bridge between `from` and `to`, both measured on the whole bridge, so that
// parts share one arch: 1 high at -10 and 10, and 6 in the middle. The truss has whole panels of
// 2.5, so the length should be a multiple of that.
Solid span(float from, float to) {
  Solid s(matt(0x948c7c));
  s.box({from - 1, -2.6f, .5f}, {to + 1, 2.6f, 1}, .05f);
  // A pier comes only with a part that reaches it: from -10 to -2.5 the deck runs from -11 to -1.5
  // and gets just the left one.
  for (float x : {-10.5f, 10.5f})
    if (x > from - 1 && x < to + 1) s.box({x - 1.2f, -3, -2}, {x + 1.2f, 3, 1.1f}, .1f);
  s.use(matt(0x40505c));
  const auto arch = [](float x, float y) { return V3{x, y, 1 + 5 * (1 - x * x / 100)}; };
  for (float y : {-2.6f, 2.6f})
    for (float x = from; x < to; x += 2.5f) {
      s.tube({arch(x, y), arch(x + 2.5f, y)}, .26f);
      s.tube({arch(x, y), {x, y, 1}}, .12f);
      s.tube({{x, y, 1}, arch(x + 2.5f, y)}, .09f);
    }
  return s;
}

Solid blownBridge() {  // half of it lies in the river
  Solid s = span(-10, -2.5f);
  s.add(span(0, 10), {{.8f, 0, -4.2f}, 0, 23});
  return s;
}

Solid barrier() {
  // x + z grows along the slanted pole, so the stripes cross it; a red and a white one together
  // take about 1.57 of that sum.
  Solid s([](V3 p, V3, float) { return Finish{rgb(std::sin(4 * (p.x + p.z)) > 0 ? 0xc03028 : 0xece8dc)}; });
  s.tube({{-.5f, 0, 1}, {5.5f, 0, 3.4f}}, .14f);
  s.box({-.2f, -.2f, 0}, {.2f, .2f, 1.3f}, .02f);
  s.box({-2.6f, -.7f, 0}, {-1.2f, .7f, 2.5f}, .02f);
  s.use(matt(0x403830)).lathe({-1.9f, 0, 2.5f}, kUp, {{0, 1.3f}, {.8f, .02f}}, 4);
  return s;
}

Solid howitzer() {
  // The barrel and its cylinders are laid out along `aim`, so they tilt together when it changes.
  // Shield, trails and wheels have fixed coordinates and stay.
  const V3 breech{-1.1f, 0, 1.05f}, aim = unit({5, 0, 2.2f}), aside{0, 1, 0}, up = cross(aim, aside) * -1;
  Solid s(wornSteel(0x5c643c, 3));
  s.lathe(breech, aim,
          {{0, 0}, {0, .25f}, {.8f, .25f}, {.9f, .17f}, {4.7f, .1f}, {4.75f, .17f}, {5.2f, .17f}, {5.2f, 0}}, 14, .01f);
  for (float above : {-.27f, .3f})  // cylinders that brake the barrel's recoil and push it back
    s.lathe(breech + aim * .4f + up * above, aim, {{0, 0}, {0, .11f}, {2.3f, .11f}, {2.3f, 0}}, 10, .01f);
  for (float side : {-1, 1}) {
    s.prism({{side * .3f, .5f}, {side * 1.1f, .5f}, {side * 1.1f, 1.5f}, {side * .8f, 2.05f}, {side * .3f, 2.05f}}, 'x',
            .55f, .61f, .01f);
    s.tube({{.3f, side * .35f, .75f}, {-3.7f, side * 1.3f, .1f}}, .1f, 8);
    s.box({-3.9f, side * 1.32f - .22f, -.15f}, {-3.7f, side * 1.32f + .22f, .3f}, .02f);
  }
  s.tube({{0, -1.3f, .72f}, {0, 1.3f, .72f}}, .09f, 8);
  for (float side : {-1.28f, 1.28f}) wheel(s, {0, side, .72f}, .62f, .06f, 10);
  s.use(matt(0x201e1c));
  // The profile returns to its first point and so makes a closed ring. A radius of .74 with the
  // hub at .72 sinks the tyre .02 into the ground.
  for (float side : {-1.28f, 1.28f})  // tyres
    s.lathe({0, side - .1f, .72f}, {0, 1, 0}, {{0, .62f}, {0, .74f}, {.2f, .74f}, {.2f, .62f}, {0, .62f}}, 24, .02f);
  return s;
}

Solid parkedBomber(uint32_t) { return bomber(false).posed({{0, 0, 1.5f}}); }

Solid tank(TankDesign design, uint32_t seed) {
  design.seed = seed, design.fine = false;
  return buildTank(design).solid;
}

// Members that are not named keep TankDesign's defaults; those that are named must stand in the
// order of its declaration, or C++ refuses them.
constexpr TankDesign kOurs{.quality = 3,
                           .hull = HullShape::Cast,
                           .gear = Gear::Bogies,
                           .top = TopShape::Dome,
                           .paint = {0x606c38, 0x606c38, 0x4c5430},
                           .sign = TankDesign::RingedStar};
constexpr TankDesign kTheirs{.quality = 3,
                             .hull = HullShape::Stepped,
                             .gear = Gear::Rollers,
                             .brake = Brake::Baffles,
                             .paint = {0x646c74, 0x646c74, 0x50565c},
                             .sign = 21};
constexpr TankDesign kGiant{.kind = TankKind::Heavy,
                            .quality = 4,
                            .hull = HullShape::Stepped,
                            .gear = Gear::Overlapping,
                            .top = TopShape::Horseshoe,
                            .length = 7.4f,
                            .width = 3.8f,
                            .barrel = 4.4f,
                            .calibre = .105f,
                            .brake = Brake::Baffles,
                            .paint = {0x3c4044, 0x3c4044, 0x303236},
                            .sign = 1};

Solid wreck(uint32_t seed) {
  TankDesign design = kTheirs;
  design.wreck = true;
  return tank(design, seed);
}

struct Prop {
  // A plain function pointer: a lambda in the table fits only if it captures nothing, and a
  // builder that does not vary must still accept the seed.
  Solid (*build)(uint32_t seed);
  float lifeSize = 1;
};
// Returns nullptr for an unknown name. The table is made on the first call and lives until the
// program ends, so the pointers into it stay valid.
const Prop* findProp(const std::string& name) {
  using Seed = uint32_t;
  static const std::map<std::string, Prop> all = {
      {"ours", {[](Seed s) { return tank(kOurs, s); }}},
      {"theirs", {[](Seed s) { return tank(kTheirs, s); }}},
      {"giant", {[](Seed s) { return tank(kGiant, s); }}},
      {"wreck", {wreck}},
      {"gun", {[](Seed) { return howitzer(); }}},
      {"bomber", {parkedBomber}},
      {"cottage", {cottage, 1.4f}},
      {"home", {home, 1.4f}},
      {"cabin", {cabin, 1.4f}},
      {"house", {townHouse, 1.4f}},
      {"ruin", {townRuin, 1.4f}},
      {"rubble", {[](Seed s) { return rubble(2, 0x987c68, s); }}},
      {"church", {[](Seed) { return church(); }, 1.4f}},
      {"factory", {[](Seed) { return factory(); }, 1.4f}},
      {"keep", {[](Seed) { return keep(); }}},
      {"pithead", {[](Seed) { return pithead(); }, 1.4f}},
      {"mast", {[](Seed) { return steelTower(15, 2, .3f); }}},
      {"bridge", {[](Seed) { return span(-10, 10); }}},
      {"blownbridge", {[](Seed) { return blownBridge(); }}},
      {"barrier", {[](Seed) { return barrier(); }}},
      {"bunker", {[](Seed) { return bunker(); }}},
      {"hut", {[](Seed) { return hut(9); }, 1.3f}},
      {"tent", {[](Seed) { return tent(0x9c9468); }, 1.4f}},
      {"tower", {[](Seed) { return waterTower(); }, 1.4f}},
      {"hay", {[](Seed) { return haystack(); }}},
      {"kettle", {[](Seed) { return kettle(); }}},
      {"cart", {[](Seed) { return cart(); }}},
      {"crate", {[](Seed s) { return buildThing("crate", 1, s); }}},
      {"lanterns", {[](Seed) { return lanterns(); }}},
      {"hedge", {hedge}},
      {"fence", {[](Seed s) { return fence(10, s); }}},
      {"pole", {[](Seed) { return telegraphPole(12); }}},
      {"lamp", {[](Seed) { return streetLamp(); }, 1.5f}},
      {"trap", {[](Seed) { return tankTrap(); }}},
      {"bags", {[](Seed) { return sandbags(); }}},
      {"stores", {stores}},
      {"boat", {[](Seed) { return boat(0xa85838); }}},
      {"rails", {[](Seed) { return rails(70); }}},
      {"wagon", {[](Seed) { return wagon(Load::Closed, 0x6c4838); }}},
      {"tanker", {[](Seed) { return wagon(Load::Oil, 0x787c7c); }}},
      {"tree", {[](Seed s) { return leafyTree(7.f + s % 3, 0x587c30, s, 8); }, 1.7f}},
      {"bush", {[](Seed s) { return bush(1.6f, 0x587c30, s); }}},
      {"palm", {[](Seed s) { return palm(6.f + s % 2, s); }}},
      {"fir", {[](Seed s) { return fir(8.f + s % 4, s, 3); }, 1.4f}},
      {"stump", {[](Seed s) { return deadTree(6, s); }, 1.4f}},
      {"reeds", {[](Seed s) { return tuft(1.8f, 0x98a048, s); }}},
      {"rock", {[](Seed s) { return boulder(1.8f, 0x948c80, s); }}},
  };
  const auto found = all.find(name);
  return found == all.end() ? nullptr : &found->second;
}
}  // namespace

// An empty text gives no entries, and a comma at the very end adds none, but nothing between two
// commas is a fault.
std::vector<Placed> placedIn(const Recipe& r, const std::string& list) {
  std::vector<Placed> all;
  std::istringstream entries(r.text(list));
  for (std::string entry; std::getline(entries, entry, ',');) {
    Placed& one = all.emplace_back();
    std::istringstream words(entry);
    if (!(words >> one.name >> one.at.x >> one.at.y)) r.fault("'" + entry + "' lacks its place");
    // Values left out keep their defaults, because a read at the end of the entry fails without
    // touching them. Hence the test is for the end, not for success: 'church 4 12' passes, while
    // 'church 4 12 x' or a seventh word stops the reading too early.
    if (!(words >> one.yaw >> one.size >> one.lift >> std::ws).eof()) r.fault("cannot read all of '" + entry + "'");
  }
  return all;
}

std::optional<Solid> prop(const std::string& name, uint32_t seed) {
  const Prop* known = findProp(name);
  return known ? std::optional(known->build(seed)) : std::nullopt;
}

float lifeSize(const std::string& name) {
  const Prop* known = findProp(name);
  return known ? known->lifeSize : 1;
}

Solid ground(V2 from, V2 to, float cell, const std::function<float(V2)>& height,
             const std::function<Rgb(V3, V3)>& colour) {
  // The net has one more knot on each side than the ground needs: a width of 10 with cells of 1
  // makes 13 columns, from -1 to 11. A part of a cell left over at the far edge is dropped.
  const int columns = int((to.x - from.x) / cell) + 3, rows = int((to.y - from.y) / cell) + 3;
  std::vector<V3> knots;
  for (int j = 0; j < rows; ++j)
    for (int i = 0; i < columns; ++i) {
      const V2 at = from + V2{i - 1.f, j - 1.f} * cell;
      knots.push_back({at.x, at.y, height(at)});
    }
  const auto knot = [&](int i, int j) { return knots[size_t(j) * columns + i]; };
  // The solid outlives this call, so its paint holds a copy of `colour`; whatever that function
  // refers to must live until the picture is drawn.
  Solid s([colour](V3 p, V3 n, float) { return Finish{.colour = colour(p, n), .gloss = 0}; });
  // Cells start at knot 1 and stop early enough that the knots around them, from i - 1 to i + 2,
  // are still in the array.
  for (int j = 1; j < rows - 2; ++j)
    for (int i = 1; i < columns - 2; ++i) s.netCell(i, j, knot);
  return s;
}
