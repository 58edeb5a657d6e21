#include "places/Props.h"

#include <map>

#include "machines/Aircraft.h"
#include "machines/Tank.h"
#include "places/Scenery.h"

using namespace scenery;

namespace {
Paint matt(uint32_t colour) {
  return [k = rgb(colour)](V3 p, V3, float) { return Finish{k * (.7f + .6f * noise(p * 1.3f, 5)), .05f}; };
}

Solid painted(const Paint& paint) {
  Solid s;
  s.use(s.addPaint(paint));
  return s;
}

Paint anyPlaster(uint32_t seed) { return plaster(std::array{0xe0d4b4u, 0xd8b888u, 0xd0a890u, 0xc8ccc4u}[seed % 4]); }
uint32_t anyRoof(uint32_t seed) { return std::array{0xa04828u, 0x8c3c28u, 0x505868u}[seed / 4 % 3]; }

Solid church() {
  Solid s = house({11, 6, 5}, plaster(0xe4dcc4), 0x8c3c28);
  s.add(house({3.6f, 3.6f, 10}, plaster(0xe4dcc4), 0x4c7868), {{-6.5f, 0, 0}});
  s.use(s.addPaint(matt(0x4c7868)));
  s.lathe({-6.5f, 0, 10}, {0, 0, 1}, {{0, 2.7f}, {2, 1.3f}, {7, .02f}}, 8);
  return s;
}

Solid factory() {
  Solid s = house({16, 8, 6}, bricks(0x98503c), 0x484c54);
  s.use(s.addPaint(bricks(0x8c4834)));
  for (float x : {-4.f, 3.f}) s.lathe({x, 5, 0}, {0, 0, 1}, {{0, 1.1f}, {15, .65f}, {15.1f, .85f}, {16, .8f}}, 12);
  return s;
}

Solid keep() {
  Solid s = painted(bricks(0xa09884));
  s.box({-10, -1, 0}, {10, 1, 5.5f}, .05f);
  for (float x = -9; x < 9; x += 1.8f) s.box({x, -1.1f, 5.5f}, {x + 1, 1, 6.4f}, .05f);
  for (float x : {-10.f, 10.f}) s.lathe({x, 0, 0}, {0, 0, 1}, {{0, 3}, {8, 2.6f}, {8.1f, 3}, {9, 3}}, 14);
  s.use(s.addPaint(matt(0x8c3c28)));
  for (float x : {-10.f, 10.f}) s.lathe({x, 0, 9}, {0, 0, 1}, {{0, 3.4f}, {4, .02f}}, 14);
  s.use(s.addPaint(matt(0x201814)));
  s.prism({{-1.6f, 0}, {1.6f, 0}, {1.6f, 3}, {0, 4.2f}, {-1.6f, 3}}, 'y', -1.1f, 1.1f, .02f);
  return s;
}

Solid lattice(float height, float foot, float top) {
  Solid s = painted(matt(0x504844));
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

Solid pithead() {
  Solid s = lattice(10, 3, 1.6f);
  s.use(s.addPaint(matt(0x883828)));
  s.lathe({0, -.2f, 11}, {0, 1, 0}, {{0, 1.5f}, {0, 1.9f}, {.4f, 1.9f}, {.4f, 1.5f}, {0, 1.5f}}, 18);
  s.tube({{1.5f, 0, 12}, {9, 0, 3}}, .08f);
  s.add(house({7, 5, 3.5f}, bricks(0x98503c), 0x484c54), {{9, 0, 0}});
  return s;
}

Solid bridge() {
  Solid s = painted(matt(0x948c7c));
  s.box({-11, -2.6f, .5f}, {11, 2.6f, 1}, .05f);
  for (float x : {-10.5f, 10.5f}) s.box({x - 1.2f, -3, -2}, {x + 1.2f, 3, 1.1f}, .1f);
  s.use(s.addPaint(matt(0x40505c)));
  const auto arch = [](float x, float y) { return V3{x, y, 1 + 5 * (1 - x * x / 100)}; };
  for (float y : {-2.6f, 2.6f})
    for (float x = -10; x < 10; x += 2.5f) {
      s.tube({arch(x, y), arch(x + 2.5f, y)}, .26f);
      s.tube({arch(x, y), {x, y, 1}}, .12f);
      s.tube({{x, y, 1}, arch(x + 2.5f, y)}, .09f);
    }
  return s;
}

Solid barrier() {
  Solid s = painted([](V3 p, V3, float) { return Finish{rgb(std::sin(4 * (p.x + p.z)) > 0 ? 0xc03028 : 0xece8dc)}; });
  s.tube({{-.5f, 0, 1}, {5.5f, 0, 3.4f}}, .14f);
  s.box({-.2f, -.2f, 0}, {.2f, .2f, 1.3f}, .02f);
  s.box({-2.6f, -.7f, 0}, {-1.2f, .7f, 2.5f}, .02f);
  s.use(s.addPaint(matt(0x403830)));
  s.lathe({-1.9f, 0, 2.5f}, {0, 0, 1}, {{0, 1.3f}, {.8f, .02f}}, 4);
  return s;
}

Solid howitzer() {
  Solid s = painted(matt(0x58603c));
  s.tube({{-1, 0, 1}, {1.4f, 0, 2.3f}}, .3f, 10);
  s.tube({{1.4f, 0, 2.3f}, {4.2f, 0, 3.8f}}, .16f, 10);
  s.box({.5f, -1, .6f}, {.62f, 1, 2.1f}, .02f);
  for (float y : {-1.f, 1.f}) s.tube({{0, y * .4f, .9f}, {-3.6f, y * 1.3f, .1f}}, .15f);
  s.use(s.addPaint(matt(0x302c28)));
  for (float y : {-1.35f, 1.05f}) s.lathe({0, y, .8f}, {0, 1, 0}, {{0, 0}, {0, .8f}, {.3f, .8f}, {.3f, 0}}, 16);
  return s;
}

Solid tank(TankDesign design, uint32_t seed) {
  design.seed = seed, design.fine = false;
  return buildTank(design).solid;
}

constexpr TankDesign kOurs{.quality = 3,
                           .hull = HullShape::Cast,
                           .gear = Gear::Bogies,
                           .top = TopShape::Dome,
                           .paint = {0x606c38, 0x606c38, 0x4c5430},
                           .sign = 1001};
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
}  // namespace

std::optional<Solid> prop(const std::string& name, uint32_t seed) {
  using Seed = uint32_t;
  static const std::map<std::string, Solid (*)(Seed)> props = {
      {"ours", [](Seed s) { return tank(kOurs, s); }},
      {"theirs", [](Seed s) { return tank(kTheirs, s); }},
      {"giant", [](Seed s) { return tank(kGiant, s); }},
      {"wreck", wreck},
      {"gun", [](Seed) { return howitzer(); }},
      {"bomber",
       [](Seed) {
         return bomber(false).turned(0, {0, 0, 1.5f});
       }},
      {"cottage",
       [](Seed s) {
         return house({7, 4.6f, 2.8f}, anyPlaster(s), anyRoof(s));
       }},
      {"cabin",
       [](Seed) {
         return house({6.5f, 4.6f, 2.6f}, boards(0x7c4830), 0x585048);
       }},
      {"house",
       [](Seed s) {
         return house({7, 6, 6.f + s % 3}, anyPlaster(s), anyRoof(s));
       }},
      {"ruin",
       [](Seed s) {
         return ruin({7, 6, 7.f + s % 3}, s % 3 ? anyPlaster(s) : bricks(0x98503c), s);
       }},
      {"rubble", [](Seed s) { return rubble(2, 0x987c68, s); }},
      {"church", [](Seed) { return church(); }},
      {"factory", [](Seed) { return factory(); }},
      {"keep", [](Seed) { return keep(); }},
      {"pithead", [](Seed) { return pithead(); }},
      {"mast", [](Seed) { return lattice(15, 2, .3f); }},
      {"bridge", [](Seed) { return bridge(); }},
      {"barrier", [](Seed) { return barrier(); }},
      {"bunker", [](Seed) { return bunker(); }},
      {"hut", [](Seed) { return hut(9); }},
      {"tent", [](Seed) { return tent(0x9c9468); }},
      {"tower", [](Seed) { return waterTower(); }},
      {"hay", [](Seed) { return haystack(); }},
      {"fence", [](Seed s) { return fence(10, s); }},
      {"pole", [](Seed) { return telegraphPole(12); }},
      {"lamp", [](Seed) { return streetLamp(); }},
      {"trap", [](Seed) { return tankTrap(); }},
      {"bags", [](Seed) { return sandbags(); }},
      {"stores", stores},
      {"boat", [](Seed) { return boat(0xa85838); }},
      {"rails", [](Seed) { return rails(70); }},
      {"wagon", [](Seed) { return wagon(Load::Closed, 0x884430); }},
      {"tanker", [](Seed) { return wagon(Load::Oil, 0x787c7c); }},
      {"tree", [](Seed s) { return leafyTree(7.f + s % 3, 0x587c30, s); }},
      {"palm", [](Seed s) { return palm(6.f + s % 2, s); }},
      {"fir", [](Seed s) { return fir(8.f + s % 4, s); }},
      {"stump", [](Seed s) { return deadTree(6, s); }},
      {"reeds", [](Seed s) { return tuft(1.8f, 0x98a048, s); }},
      {"rock", [](Seed s) { return boulder(1.8f, 0x948c80, s); }},
  };
  const auto found = props.find(name);
  return found == props.end() ? std::nullopt : std::optional(found->second(seed));
}

Solid farTree(float height, bool isFir, uint32_t leaves, uint32_t seed) {
  Rng rng(seed);
  Solid s = painted([k = rgb(leaves) * rng(.7f, 1.3f)](V3 p, V3, float) {
    return Finish{k * (.55f + .9f * noise(p * 1.1f, 3)), 0};
  });
  for (int i = 0; i < 3; ++i)
    if (const float r = height * (.3f - .07f * i); isFir)
      s.lathe({0, 0, height * .25f * i}, {0, 0, 1}, {{0, r}, {height * .5f, .01f}}, 6);
    else
      s.lathe({rng(-r, r), rng(-r, r), height * (.1f + .17f * i)}, {0, 0, 1},
              {{0, r * .6f}, {r * .7f, r * 1.35f}, {r * 1.6f, r * 1.1f}, {r * 2.2f, .01f}}, 6);
  return s;
}

Solid ground(V2 from, V2 to, float cell, const std::function<float(V2)>& height,
             const std::function<Rgb(V3, V3)>& colour) {
  const int columns = int((to.x - from.x) / cell) + 3, rows = int((to.y - from.y) / cell) + 3;
  std::vector<V3> knots;
  for (int j = 0; j < rows; ++j)
    for (int i = 0; i < columns; ++i) {
      const V2 at = from + V2{i - 1.f, j - 1.f} * cell;
      knots.push_back({at.x, at.y, height(at)});
    }
  const auto knot = [&](int i, int j) { return knots[size_t(j) * columns + i]; };
  const auto normal = [&](int i, int j) {
    return unit(cross(knot(i + 1, j) - knot(i - 1, j), knot(i, j + 1) - knot(i, j - 1)));
  };
  Solid s = painted([colour](V3 p, V3 n, float) { return Finish{colour(p, n), 0}; });
  for (int j = 1; j < rows - 2; ++j)
    for (int i = 1; i < columns - 2; ++i)
      for (int k : {0, 1})
        s.triSmooth(knot(i, j), knot(i + 1, j + k), knot(i + 1 - k, j + 1), normal(i, j), normal(i + 1, j + k),
                    normal(i + 1 - k, j + 1));
  return s;
}
