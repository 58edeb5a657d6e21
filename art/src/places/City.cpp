#include "places/City.h"

#include "drawing/Paints.h"
#include "machines/Tank.h"
#include "places/Landscape.h"
#include "places/Places.h"
#include "places/Scenery.h"
#include "things/Things.h"

namespace {
struct Town {
  Solid s;
  int brick, stone, roofRed, roofGrey, window, lit, gate, wood, steel, dark, cream, white, concrete, earth;
  Town() {
    auto masonry = [&](uint32_t hex, float course) {
      Rgb c = rgb(hex);
      return s.addPaint([=](V3 p, V3 n, float e) {
        float l = std::fabs(std::fmod(p.z + 50, course) / course - .5f), m = cloud(p * .35f, 31, 4);
        float row = std::floor(p.z / course),
              joint = lattice(int((p.x + p.y) / (course * 2) + (int(row) % 2) * .5f + 300), int(row), 0, 12);
        float rain = noise({(p.x + p.y) * 1.1f, p.z * .16f, 0}, 13);
        Rgb k = c * (.62f + .50f * m + .16f * joint) * (1 - .18f * ramp(.42f, .5f, l)) * (1 + .30f * e) *
                (1 - .25f * ramp(.55f, .85f, rain) * (1 - n.z));
        k = mix(k, rgb(0x54503f), .45f * ramp(2.2f, 0, p.z) * (1 - n.z));
        return Finish{k, .08f, 0, 0, .02f};
      });
    };
    auto roof = [&](uint32_t hex) {
      Rgb c = rgb(hex);
      return s.addPaint([=](V3 p, V3, float e) {
        float t = std::fabs(std::fmod((p.x + p.y) * .7f + 90, .9f) / .9f - .5f), m = cloud(p * .3f, 32, 4);
        return Finish{c * (.62f + .6f * m) * (1 - .22f * ramp(.38f, .5f, t)) * (1 + .4f * e), .14f, 0, 0, 0};
      });
    };
    brick = masonry(0x8a5f46, .5f), stone = masonry(0xa39b84, 1.1f), cream = masonry(0xb3a37c, 2.0f),
    concrete = masonry(0x85857a, 2.4f);
    roofRed = roof(0x7d4a36), roofGrey = roof(0x555d5e);
    auto glass = [&](uint32_t hex, float glow) {
      Rgb c = rgb(hex);
      return s.addPaint([=](V3 p, V3, float) {  // panes in a steel grid, each a little different
        float a = (p.x + p.y) * 1.25f + 200, b = p.z * 1.45f + 50, fa = a - std::floor(a), fb = b - std::floor(b);
        float pane = lattice(int(a), int(b), 0, 8);
        if (std::min({fa, 1 - fa, fb, 1 - fb}) < .09f) return Finish{rgb(0x30342f), .2f};
        return Finish{c * (.55f + .8f * pane), .75f * (1 - glow), .15f, glow * (.55f + .8f * pane), 0};
      });
    };
    window = glass(0x44545c, 0), lit = glass(0xe0a850, .75f);
    gate = s.addPaint([](V3 p, V3, float) {  // an open gate: dark under the roof, warm on the floor
      float t = ramp(6.2f, 0, p.z), post = std::fabs(std::fmod(p.x + 60, 2.2f) - 1.1f) < .1f ? .5f : 1.f;
      return Finish{mix(rgb(0x2a221a), rgb(0xd89a4c), t * t) * post, .1f, 0, .25f + .9f * t * t, 0};
    });
    wood = s.addPaint(plain(0x7a6040, .08f)), steel = s.addPaint(wornSteel(0x666c6c, 9)),
    dark = s.addPaint(plain(0x22262a, .3f, .2f));
    white = s.addPaint(plain(0xc9c4b0, .15f));
    earth = s.addPaint([](V3 p, V3, float) {
      return Finish{rgb(0x77684c) * (.6f + .7f * cloud(p * .5f, 40, 4)), .04f, 0, 0, .35f};
    });
  }
  // A block with rows of windows on all four sides.
  void block(float x0, float y0, float x1, float y1, float z0, float z1, int paint, float floor = 3.1f,
             float gap = 2.3f, float half = .6f, float tall = 1.6f) {
    s.use(paint);
    s.box({x0, y0, z0}, {x1, y1, z1}, .10f);
    int rows = int((z1 - z0 - .6f) / floor);
    for (int r = 0; r < rows; ++r) {
      float z = z0 + .95f + r * floor;
      auto face = [&](float a, float b, auto place) {
        int n = std::max(1, int((b - a - .8f) / gap));
        for (int i = 0; i < n; ++i) {
          float m = a + (b - a) * (i + .5f) / n;
          s.use((i * 7 + r * 5 + int(x0 + 50)) % 9 == 0 ? lit : window);
          place(m - half, m + half, z, z + tall, .05f);
          s.use(white);
          place(m - half - .13f, m + half + .13f, z - .16f, z, .14f),
              place(m - half - .1f, m + half + .1f, z + tall, z + tall + .14f, .09f);
        }
      };
      face(x0, x1, [&](float a, float b, float c, float d, float t) {
        s.box({a, y0 - t, c}, {b, y0 + .02f, d}, 0), s.box({a, y1 - .02f, c}, {b, y1 + t, d}, 0);
      });
      face(y0, y1, [&](float a, float b, float c, float d, float t) {
        s.box({x0 - t, a, c}, {x0 + .02f, b, d}, 0), s.box({x1 - .02f, a, c}, {x1 + t, b, d}, 0);
      });
    }
  }
  void gable(float x0, float y0, float x1, float y1, float z, float rise, int paint, bool alongX) {
    s.use(paint);
    const float o = .5f;
    if (alongX)
      s.prism({{y0 - o, z}, {y1 + o, z}, {(y0 + y1) / 2, z + rise}}, 'x', x0 - o, x1 + o, .06f);
    else
      s.prism({{x0 - o, z}, {x1 + o, z}, {(x0 + x1) / 2, z + rise}}, 'y', y0 - o, y1 + o, .06f);
  }
  void chimney(float x, float y, float z, float h, float r) {
    s.use(brick);
    s.lathe({x, y, z}, {0, 0, 1}, {{0, r * 1.25f}, {h * .1f, r * 1.1f}, {h, r * .72f}, {h, r * .5f}, {h - 1, r * .45f}},
            22);
    s.use(white);
    for (float t : {.80f, .9f})
      s.lathe({x, y, z + h * t}, {0, 0, 1}, {{0, r * .7f}, {0, r * .84f}, {.45f, r * .83f}, {.45f, r * .7f}}, 22);
  }
  void pole(float x, float y, float z, float h) {
    s.use(white);
    s.lathe({x, y, z}, {0, 0, 1}, {{0, .09f}, {h, .06f}, {h, 0}}, 8);
  }
  void flag(float x, float y, float z, float h, uint32_t hex) {
    pole(x, y, z, h);
    Rgb c = rgb(hex);
    s.use(s.addPaint([c](V3 p, V3, float) { return Finish{c * (.8f + .5f * std::sin(p.x * 2.1f)), .1f}; }));
    for (int i = 0; i < 8; ++i) {
      auto q = [&](int k, float zz) { return V3{x + k * .42f, y + .25f * std::sin(k * 1.1f), zz - k * .05f}; };
      s.quad(q(i, z + h - 2.1f), q(i + 1, z + h - 2.1f), q(i + 1, z + h - .2f), q(i, z + h - .2f));
    }
  }
};

Town commandCentre() {
  Town t;
  t.block(-10, -5, 10, 5, 0, 7.2f, t.stone);
  t.block(-4, -7, 4, 5.5f, 0, 9.6f, t.stone);
  t.s.use(t.white);
  for (float x : {-3.2f, -1.1f, 1.1f, 3.2f})
    t.s.lathe({x, -8.3f, .5f}, {0, 0, 1}, {{0, .5f}, {.3f, .4f}, {6.2f, .34f}, {6.6f, .5f}, {6.6f, 0}}, 14);
  t.s.box({-4.6f, -9, 0}, {4.6f, -6, .5f}, .08f), t.s.box({-5.2f, -9.8f, 0}, {5.2f, -6, .25f}, .08f);
  t.s.box({-4.4f, -9, 7.1f}, {4.4f, -6.5f, 7.9f}, .1f);
  t.s.prism({{-4.4f, 7.9f}, {4.4f, 7.9f}, {0, 9.9f}}, 'y', -9, -6.6f, .06f);
  t.gable(-10, -5, -4, 5, 7.2f, 2.6f, t.roofGrey, true), t.gable(4, -5, 10, 5, 7.2f, 2.6f, t.roofGrey, true);
  t.s.use(t.roofGrey);
  t.s.lathe({0, 0, 9.6f}, {0, 0, 1},
            {{0, 3.6f}, {.8f, 3.6f}, {1, 3.3f}, {2.2f, 2.9f}, {3.2f, 2.1f}, {3.8f, .9f}, {3.9f, 0}}, 30, .05f);
  t.pole(City::kFlagpole.x, City::kFlagpole.y, 13.2f, City::kFlagpole.z - 13.2f);
  t.s.use(t.dark);
  t.s.box({-.9f, -7.1f, .5f}, {.9f, -6.9f, 3.6f}, .03f);
  return t;
}

Town factory() {
  Town t;
  t.block(-17, -10, 17, 9, 0, 7, t.brick, 6, 3.4f, 1.0f, 3.6f);
  for (int i = 0; i < 6; ++i) {  // saw-tooth roof with glazing
    float x = -17 + i * 5.67f;
    t.s.use(t.roofGrey);
    t.s.prism({{x, 7}, {x + 5.6f, 7}, {x + .5f, 10.6f}}, 'y', -10.3f, 9.3f, .05f);
    t.s.use(t.window);
    t.s.prism({{x - .06f, 7.3f}, {x + .1f, 7.3f}, {x + .52f, 10.2f}, {x + .36f, 10.2f}}, 'y', -9.8f, 8.8f, 0);
  }
  t.s.use(t.concrete);
  t.s.box({-7.6f, -11.6f, 0}, {7.6f, -9.8f, 8.2f}, .12f);
  t.s.use(t.dark);
  t.s.box({-6.4f, -11.75f, 0}, {6.4f, -11.5f, 6.3f}, .03f);
  t.s.use(t.steel);
  for (int i = 0; i < 8; ++i) t.s.box({-6.4f + i * .42f, -11.9f, .1f}, {-6.4f + i * .42f + .34f, -11.7f, 6.2f}, .03f);
  t.s.use(t.gate);
  t.s.box({-2.6f, -11.8f, .05f}, {6.2f, -11.74f, 6.2f}, 0);
  t.s.use(t.white);  // a star over the gate, vents and pipes on the roof
  for (int i = 0; i < 10; ++i) {
    auto q = [](int k) {
      float a = kPi * k / 5 + kPi / 2, r = k % 2 ? .42f : 1.f;
      return V3{std::cos(a) * r, -11.72f, 7.3f + std::sin(a) * r};
    };
    t.s.tri({0, -12.0f, 7.3f}, q(i), q(i + 1));
  }
  for (int i = 0; i < 5; ++i) {
    t.s.use(t.steel);
    t.s.lathe({-13.6f + i * 5.67f, -4, 8.2f}, {0, 0, 1}, {{0, .55f}, {1.8f, .55f}, {1.9f, .8f}, {2.3f, .7f}, {2.4f, 0}},
              14);
  }
  for (const V3 top : City::kChimneys) t.chimney(top.x, top.y, 7, top.z - 7, 1.5f);
  Tank k = buildTank(someTank(TankKind::Medium, 3, 21));
  t.s.add(k.solid, {{2.4f, -16, 0}, -90});
  Tank k2 = buildTank(someTank(TankKind::Heavy, 3, 23));
  t.s.add(k2.solid, {{-8.4f, -16.5f, 0}, -80});
  return t;
}

Town laboratory() {
  Town t;
  t.block(-13, -4, 6, 6, 0, 6.4f, t.cream);
  t.block(5, -7, 14, 6, 0, 9.4f, t.cream);
  t.s.use(t.concrete);
  t.s.box({-13.3f, -4.3f, 6.4f}, {5, 6.3f, 6.9f}, .08f), t.s.box({4.7f, -7.3f, 9.4f}, {14.3f, 6.3f, 9.9f}, .08f);
  t.s.use(t.steel);
  t.s.lathe({9.5f, -.5f, 9.9f}, {0, 0, 1}, {{0, 3.5f}, {1.2f, 3.5f}, {2.4f, 3.1f}, {3.6f, 2.2f}, {4.4f, 1}, {4.6f, 0}},
            32, .04f);
  t.s.use(t.dark);
  t.s.box({9.0f, -4.2f, 10.6f}, {10.f, -1, 14.4f}, .05f);
  for (int i = 0; i < 3; ++i) {
    t.s.use(t.white);
    t.s.lathe({-10.5f + i * 4.4f, -8.2f, 0}, {0, 0, 1}, {{0, 1.7f}, {3.6f, 1.7f}, {4.4f, 1.1f}, {4.7f, 0}}, 26, .05f);
    t.s.use(t.steel);
    t.s.tube({{-10.5f + i * 4.4f, -8.2f, 4.4f}, {-10.5f + i * 4.4f, -6.5f, 5.4f}, {-10.5f + i * 4.4f, -4, 5.4f}}, .25f,
             8);
  }
  for (float x : {-9.f, -3.f}) {
    t.s.use(t.steel);
    t.s.lathe({x, 1, 6.9f}, {0, 0, 1}, {{0, 1.0f}, {1.1f, 1.0f}, {1.3f, .6f}, {1.3f, 0}}, 18, .05f);
  }
  t.s.use(t.steel);
  for (int i = 0; i < 4; ++i) t.s.tube({{-11.6f + (i % 2) * 1.3f, 4.6f - (i / 2) * 1.3f, 6.9f}, {-11, 4, 16}}, .07f, 5);
  for (float z : {9.f, 11.f, 13.f})
    t.s.tube({{-11.5f, 3.5f, z}, {-10.5f, 4.5f, z}, {-11.5f, 4.5f, z}, {-11.5f, 3.5f, z}}, .05f, 4);
  return t;
}

Town supplyDepot() {
  Town t;
  for (int i = 0; i < 2; ++i) {  // round-roofed sheds
    float x = -8.5f + i * 9;
    std::vector<V2> arc;
    for (int k = 0; k <= 12; ++k) {
      float a = kPi * k / 12;
      arc.push_back({x + std::cos(a) * 4.2f, std::sin(a) * 5.2f});
    }
    t.s.use(t.roofGrey);
    t.s.prism(arc, 'y', -5, 8, .05f);
    t.s.use(t.dark);
    t.s.box({x - 2.3f, -5.15f, 0}, {x + 2.3f, -4.9f, 3.6f}, .05f);
    t.s.use(t.gate);
    t.s.box({x - .3f, -5.2f, .05f}, {x + 2.2f, -5.1f, 3.5f}, 0);
    t.s.use(t.white);
    for (float y : {-2.f, 2.f, 6.f}) t.s.lathe({x, y, 5.05f}, {0, 0, 1}, {{0, .5f}, {.5f, .45f}, {.55f, 0}}, 12);
  }
  t.s.use(t.wood);
  t.s.box({5.4f, -4, 0}, {14, 6, .5f}, .04f);
  for (int i = 0; i < 9; ++i) {
    Solid c = buildThing(i % 4 == 3 ? "drum" : "crate", i % 3 ? 1 : 2, 3);
    t.s.add(c, {{6.9f + (i % 3) * 2.7f, -2.4f + (i / 3) * 2.9f, .5f}, i * 11.f - 20, 0, 0, 1.15f});
  }
  t.s.use(t.steel);  // crane
  t.s.box({13.2f, 6.8f, 0}, {14.2f, 7.8f, 11}, .1f);
  t.s.tube({{13.7f, 7.3f, 10.8f}, {6.5f, 2.0f, 12.6f}}, .28f, 6);
  t.s.tube({{13.7f, 7.3f, 13}, {6.5f, 2.0f, 12.7f}}, .05f, 4),
      t.s.tube({{7.0f, 2.3f, 12.5f}, {7.0f, 2.3f, 6}}, .05f, 4);
  return t;
}

Town trainingGround() {
  Town t;
  t.s.use(t.earth);
  for (int i = 0; i < 5; ++i)
    t.s.loft({{0, 0, 3.6f, 3.6f, 1.9f, 2}, {.9f, 0, 2.4f, 2.4f, 1.1f, 2}, {1.2f, 0, .9f, .9f, .4f, 2}}, 20,
             {{-9.f + i * 5.2f, -6.f + (i % 2) * 3, 0}, 30.f * i});
  t.s.use(t.wood);
  for (float x = -18; x <= 18; x += 2.4f)
    for (float y : {-13.f, 12.f}) t.s.box({x - .1f, y - .1f, 0}, {x + .1f, y + .1f, 1.5f}, 0);
  for (float y = -13; y <= 12; y += 2.5f)
    for (float x : {-18.f, 18.f}) t.s.box({x - .1f, y - .1f, 0}, {x + .1f, y + .1f, 1.5f}, 0);
  for (float z : {.6f, 1.2f}) {
    for (float y : {-13.f, 12.f}) t.s.box({-18, y - .04f, z}, {18, y + .04f, z + .12f}, 0);
    for (float x : {-18.f, 18.f}) t.s.box({x - .04f, -13, z}, {x + .04f, 12, z + .12f}, 0);
  }
  for (int i = 0; i < 4; ++i) {  // targets
    float x = -12 + i * 6.f;
    t.s.use(t.wood);
    t.s.box({x - .12f, 9, 0}, {x + .12f, 9.2f, 3.4f}, 0);
    for (int k = 0; k < 4; ++k) {
      t.s.use(k % 2 ? t.white : t.roofRed);
      t.s.lathe({x, 8.95f - k * .03f, 2.8f}, {0, -1, 0}, {{0, 1.5f - k * .36f}, {.05f, 1.5f - k * .36f}, {.05f, 0}},
                24);
    }
  }
  t.s.use(t.concrete);
  t.s.prism({{-4, 0}, {4, 0}, {1.5f, 1.8f}, {-1.5f, 1.8f}}, 'y', -12, -8.5f, .05f, 0, {{10, 2, 0}, 20});
  for (int i = 0; i < 6; ++i)  // tank traps
    for (int a = 0; a < 3; ++a) {
      t.s.use(t.steel);
      V3 d[3] = {{1, 0, .8f}, {-.5f, .87f, .8f}, {-.5f, -.87f, .8f}};
      V3 c{-14.f + i * 2.4f, -10.4f, .8f};
      t.s.tube({c - d[a] * .9f, c + d[a] * .9f}, .14f, 4);
    }
  t.s.use(t.wood);  // watch tower
  for (float x : {14.f, 17.f})
    for (float y : {-11.5f, -8.5f}) t.s.box({x - .15f, y - .15f, 0}, {x + .15f, y + .15f, 7}, 0);
  t.s.box({13.4f, -12.1f, 6.6f}, {17.6f, -7.9f, 7}, .04f), t.s.box({13.4f, -12.1f, 7}, {17.6f, -11.9f, 8}, 0),
      t.s.box({13.4f, -12.1f, 7}, {13.6f, -7.9f, 8}, 0);
  t.gable(13.2f, -12.3f, 17.8f, -7.7f, 9.3f, 1.6f, t.roofRed, true);
  for (float x : {13.6f, 17.4f})
    for (float y : {-11.9f, -8.1f}) {
      t.s.use(t.wood);
      t.s.box({x - .1f, y - .1f, 7}, {x + .1f, y + .1f, 9.4f}, 0);
    }
  // A third tank stands between these. Its turret turns, so CityLife.cpp draws it.
  t.s.add(buildTank(someTank(TankKind::Light, 2, 40)).solid, {{-11, 2, 0}, 20});
  t.s.add(buildTank(someTank(TankKind::Destroyer, 2, 42)).solid, {{8, -4, 0}, 140});
  return t;
}

Town mine() {
  Town t;
  t.s.use(t.earth);
  t.s.loft({{0, 2, 13, 13, 8, 2.2f},
            {3, 2, 11, 11, 6.6f, 2.3f},
            {6, 2.5f, 8, 8.5f, 4.8f, 2.2f},
            {8.2f, 3, 5, 5.5f, 3, 2},
            {9.4f, 3, 2, 2, 1.2f, 2}},
           40, {{0, 4, 0}});
  Rng r(5);
  for (int i = 0; i < 190; ++i) {  // the hill is craggy, except around its entry
    const float up = r(0, 1), turn = r(0, 2 * kPi), wide = 1 - .8f * up * up;
    const V3 at{2.3f + 12.6f * wide * std::cos(turn), 4 + 7.6f * wide * std::sin(turn), 8.8f * up};
    if (std::fabs(at.x) > 4 || at.z > 4.5f) rock(t.s, at, r(.5f, 1.9f), i % 7 ? t.earth : t.concrete, r.next());
  }
  for (int i = 0; i < 14; ++i)
    rock(t.s, {-10.f + (i * 37 % 21), -2.f - (i * 13 % 5) * .9f + (i % 3), .2f}, .7f + (i % 4) * .35f, t.concrete,
         uint32_t(i + 3));
  t.s.use(t.wood);
  for (float x : {-2.6f, 2.f}) t.s.box({x, -4.4f, 0}, {x + .6f, -2, 4.2f}, .05f);
  t.s.box({-3.1f, -4.6f, 4.1f}, {3.1f, -2, 4.8f}, .05f);
  t.s.use(t.dark);
  t.s.box({-2.1f, -4.1f, 0}, {2.1f, -1, 4.1f}, 0);
  t.s.use(t.steel);
  for (float y : {-.7f, .7f}) t.s.tube({{y, -3, .1f}, {y, -11, .1f}}, .08f, 4);
  for (int i = 0; i < 3; ++i) {
    Pose p{{0, -6.f - i * 2.4f, 0}};
    t.s.use(t.steel);
    t.s.prism({{-.8f, -.9f}, {.8f, -.9f}, {.8f, .9f}, {-.8f, .9f}}, 'z', .5f, 1.6f, .05f, -.15f, p);
    t.s.use(t.earth);
    t.s.loft({{1.5f, 0, .8f, .8f, .9f, 3}, {2.0f, 0, .4f, .4f, .5f, 2}}, 12, p);
  }
  t.s.use(t.steel);  // headframe
  for (float x : {-1.6f, 1.6f}) {
    t.s.tube({{8 + x, -1.5f, 0}, {8 + x * .5f, 0, 13}}, .2f, 5);
    t.s.tube({{8 + x, 5.5f, 0}, {8 + x * .5f, .6f, 13}}, .2f, 5);
  }
  for (float z : {4.f, 7.5f, 10.5f})
    t.s.tube({{8 - 1.6f + z * .06f, -1.4f + z * .11f, z}, {8 + 1.6f - z * .06f, -1.4f + z * .11f, z}}, .12f, 4);
  t.s.lathe({7.8f, .2f, 13.2f}, {1, 0, 0}, {{0, 1.3f}, {0, 1.6f}, {.4f, 1.6f}, {.4f, 1.3f}}, 28);
  for (int i = 0; i < 4; ++i)
    t.s.tube({{8, .2f + 1.4f * std::cos(i * .785f), 13.2f + 1.4f * std::sin(i * .785f)},
              {8, .2f - 1.4f * std::cos(i * .785f), 13.2f - 1.4f * std::sin(i * .785f)}},
             .07f, 4);
  t.block(12, -4, 18, 2, 0, 4.2f, t.brick), t.gable(12, -4, 18, 2, 4.2f, 2, t.roofRed, true);
  return t;
}
}  // namespace

Solid lorry(bool covered) {
  Town k;
  k.s.use(k.dark);
  for (float x : {-1.9f, -1.0f, 1.7f})
    for (float y : {-.95f, .95f})
      k.s.lathe({x, y - .15f, .45f}, {0, 1, 0}, {{0, 0}, {0, .45f}, {.3f, .45f}, {.3f, 0}}, 14);
  int paint = k.s.addPaint(plain(0x5d6342, .2f)), canvas = k.s.addPaint(plain(0x8a8158, .04f, 0, .4f));
  k.s.use(paint);
  k.s.box({-2.6f, -1, .7f}, {1.1f, 1, 1.0f}, .04f), k.s.box({1.1f, -.95f, .6f}, {2.1f, .95f, 2.1f}, .1f),
      k.s.box({2.1f, -.7f, .6f}, {3.1f, .7f, 1.45f}, .1f);
  k.s.use(k.window);
  k.s.box({2.08f, -.8f, 1.5f}, {2.13f, .8f, 1.95f}, 0);
  k.s.use(covered ? canvas : paint);
  if (covered)
    k.s.prism({{-1, 1}, {1, 1}, {1, 2.1f}, {.6f, 2.6f}, {-.6f, 2.6f}, {-1, 2.1f}}, 'x', -2.6f, .95f, .08f);
  else
    for (float y : {-1.f, .94f}) k.s.box({-2.6f, y, 1}, {1.05f, y + .06f, 1.5f}, 0);
  return k.s;
}

namespace {

// --- Buildings that only a clan's base has

constexpr uint32_t kClanRed = 0xa03a2a, kClanGold = 0xd0a040;

Town clanHall() {
  Town t = commandCentre();
  t.flag(0, 0, 13.2f, 5.5f, kClanRed);
  for (float x : {-12.5f, 12.5f}) {
    t.block(x - 2.5f, -6, x + 2.5f, 5, 0, 10.4f, t.stone),
        t.gable(x - 2.5f, -6, x + 2.5f, 5, 10.4f, 3, t.roofRed, false);
    t.flag(x * .6f, -11, 0, 7, kClanRed), t.flag(x, -11, 0, 7, kClanGold);
  }
  return t;
}

Town club() {
  Town t;
  t.block(-11, -1, 5, 7, 0, 6.8f, t.brick), t.gable(-11, -1, 5, 7, 6.8f, 3.2f, t.roofRed, true);
  t.block(4, -5, 11, 7, 0, 7.4f, t.cream), t.gable(4, -5, 11, 7, 7.4f, 3.2f, t.roofRed, false);
  t.chimney(-7, 4, 8, 4, .6f), t.flag(13, -7, 0, 9, kClanGold);
  for (int i = 0; i < 7; ++i) {  // tables under sunshades
    const V3 at{-9 + i * 2.2f, -3.8f - (i % 2) * 3, 0};
    t.s.use(t.wood);
    t.s.lathe(at, {0, 0, 1}, {{0, .1f}, {.8f, .1f}, {.8f, 1}, {.9f, 1}, {.9f, .06f}, {2.5f, .06f}}, 12);
    t.s.use(i % 2 ? t.white : t.roofRed);
    t.s.lathe(at, {0, 0, 1}, {{2.4f, 1.6f}, {3.1f, 0}}, 8);
  }
  return t;
}

Town musterGround() {
  Town t;
  for (int i = 0; i < 4; ++i) t.s.add(scenery::tent(0xa89c70).posed({{-9.5f + i * 6.2f, 6.5f, 0}, 90, 0, 0, 1.9f}), {});
  for (int i = 0; i < 4; ++i) t.s.add(buildTank(someTank(TankKind::Medium, 2, 50)).solid, {{-8.f + i * 5, -3, 0}, -90});
  t.flag(12, -4, 0, 11, kClanRed);
  return t;
}

Town barracks() {
  Town t;
  for (float x : {-12.f, -3.f, 6.f})
    t.block(x, -7, x + 6, 6, 0, 6.6f, t.cream), t.gable(x, -7, x + 6, 6, 6.6f, 2.4f, t.roofGrey, false);
  return t;
}

Town convoyYard() {
  Town t = supplyDepot();
  for (float x : {4.f, 11.f}) t.s.add(lorry(true), {{x, -8, 0}});
  return t;
}

Town warRoom() {
  Town t;
  t.block(-11, -3, 11, 7, 0, 4.2f, t.concrete, 3.1f, 3.6f, 1.2f, .7f), t.block(-5, -1, 5, 6, 4.2f, 8.2f, t.concrete);
  t.s.use(t.gate);
  t.s.box({-1.6f, -3.3f, 0}, {1.6f, -3, 3}, 0);
  t.s.use(t.steel);
  for (int i = 0; i < 4; ++i) t.s.tube({{7.f + (i % 2) * 2, 2.f + (i / 2) * 2, 4.2f}, {8, 3, 15}}, .1f, 5);
  t.s.lathe({-1, 2, 9.8f}, unit({-.3f, -.7f, .6f}), {{-1.6f, .2f}, {0, .2f}, {.4f, 1.5f}, {1.1f, 2.3f}, {.3f, 0}}, 20);
  for (float x : {6.5f, 12.f}) t.s.add(buildTank(someTank(TankKind::Heavy, 4, 23)).solid, {{x, -7, 0}, -90 + 3 * x});
  t.flag(-9, 3, 4.2f, 8, kClanRed);
  return t;
}

Town bossPen() {
  Town t;
  t.s.add(buildTank(someTank(TankKind::Heavy, 5, 61)).solid, {{0, -1, 0}, -150, 0, 0, 2.4f});
  t.s.use(t.concrete);
  for (float x = -12; x <= 12; x += 3)
    for (float y : {-10.f, 8.f}) t.s.lathe({x, y, 0}, {0, 0, 1}, {{0, 1.1f}, {1.7f, .35f}, {1.7f, 0}}, 4);
  return t;
}

Town fortress() {
  Town t;
  const auto tower = [&t](V3 at) {  // with loopholes and battlements
    t.s.use(t.stone);
    t.s.lathe(at, {0, 0, 1}, {{0, 2.6f}, {6, 2.2f}, {6.3f, 2.7f}, {7, 2.7f}, {7, 0}}, 18);
    for (int i = 0; i < 9; ++i) t.s.box({2.1f, -.5f, 6.9f}, {2.7f, .5f, 8}, .05f, {at, 40.f * i});
    t.s.use(t.roofRed), t.s.lathe(at, {0, 0, 1}, {{7, 1.9f}, {8, 1.9f}, {8, 2.2f}, {11, 0}}, 18);
    t.s.use(t.dark);
    for (int i = 0; i < 5; ++i) t.s.box({2.2f, -.15f, 3}, {2.5f, .15f, 4.5f}, 0, {at, 72.f * i - 100});
    t.s.use(t.stone);
  };
  t.s.use(t.stone);
  for (float y : {-8.f, 6.f}) {
    t.s.box({-10, y - .7f, 0}, {10, y + .7f, 4}, .1f);
    for (float x : {-10.f, 10.f}) tower({x, y, 0});
    for (float x = -7; x < 7; x += 1.8f) t.s.box({x, y - .75f, 4}, {x + 1, y + .75f, 4.7f}, .05f);
  }
  for (float x : {-10.f, 10.f}) t.s.box({x - .7f, -8, 0}, {x + .7f, 6, 4}, .1f);
  t.block(-4, -3, 4, 4, 0, 10, t.stone), t.gable(-4, -3, 4, 4, 10, 2.6f, t.roofRed, true);
  t.s.use(t.dark);
  t.s.box({-1.6f, -8.9f, 0}, {1.6f, -8.5f, 3.2f}, 0);
  return t;
}

// In the order of City::kClanBuildings.
constexpr Town (*kClanTowns[])() = {club, clanHall, musterGround, barracks, convoyYard, warRoom, bossPen, fortress};

constexpr float kScale = 10, kTilt = 38;  // pixels a metre; degrees above the horizon
constexpr float kYaw = 24;                // degrees by which all buildings are turned
}  // namespace

Camera City::camera(V2 middle) { return Camera::slanted(kTilt, kScale, middle); }

V3 City::ground(V2 fromMiddle) {
  return {fromMiddle.x / kScale, fromMiddle.y / kScale / std::sin(kTilt * kPi / 180), 0};
}

Pose City::place(Building building) { return {ground(kBuildings[building] - V2{kWidth, kHeight} * .5f), kYaw}; }

DrawOptions City::daylight() {
  DrawOptions o;
  o.samples = 2, o.exposure = .50f, o.shadowMap = 1900, o.skyLights = 20, o.keyLights = 8;
  o.key = {3.3f, 2.75f, 1.95f}, o.sky = {.46f, .54f, .68f}, o.keyFrom = {-.74f, -.10f, .66f};
  o.extra = {{{.5f, -.75f, .45f}, {.30f, .30f, .32f}, false}};
  return o;
}

City::City(int w, int h, uint32_t seed, Plan plan)
    : w_(w), h_(h), seed_(seed), plan_(plan), camera_(camera({w * .5f, h * .5f})) {
  const float scale = kScale, squash = std::sin(kTilt * kPi / 180);
  auto ground = [&](float px, float py) { return City::ground({px - w * .5f, py - h * .5f}); };
  struct Site {
    Town (*make)();
    V2 at, yard;
    float size = 1;
  };
  std::vector<Site> sites = {{commandCentre, kBuildings[CommandCentre], {15, 13}},
                             {trainingGround, kBuildings[TrainingGround], {22, 16}},
                             {supplyDepot, kBuildings[SupplyDepot], {20, 11}, .95f},
                             {laboratory, kBuildings[Laboratory], {17, 12}},
                             {factory, kBuildings[Factory], {23, 20}},
                             {mine, kBuildings[Mine], {18, 13}}};
  if (plan == ClanBase) {
    sites.clear();
    for (const Plot& plot : kClanBuildings) sites.push_back({kClanTowns[sites.size()], plot.at, {15, 12}});
  }
  std::vector<V3> hubs;
  for (const Site& q : sites) hubs.push_back(ground(q.at.x, q.at.y));
  struct Road {
    V3 a, b;
  };
  std::vector<Road> roads;
  if (plan == ClanBase) {
    roads.push_back({ground(-80, 280), ground(w + 80, 320)});
    for (size_t i = 0; i < hubs.size() / 2; ++i) roads.push_back({hubs[i], hubs[i + hubs.size() / 2]});
  } else {
    V3 plaza = ground(770, 480);
    for (V3 q : hubs) roads.push_back({plaza, q});
    roads.push_back({ground(-80, 330), ground(270, 440)}), roads.push_back({ground(612, 200), ground(760, -80)}),
        roads.push_back({ground(1112, 400), ground(1500, 250)});
    roads.push_back({ground(270, 440), ground(612, 200)}), roads.push_back({ground(437, 690), ground(300, 990)});
    roads.push_back({ground(1500, 652), ground(1130, 640)}), roads.push_back({ground(1130, 640), ground(930, 592)});
  }
  auto roadAt = [roads](V3 p) {
    float best = 1e9f;
    for (const Road& r : roads) {
      V3 d = r.b - r.a, q = p - r.a;
      q.z = 0;
      float t = clamp01(dot(q, d) / dot(d, d));
      best = std::min(best, length(q - d * t));
    }
    return best;
  };
  auto yardAt = [=](V3 p, float grow) {  // above nought in the paved yard of a building
    float in = -1e9f;
    for (size_t i = 0; i < hubs.size(); ++i) {
      V3 d = Pose{{}, -kYaw}(V3{p.x, p.y, 0} - hubs[i]);
      in = std::max(in, std::min(sites[i].yard.x + grow - std::fabs(d.x), sites[i].yard.y + grow - std::fabs(d.y + 2)));
    }
    return in;
  };
  Solid& s = solid_;
  const float X = w / scale * .5f + 14, Y = h / (scale * squash) * .5f + 24;
  const auto wooded = [=](V3 p) {  // above nought in a wood
    const float rim = std::max(std::fabs(p.x) / X, std::fabs(p.y) / Y);
    return cloud(p * .04f, seed + 20, 3) + .2f * ramp(.5f, .95f, rim) - .55f;
  };
  const int soil = s.addPaint([=](V3 p, V3, float blade) {
    const float n = cloud(p * .09f, seed, 5), m = cloud(p * .6f, seed + 1, 4),
                wob = (cloud(p * .3f, seed + 3, 3) - .5f) * 1.6f;
    const float yard = yardAt(p, 0) + wob, road = roadAt(p);
    Rgb c = mix(rgb(0x4c6030), rgb(0x78784a), ramp(.42f, .66f, n + .3f * (m - .5f))) * (.6f + .5f * m);
    c = mix(c, rgb(0x4c4228) * (.6f + .6f * m), .8f * ramp(-.03f, .05f, wooded(p)));
    c = mix(c, rgb(0x8c7c58) * (.6f + .6f * m), ramp(-4, -.5f, std::max(yard, 2.6f - road + wob)));  // trodden bare
    if (blade > 0) return Finish{c * (.5f + blade), .03f};
    const V3 q = Pose{{}, -kYaw}(V3{p.x, p.y, 0}) * .28f + V3{100, 100, 0};  // slabs lie along the buildings
    const float slab = lattice(int(q.x), int(q.y), 0, 14);
    const float joint = std::max(std::fabs(q.x - std::floor(q.x) - .5f), std::fabs(q.y - std::floor(q.y) - .5f));
    const float oil = ramp(.56f, .74f, cloud(p * .22f, seed + 4, 4));
    const Rgb paved =
        rgb(0x8c8670) * (.66f + .5f * m + .1f * slab) * (1 - .2f * ramp(.45f, .49f, joint)) * (1 - .4f * oil);
    c = mix(c, paved, ramp(-.3f, .2f, yard));
    const float wheels = ramp(.6f, .2f, std::fabs(std::fabs(road - 1.4f) - .75f)), grit = noise(p * 5, seed + 6);
    const Rgb metalled = rgb(0x605c52) * (.74f + .2f * m + .3f * grit - .16f * wheels) * (1 - .3f * oil);
    c = mix(c, metalled, ramp(3, 2.7f, road + .3f * wob));
    return Finish{c, .05f, 0, 0, .10f};
  });
  s.use(soil);
  s.quad({-X, -Y, 0}, {X, -Y, 0}, {X, Y, 0}, {-X, Y, 0});
  Rng r(seed);
  for (int i = 0; i < 260000; ++i) {
    const V3 p{r(-X, X), r(-Y, Y), 0}, lean{r(-.2f, .2f), r(-.2f, .2f), 0};
    if (roadAt(p) < 3.2f || yardAt(p, .4f) > 0) continue;
    const float high = r(.2f, .8f) * (.4f + cloud(p * .15f, seed + 5, 3));
    const V3 low = unit(lean + V3{0, 0, .4f}), up{0, 0, 1};
    s.triSmooth(p - V3{.08f, 0, 0}, p + V3{.08f, 0, 0}, p + lean + up * high, low, low, up, r(.05f, .8f));
  }
  for (size_t i = 0; i < hubs.size(); ++i) {
    Solid building = sites[i].make().s;
    for (Tri& t : building.tris) t.part = int(i) + 1;
    s.add(building, {hubs[i], kYaw, 0, 0, sites[i].size});
  }
  int houses = 0;
  std::vector<V3> built;
  Town parts;
  for (int i = 0; i < 700 && houses < 34; ++i) {  // barracks and homes between the sites
    V3 p{r(-X + 8, X - 8), r(-Y + 8, Y - 8), 0};
    float d = roadAt(p);
    bool free = d > 7 && d < 15 && yardAt(p, 8) < 0;
    for (V3 q : built) free = free && length(q - p) > 12.5f;
    if (!free) continue;
    built.push_back(p);
    Town t;
    float a = r(3, 5.5f), b = r(2.4f, 3.2f), z = r(3, 5.2f);
    t.block(-a, -b, a, b, 0, z, i % 3 ? t.cream : t.brick);
    t.gable(-a, -b, a, b, z, 2.0f, i % 2 ? t.roofRed : t.roofGrey, true);
    s.add(t.s, {p, kYaw + (r.chance(.5f) ? 90 : 0)});
    ++houses;
  }
  constexpr int kKinds = 7;
  std::vector<Solid> leafy, firs;
  for (uint32_t i = 0; i < kKinds; ++i)
    leafy.push_back(scenery::leafyTree(1, i % 2 ? 0x506c30 : 0x607438, seed + i, .4f)),
        firs.push_back(scenery::fir(1, seed + i, .6f));
  for (int i = 0; i < 2000; ++i) {  // trees, which hide neither buildings nor roads
    const V3 p{r(-X, X), r(-Y, Y), 0};
    const float tall = r(6, 10.5f) * (wooded(p) > .02f ? 1 : .7f);
    bool free = (wooded(p) > 0 || r.chance(.05f)) && roadAt(p) > 5.4f && yardAt(p, 3.5f) < 0;
    free = free && yardAt(p + V3{0, tall, 0}, -3) < 0 && roadAt(p + V3{0, .8f * tall, 0}) > 4;
    for (V3 q : built) free = free && length(q - p) > 7.5f && length(q - p - V3{0, .7f * tall, 0}) > 5;
    const bool isFir = cloud(p * .05f, seed + 21, 2) > .52f;
    if (free) s.add((isFir ? firs : leafy)[r.pick(kKinds)], {p, r(0, 360), 0, 0, tall});
  }
  for (const Road& q : roads) {  // lamps and trucks along the roads
    V3 d = unit(q.b - q.a),
       n = V3{-d.y, d.x, 0} * (d.x < 0 ? -1 : 1);  // on the far side, where no lamp hides what drives
    float len = length(q.b - q.a);
    for (float t = 9; t < len - 6; t += 8.5f) {
      V3 p = q.a + d * t + n * 3.5f;
      if (yardAt(p, 0) > 0) continue;
      parts.s.use(parts.dark);
      parts.s.tube({p, p + V3{0, 0, 4.4f}, p + V3{0, 0, 4.6f} - n * 1.1f}, .07f, 5);
      parts.s.use(parts.lit);
      parts.s.lathe(p + V3{0, 0, 4.45f} - n * 1.1f, {0, 0, 1}, {{0, .2f}, {.16f, .1f}, {.16f, 0}}, 8);
    }
    V3 stop = q.a + d * (len * r(.3f, .6f)) - n * 1.3f;
    bool isFree = len > 30 && yardAt(stop, 3) < 0;
    for (V2 busy : kDelivery) isFree = isFree && length(ground(busy.x, busy.y) - stop) > 12;
    if (isFree) parts.s.add(lorry(r.chance(.7f)), {stop, std::atan2(d.y, d.x) * 180 / kPi});
  }
  if (plan == Home)
    for (int i = 0; i < 5; ++i)
      parts.s.add(lorry(i != 2), {ground(770, 480) + V3{-13.f + i * 3.1f, -11.5f + i * 1.35f, 0}, 114});
  s.add(parts.s, {});
  lighting_.emplace(s, camera_, options_);
}

Canvas City::picture() const {
  Canvas c(draw(solid_, camera_, w_, h_, options_, *lighting_));
  develop(c);
  c.grain(.02f, seed_);
  return c;
}

Canvas City::lit(int building, V2 corner, int w, int h) const {
  DrawOptions alone = options_;
  alone.onlyPart = building + 1;
  alone.exposure *= 1.45f;
  const Canvas all(draw(solid_, camera_, w_, h_, alone, *lighting_));
  Canvas bright(w, h), c(w, h);
  bright.paste(all, -corner.x, corner.y + h - h_);
  c.paste(bright, 0, 0);
  c.eachPixel([](int, int, Canvas::Px& p) { p.r = 1, p.g = .84f, p.b = .45f; });
  c.blur(5);
  c.eachPixel([](int, int, Canvas::Px& p) { p.a = std::min(1.f, p.a * 2.2f); });
  c.paste(bright, 0, 0);
  return c;
}

Canvas haze(int w, int h, uint32_t rgb, int wisps, uint32_t seed) {
  Canvas c(w, h);
  Rng r(seed);
  for (int i = 0; i < wisps; ++i) {
    const float x = r(.2f, .7f) * w, y = r(.45f, .85f) * h, drift = r(.12f, .22f) * w, rise = r(.25f, .4f) * h;
    for (int k = 0; k < 24; ++k) {
      const float t = k / 24.f;
      cairo_arc(c, x + drift * t + r(-4, 4), y - rise * t, 4 + t * h * .09f, 0, 2 * kPi);
      cairo_set_source_rgba(c, (rgb >> 16 & 255) / 255., (rgb >> 8 & 255) / 255., (rgb & 255) / 255., .13 * (1 - t));
      cairo_fill(c);
    }
  }
  c.blur(4);
  return c;
}

Canvas walker(int w, int h, float way) {
  const float turn = way < .5f ? 1 : -1, along = way < .5f ? way * 2 : 2 - way * 2;
  const float stride = std::sin(way * 40 * kPi / 2.5f);
  Solid s;
  const int cloth = s.addPaint(plain(0x6a6c48, .1f, 0, .3f)), steel = s.addPaint(plain(0x4c5440, .3f, .2f)),
            skin = s.addPaint(plain(0xc49a78, .1f)), wood = s.addPaint(plain(0x4c3626, .2f)),
            leather = s.addPaint(plain(0x2c2620, .2f));
  const V3 at{(along - .5f) * (w - 24.f) / kScale, 0, 0};
  const auto limb = [&](int paint, V3 from, V3 to, float thick) {
    s.use(paint);
    s.tube({at + from, at + to}, thick, 7);
  };
  for (float side : {-1.f, 1.f}) {
    const float swing = side * stride * .42f;
    limb(cloth, {0, side * .14f, .95f}, {swing * .5f, side * .14f, .5f}, .13f);
    limb(leather, {swing * .5f, side * .14f, .5f}, {swing, side * .14f, .08f}, .12f);
    limb(cloth, {0, side * .33f, 1.5f}, {-swing * .6f, side * .36f, 1.0f}, .10f);
  }
  s.use(cloth);
  s.lathe(at + V3{0, 0, .9f}, {0, 0, 1}, {{0, .24f}, {.3f, .26f}, {.65f, .30f}, {.75f, .12f}, {.8f, 0}}, 12);
  s.use(skin);
  s.lathe(at + V3{0, 0, 1.68f}, {0, 0, 1}, {{0, .08f}, {.1f, .16f}, {.25f, .15f}, {.34f, 0}}, 10);
  s.use(steel);
  s.lathe(at + V3{0, 0, 1.86f}, {0, 0, 1}, {{0, .27f}, {.08f, .24f}, {.2f, .15f}, {.26f, 0}}, 12);
  limb(wood, {-.30f * turn, -.26f, 2.2f}, {.10f * turn, -.30f, 1.15f}, .06f);
  DrawOptions o;
  o.samples = 4, o.shadow = true, o.exposure = .62f, o.keyFrom = {-.74f, -.10f, .66f};
  return Canvas(draw(s, Camera::slanted(kTilt, kScale * 1.25f, {w * .5f, h * .78f}), w, h, o));
}
