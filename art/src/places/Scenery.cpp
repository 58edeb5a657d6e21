#include "places/Scenery.h"

#include "drawing/Paints.h"
#include "places/Places.h"
#include "things/Things.h"

namespace scenery {
namespace {
void coat(Solid& s, Paint paint) { s.use(s.addPaint(std::move(paint))); }
Paint timber() { return plain(0x6c563c, .05f, 0, .2f); }
Paint iron() { return wornSteel(0x44443f, 3); }

// 0 in the joints that come `every` so often, 1 between them.
float joints(float at, float every, float width) { return ramp(0, width, std::fabs(std::remainder(at, every))); }

// A colour that is the same all over, but for the shade that each triangle brings as its edge.
Paint foliage(uint32_t colour) {
  return [c = rgb(colour)](V3, V3, float shade) { return Finish{c * (.55f + .8f * shade), .04f}; };
}

Paint sunnyLeaves(Rgb colour) {  // warm where they are bright
  return [=](V3, V3, float shade) {
    return Finish{colour * mix(Rgb{.40f, .43f, .44f}, Rgb{1.95f, 1.55f, .95f}, shade), .04f};
  };
}

// Leaves on clumps that make up one round shape. All take the light as parts of it, so that it has a sunny and a dark
// side, and a dark heart keeps one from looking through.
void crown(Solid& s, V3 middle, V3 size, Rng& rng) {
  constexpr int kClumps = 17;
  const float leaf = .06f * size.z;
  for (int clump = 0; clump < kClumps; ++clump) {
    const float up = 1 - 1.5f * (clump + .5f) / kClumps, angle = clump * 2.4f + rng(-.3f, .3f);
    const float round = std::sqrt(1 - up * up);
    const V3 out{std::cos(angle) * round, std::sin(angle) * round, up}, at = middle + out * size * rng(.52f, .95f);
    const V3 reach = size * rng(.26f, .54f);
    s.loft({{-.8f * reach.z, 0, .5f * reach.x, .5f * reach.x, .5f * reach.y, 2},
            {0, 0, .85f * reach.x, .85f * reach.x, .85f * reach.y, 2},
            {.8f * reach.z, 0, .45f * reach.x, .45f * reach.x, .45f * reach.y, 2}},
           8, {at});
    const float tone = rng(-.12f, .12f);
    const int leaves = int(1.9f * (reach.x * reach.y + 2 * reach.x * reach.z) / (leaf * leaf));
    for (int i = 0; i < leaves; ++i) {
      const V3 way = unit({rng(-1, 1), rng(-1, 1), rng(-.8f, 1)}), tip = at + way * reach * rng(.8f, 1.3f);
      const V3 a = unit(cross(way, {rng(-1, 1), rng(-1, 1), rng(-1, 1)})) * leaf, b = cross(way, a) * 1.7f;
      const V3 n = unit(way + out * .45f + V3{0, 0, .25f});
      const float high = (tip.z - middle.z) / size.z * .5f + .5f;
      s.triSmooth(tip - a, tip + a, tip + b, n, n, n, clamp01(.02f + .34f * high + .30f * way.z + tone + rng(0, .40f)));
    }
  }
}
}  // namespace

// ---- What grows

Solid bush(float height, uint32_t leaves, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  coat(s, sunnyLeaves(rgb(leaves)));
  crown(s, {0, 0, height * .42f}, V3{rng(.55f, .75f), rng(.5f, .6f), .58f} * height, rng);
  return s;
}

Solid leafyTree(float height, uint32_t leaves, uint32_t seed) {
  struct Kind {
    float wide, high, middle;
    Rgb tint;
  };
  static const Kind kinds[] = {{.36f, .34f, .63f, {1, 1, 1}},  // lime, oak, ash and birch
                               {.43f, .30f, .61f, {.84f, .88f, .82f}},
                               {.31f, .41f, .63f, {1.05f, .96f, .8f}},
                               {.27f, .38f, .64f, {1.2f, 1.1f, .95f}}};
  Rng rng(seed);
  const Kind& kind = kinds[rng.pick(4)];
  Solid s;
  coat(s, timber());
  s.lathe({}, {0, 0, 1}, {{-.2f, .055f * height}, {.1f * height, .034f * height}, {.6f * height, .018f * height}}, 8);
  for (int bough = 0; bough < 5; ++bough) {
    const float angle = bough * 2.4f + rng(0, 1), from = height * rng(.26f, .4f);
    s.tube({{0, 0, from}, {std::cos(angle) * height * .2f, std::sin(angle) * height * .2f, from + height * .22f}},
           .011f * height, 5);
  }
  coat(s, sunnyLeaves(rgb(leaves) * kind.tint));
  const V3 size = V3{kind.wide, kind.wide * rng(.85f, 1), kind.high} * height;
  crown(s, {rng(-.1f, .1f), rng(-.1f, .1f), height * kind.middle}, size, rng);
  return s;
}

Solid fir(float height, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  coat(s, timber());
  s.lathe({}, {0, 0, 1}, {{0, .03f * height}, {height * .9f, 0}}, 6);
  coat(s, foliage(0x3e5c40));
  for (int i = 0; i < 330; ++i) {  // hanging twigs, in tiers
    const float down = (1 + int(6.99f * std::sqrt(rng()))) / 7.f, angle = rng(0, 2 * kPi);
    const float reach = height * (.03f + .27f * down) * rng(.6f, 1.1f);
    const V3 out{std::cos(angle), std::sin(angle), 0}, side = V3{-out.y, out.x, 0} * (height * .04f);
    const V3 root{0, 0, height * (1.1f - .78f * down)}, tip = root + out * reach - V3{0, 0, height * .17f};
    const V3 widest = mix(root, tip, .68f) + V3{0, 0, height * .015f}, n = unit(out + V3{0, 0, rng(.5f, 1.6f)});
    const float shade = rng(0, .6f);
    s.triSmooth(root, widest - side, widest + side, n, n, n, shade);
    s.triSmooth(tip, widest + side, widest - side, out, n, n, shade + .3f);
  }
  return s;
}

Solid deadTree(float height, uint32_t seed) {
  Solid s;
  tree(s, {}, height, 3, seed);
  return s;
}

Solid palm(float height, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  const V3 top{rng(-.7f, .7f), rng(-.7f, .7f), height};
  std::vector<V3> trunk;
  for (float t = 0; t < 1.01f; t += .1f) trunk.push_back({top.x * t * t, top.y * t * t, height * t});
  coat(s, boards(0x8a7050));
  s.tube(trunk, .13f);
  coat(s, foliage(0x5c7a38));
  for (int frond = 0; frond < 15; ++frond) {
    const V3 out{std::cos(frond * 2.4f), std::sin(frond * 2.4f), 0}, side{-out.y, out.x, 0};
    const float lift = rng(.5f, 2), shade = rng(0, .8f);
    auto rib = [&](float t) { return top + out * (1.9f * t) + V3{0, 0, lift * t - 1.6f * t * t}; };
    for (float t = .08f; t < 1; t += .07f)
      for (float way : {-1.f, 1.f})
        s.tri(rib(t), rib(t + .08f), rib(t + .12f) + (side * way - V3{0, 0, .5f}) * (.38f * std::sin(t * 2.6f + .3f)),
              shade);
  }
  return s;
}

Solid tuft(float height, uint32_t colour, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  coat(s, foliage(colour));
  const V3 up{0, 0, 1};
  for (int i = 0; i < 12; ++i) {
    const V3 root{rng(-.15f, .15f), rng(-.15f, .15f), 0}, side{.035f, -.025f, 0};
    s.triSmooth(root - side, root + side, root * 2.6f + up * (height * rng(.5f, 1)), up, up, up, rng(.3f, 1));
  }
  return s;
}

Solid boulder(float size, uint32_t colour, uint32_t seed) {
  Solid s;
  rock(s, {}, size, s.addPaint(plain(colour, .05f, 0, .2f)), seed);
  return s;
}

// ---- Buildings

Paint bricks(uint32_t colour) {
  return [c = rgb(colour)](V3 p, V3, float) {
    const int course = int(std::floor(p.z / .2f));
    const float tone = lattice(int(std::floor((p.x + p.y) / .42f + course * .5f)), course, 0, 1);
    return Finish{c * (.7f + .6f * tone) * (.75f + .25f * joints(p.z, .2f, .04f)) * (.5f + cloud(p * .7f, 2, 3)), .04f};
  };
}

Paint plaster(uint32_t colour) {
  return [c = rgb(colour), under = bricks(0x9c5c44)](V3 p, V3 n, float edge) {
    if (cloud(p * .8f, 5, 3) > .63f) return under(p, n, edge);
    return Finish{c * (.6f + .6f * cloud({p.x * 1.5f, p.y * 1.5f, p.z * .5f}, 6, 3)), .04f};
  };
}

Paint boards(uint32_t colour) {
  return [c = rgb(colour)](V3 p, V3, float edge) {
    const float grain = noise({p.x * .6f, p.y * .6f, std::floor(p.z / .27f) * 3}, 4);
    return Finish{c * (.7f + .6f * grain + .3f * edge) * (.45f + .55f * joints(p.z, .27f, .06f)), .06f};
  };
}

Solid house(V3 size, const Paint& walls, uint32_t roof) {
  const float x = size.x / 2, y = size.y / 2, eaves = size.z, ridge = eaves + y * .85f;
  Solid s;
  const int wall = s.addPaint(walls), brick = s.addPaint(bricks(0x9c5c44)), frame = s.addPaint(plain(0xd8d0bc)),
            pane = s.addPaint(plain(0x202a30, .6f)), wood = s.addPaint(boards(0x6c563c)),
            stone = s.addPaint(plain(0x8c8678, .04f, 0, .25f)),
            shutter = s.addPaint(boards(roof & 0x400000 ? 0x4c6850 : 0x5c7488));
  const int tiles = s.addPaint([c = rgb(roof)](V3 p, V3, float edge) {
    const int course = int(std::floor(p.z / .17f));
    const float tile = lattice(int(std::floor(p.x / .3f + course * .5f)), course, 0, 7);
    const float laid = joints(p.z, .17f, .07f) * (.7f + .3f * joints(p.x + course * .15f, .3f, .05f));
    Rgb worn = mix(c, Rgb{luma(c), luma(c), luma(c)} * Rgb{1.1f, 1, .85f}, .25f + .5f * cloud(p * .9f, 4, 3));
    worn = mix(worn, rgb(0x58603a), .7f * ramp(.56f, .72f, cloud(p * 1.3f, 9, 4)));  // moss
    return Finish{worn * ((.80f + .7f * tile * tile) * (.45f + .6f * laid) + .3f * edge), .08f};
  });

  s.use(wall), s.prism({{-y, -.5f}, {y, -.5f}, {y, eaves}, {0, ridge}, {-y, eaves}}, 'x', -x, x, .03f);
  s.use(stone), s.box({-x - .06f, -y - .06f, -.6f}, {x + .06f, y + .06f, .22f}, .03f);

  // Roof, with boards along the gables
  auto slopes = [&](float from, float to, float lift, float thick) {
    for (float side : {-1.f, 1.f}) {
      const V2 foot{side * (y + .42f), eaves - .34f + lift};
      s.prism({{0, ridge + lift}, foot, foot + V2{0, thick}, {0, ridge + lift + thick}}, 'x', from, to, .02f);
    }
  };
  s.use(tiles), slopes(-x - .32f, x + .32f, 0, .17f);
  s.tube({{-x - .34f, 0, ridge + .16f}, {x + .34f, 0, ridge + .16f}}, .10f, 6);
  s.use(frame), slopes(-x - .38f, -x - .30f, -.06f, .2f), slopes(x + .30f, x + .38f, -.06f, .2f);
  s.use(brick), s.box({x * .4f, -.6f, eaves}, {x * .4f + .5f, -.1f, ridge + .62f}, .03f);
  s.use(stone), s.box({x * .4f - .07f, -.67f, ridge + .62f}, {x * .4f + .57f, -.03f, ridge + .74f}, .02f);

  auto window = [&](Pose at, bool hasShutters) {
    s.use(frame), s.box({-.42f, -.07f, .85f}, {.42f, 0, 1.8f}, 0, at),
        s.box({-.5f, -.14f, .77f}, {.5f, 0, .86f}, 0, at);
    s.use(pane), s.box({-.33f, -.09f, .94f}, {-.03f, 0, 1.72f}, 0, at),
        s.box({.03f, -.09f, .94f}, {.33f, 0, 1.72f}, 0, at);
    if (!hasShutters) return;
    s.use(shutter);
    for (float side : {-1.f, 1.f}) s.box({side * .6f - .17f, -.08f, .84f}, {side * .6f + .17f, 0, 1.8f}, 0, at);
  };
  constexpr float kStorey = 2.2f;
  for (float floor = 0; floor + 2 < eaves + .4f; floor += kStorey) {
    const float end = floor > 0 ? x - .6f : x - 2.1f;
    for (float at = -x + .95f; at < end; at += 1.75f) window({{at, -y, floor}}, true);
    for (float at = -y + 1.1f; at < y - .6f; at += 1.9f) window({{-x, at, floor}, -90}, false);
  }
  window({{-x, 0, eaves - .55f}, -90, 0, 0, .8f}, false);  // under the ridge

  // The door, with a step and a little roof on two posts
  const float door = x - 1.1f;
  s.use(frame), s.box({door - .55f, -y - .05f, 0}, {door + .55f, -y, 1.95f}, 0);
  s.use(wood), s.box({door - .44f, -y - .08f, .1f}, {door + .44f, -y, 1.85f}, .02f);
  s.use(stone), s.box({door - .7f, -y - .8f, -.3f}, {door + .7f, -y, .12f}, .03f);
  s.use(wood);
  for (float side : {-1.f, 1.f})
    s.tube({{door + side * .62f, -y - .72f, 0}, {door + side * .62f, -y - .72f, 1.85f}}, .05f, 5);
  s.use(tiles),
      s.prism({{-y, 2.25f}, {-y - .95f, 1.82f}, {-y - .95f, 1.92f}, {-y, 2.38f}}, 'x', door - .85f, door + .85f, .01f);
  return s;
}

Solid rubble(float radius, uint32_t colour, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  const int paints[] = {s.addPaint(plain(colour, .03f)), s.addPaint(plain(0x9a9082, .03f)),
                        s.addPaint(plain(0x6c5a4c, .03f))};
  for (int i = 0; i < int(radius * radius * 36); ++i) {
    const float out = rng(), angle = rng(0, 2 * kPi), size = rng(.08f, .27f) * (1.2f - .6f * out);
    const V3 at{std::cos(angle) * out * radius, std::sin(angle) * out * radius, radius * .3f * ramp(.8f, 0, out)};
    s.use(paints[rng.pick(3)]);
    s.box(V3{1, .6f, .5f} * -size, V3{1, .6f, .5f} * size, 0, {at, rng(0, 180), rng(-30, 30), rng(-30, 30)});
  }
  return s;
}

Solid ruin(V3 size, const Paint& walls, uint32_t seed) {
  constexpr float kPiece = .3f, kStorey = 2.3f;
  const float x = size.x / 2, y = size.y / 2;
  Solid s;
  Rng rng(seed);
  coat(s, walls);
  // A wall stands in narrow pieces, each as high as it was left, with gaps for the windows.
  auto wall = [&](Pose from, float length, float kept) {
    for (int i = 0; i * kPiece < length; ++i) {
      const V3 at = from({i * kPiece, 0, 0});
      const float high = size.z * kept * (.14f + .86f * ramp(.25f, .68f, noise(at * .36f, seed))) + rng(-.16f, .16f);
      auto piece = [&](float low, float top) {
        if (top > low) s.box({i * kPiece, -.17f, low}, {(i + 1) * kPiece, .17f, top}, 0, from);
      };
      float low = -.4f;
      for (float sill = .8f; i % 6 >= 3 && sill < high; sill += kStorey) piece(low, sill), low = sill + 1.2f;
      piece(low, high);
    }
  };
  wall({{-x, -y, 0}}, size.x, .9f), wall({{-x, y, 0}}, size.x, 1);
  wall({{-x, -y, 0}, 90}, size.y, 1), wall({{x, -y, 0}, 90}, size.y, 1);
  coat(s, plain(0x30261e, .05f));
  for (int i = 0; i < 4; ++i) s.tube({{rng(-x, x), y, size.z * rng(.2f, .5f)}, {rng(-x, x), rng(-y, 0), .3f}}, .09f, 4);
  for (V3 at : {V3{-x * .4f, 0, 0}, V3{x * .5f, 0, 0}, V3{rng(-x, x), -y, 0}})
    s.add(rubble(y * rng(.7f, 1), 0xa8805c, rng.next()), {at});
  return s;
}

Solid hut(float length) {
  Solid s;
  coat(s, [](V3 p, V3, float) {
    const Rgb sheet = mix(rgb(0x707a68), rgb(0x84583a), ramp(.55f, .75f, cloud({p.x * 1.5f, p.y * .4f, p.z * .4f}, 3)));
    return Finish{sheet * (.6f + .4f * joints(p.x, .3f, .12f)), .25f};
  });
  s.lathe({-length / 2, 0, 0}, {1, 0, 0}, {{0, 2.1f}, {0, 2.3f}, {length, 2.3f}, {length, 0}}, 28);
  coat(s, boards(0xa09470));
  s.lathe({-length / 2 + .1f, 0, 0}, {1, 0, 0}, {{0, 0}, {0, 2.2f}}, 28);
  coat(s, plain(0x24282a));
  for (auto [y, low] : {V2{0, 0}, V2{-1.2f, .8f}, V2{1.2f, .8f}})
    s.box({-length / 2, y - .35f, low}, {-length / 2 + .2f, y + .35f, 1.7f - low * .4f}, 0);
  s.tube({{1, -.6f, 2}, {1, -.6f, 3}}, .09f);
  return s;
}

Solid tent(uint32_t colour) {
  Solid s;
  coat(s, [c = rgb(colour)](V3 p, V3, float edge) {
    return Finish{c * (.7f + .3f * joints(p.x, .9f, .08f)) * (.75f + .5f * noise({p.x * 3, p.y, p.z}, 2) + .3f * edge),
                  .03f};
  });
  s.prism({{-1.4f, -.3f}, {1.4f, -.3f}, {1.3f, .7f}, {0, 1.9f}, {-1.3f, .7f}}, 'x', -1.8f, 1.8f, .05f);
  coat(s, plain(0x282218, 0));
  s.prism({{-.5f, 0}, {.5f, 0}, {0, 1.5f}}, 'x', -1.83f, -1.7f, 0);
  for (float x : {-1.7f, 0.f, 1.7f}) s.tube({{x, -1.3f, .7f}, {x, -2.1f, 0}}, .02f, 4);
  return s;
}

Solid bunker() {
  Solid s;
  coat(s, plain(0x98948a, .05f, 0, .15f));
  s.lathe({}, {0, 0, 1}, {{-.6f, 2.3f}, {.8f, 2}, {.8f, 0}}, 8, .06f);
  s.lathe({}, {0, 0, 1}, {{1.2f, 0}, {1.2f, 2.1f}, {1.6f, 2.1f}, {1.9f, 1.5f}, {1.95f, 0}}, 8, .06f);
  for (int i = 0; i < 4; ++i) s.box({1.4f, -.45f, .7f}, {1.9f, .45f, 1.3f}, .03f, {{}, 90.f * i});
  coat(s, plain(0x141412));
  s.lathe({}, {0, 0, 1}, {{.8f, 1.6f}, {1.2f, 1.6f}}, 8);
  s.tube({{0, 0, 1}, {-2, -2, 1.05f}}, .06f);
  return s;
}

Solid waterTower() {
  Solid s;
  coat(s, bricks(0xa06448));
  s.lathe({}, {0, 0, 1}, {{-.3f, 1.2f}, {2.8f, 1}, {3.2f, 1.5f}}, 16);
  coat(s, boards(0x7c6a50));
  s.lathe({}, {0, 0, 1}, {{3.2f, 1.5f}, {4.7f, 1.5f}}, 16);
  coat(s, wornSteel(0x687068, 2));
  s.lathe({}, {0, 0, 1}, {{4.7f, 1.7f}, {5.5f, 0}}, 16);
  s.tube({{0, 0, 3.3f}, {0, -2.6f, 3.3f}, {0, -2.8f, 2.7f}}, .11f);
  return s;
}

Solid haystack() {
  Solid s;
  coat(s, [](V3 p, V3, float) {
    return Finish{rgb(0xc8a458) * (.5f + noise({p.x * 12, p.y * 12, p.z * 2}, 1)), .03f, 0, 0, .4f};
  });
  s.lathe({}, {0, 0, 1}, {{-.2f, .9f}, {.5f, 1.05f}, {1, .95f}, {1.5f, .6f}, {1.9f, .06f}, {2.4f, .03f}}, 16);
  return s;
}

// ---- Smaller things

Solid fence(float length, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  coat(s, plain(0x8c785c, .05f, 0, .2f));
  for (float x = -length / 2; x < length / 2; x += 1.5f) {
    s.tube({{x, 0, -.4f}, {x + rng(-.1f, .1f), rng(-.1f, .1f), 1.05f}}, .07f, 5);
    for (float z : {.4f, .85f})
      if (x + 1.5f < length / 2 && rng.chance(.85f))
        s.tube({{x, 0, z}, {x + 1.5f, 0, rng.chance(.9f) ? z : 0}}, .045f, 4);
  }
  return s;
}

Solid telegraphPole(float toNext) {
  Solid s;
  coat(s, timber());
  s.tube({{0, 0, -.5f}, {0, 0, 4.2f}}, .09f), s.box({-.05f, -.7f, 3.7f}, {.05f, .7f, 3.84f}, 0);
  coat(s, plain(0x303030));
  for (float y : {-.6f, .6f}) {
    std::vector<V3> wire;
    for (float t = 0; t < 1.01f; t += .1f) wire.push_back({toNext * t, y, 3.9f - 2 * t * (1 - t)});
    s.tube(wire, .014f, 4);
  }
  return s;
}

Solid streetLamp() {
  Solid s;
  coat(s, plain(0x2c3430, .4f));
  s.lathe({}, {0, 0, 1}, {{0, .17f}, {.6f, .12f}, {.7f, .06f}, {2.8f, .05f}}, 8);
  s.lathe({}, {0, 0, 1}, {{3.2f, .28f}, {3.45f, 0}}, 6);
  coat(s, plain(0xe8e0b8, .6f));
  s.lathe({}, {0, 0, 1}, {{2.8f, .1f}, {3.2f, .21f}}, 6);
  return s;
}

Solid tankTrap() {
  Solid s;
  coat(s, wornSteel(0x605850, 1));
  for (float yaw : {0.f, 120.f, 240.f}) s.box({-.95f, -.07f, -.07f}, {.95f, .07f, .07f}, .02f, {{0, 0, .52f}, yaw, 36});
  return s;
}

Solid sandbags() {
  Solid s;
  coat(s, plain(0xb0a078, .03f, 0, .2f));
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 8 - row; ++i) {
      const float angle = (i + row * .5f - 3.5f) * .38f;
      s.loft({{0, 0, .3f, .3f, .17f, 2.6f}, {.12f, 0, .35f, .35f, .22f, 2.6f}, {.24f, 0, .26f, .26f, .14f, 2.4f}}, 12,
             {{1.8f * std::sin(angle), 1.2f - 1.8f * std::cos(angle), row * .22f}, angle * 180 / kPi});
    }
  return s;
}

Solid stores(uint32_t seed) {
  Solid s;
  Rng rng(seed);
  for (int i = 0; i < 6; ++i) {
    const V3 at{i / 2 * 1.1f - 1.1f + rng(-.1f, .1f), i % 2 * 1.f - .5f + rng(-.1f, .1f), 0};
    s.add(buildThing(rng.chance(.5f) ? "drum" : "crate", 1, rng.next()), {at, rng(-20, 20), 0, 0, .5f});
  }
  return s;
}

Solid boat(uint32_t colour) {
  Solid s;
  auto gunwale = [](float t, float side) {
    return V3{3.8f * t - 1.9f, side * .7f * std::sin(kPi * (.22f + .78f * t)), .35f + .2f * t * t};
  };
  const int outside = s.addPaint(plain(colour)), inside = s.addPaint(plain(0xa08458));
  for (int i = 0; i < 10; ++i)
    for (float side : {-1.f, 1.f}) {
      const V3 a = gunwale(i / 10.f, side), b = gunwale((i + 1) / 10.f, side), keel{.9f, .7f, .05f},
               middle{.9f, 0, .05f};
      s.use(outside), s.quad(a, b, b * keel, a * keel);
      s.use(inside), s.quad(a * keel, b * keel, b * middle, a * middle), s.tube({a, b}, .05f, 4);
      if (i % 3 == 0) s.box({a.x, -std::fabs(a.y), .24f}, {a.x + .25f, std::fabs(a.y), .3f}, 0);
    }
  return s;
}

Solid jetty(float length) {
  Solid s;
  Rng rng(1);
  for (float x = -length / 2; x < length / 2; x += .36f) {
    coat(s, plain(rng.chance(.5f) ? 0x94805f : 0x7c6a50, .05f));
    s.box({x, rng(-1, -.85f), .5f}, {x + .3f, rng(.85f, 1), .58f}, .01f);
  }
  for (float x = -length / 2; x < length / 2 + .1f; x += length / 4)
    for (float y : {-.9f, .9f}) s.tube({{x, y, -.5f}, {x, y, .95f}}, .1f);
  return s;
}

// ---- The railway

Solid rails(float length) {
  Solid s;
  const int sleepers = int(length / .7f);
  coat(s, plain(0x54422e, .05f));
  for (int i = 0; i < sleepers; ++i)
    s.box({-.14f, -1.15f, -.1f}, {.14f, 1.15f, .08f}, 0, {{length * ((i + .5f) / sleepers - .5f), 0, 0}});
  coat(s, [](V3, V3 n, float) { return Finish{rgb(n.z > .5f ? 0xd0d4d8 : 0x5c3c28), .3f}; });
  for (float y : {-.72f, .72f}) s.box({-length / 2, y - .055f, 0}, {length / 2, y + .055f, .22f}, 0);
  return s;
}

Solid wagon(Load load, uint32_t colour) {
  Solid s;
  coat(s, iron());
  s.box({-3, -1.05f, .85f}, {3, 1.05f, 1.08f}, .03f);
  for (float y : {-.75f, .75f}) {
    s.tube({{-3.35f, y, .95f}, {3.35f, y, .95f}}, .1f);
    for (float x : {-1.9f, 1.9f})
      s.lathe({x, y - .1f, .62f}, {0, 1, 0}, {{0, 0}, {0, .44f}, {.2f, .44f}, {.2f, 0}}, 14);
  }
  const float high = load == Load::Closed ? 2.8f : load == Load::Logs ? 2.2f : 1.6f;
  for (float x : {-2.85f, -1.8f, -.7f, .7f, 1.8f, 2.85f})
    for (float y : {-1.08f, 1.08f}) s.box({x - .05f, y - .05f, 1}, {x + .05f, y + .05f, high}, 0);
  switch (load) {
    case Load::Closed:
      coat(s, boards(colour));
      s.box({-2.9f, -1.05f, 1.08f}, {2.9f, 1.05f, high}, .02f);
      coat(s, wornSteel(0x80827c, 5));
      s.prism({{-1.18f, high}, {1.18f, high}, {.55f, high + .3f}, {-.55f, high + .3f}}, 'x', -3.05f, 3.05f, .04f);
      break;
    case Load::Oil:
      coat(s, wornSteel(colour, 6));
      s.lathe({0, 0, 2}, {1, 0, 0}, {{-2.9f, 0}, {-2.8f, .6f}, {-2.5f, .98f}, {2.5f, .98f}, {2.8f, .6f}, {2.9f, 0}},
              20);
      s.lathe({0, 0, 2.8f}, {0, 0, 1}, {{0, .4f}, {.45f, .4f}, {.55f, 0}}, 12);
      break;
    case Load::Logs:
      coat(s, [=](V3 p, V3 n, float) {
        return Finish{rgb(std::fabs(n.x) > .7f ? 0xd8b880 : colour) * (.6f + .8f * noise({p.x, p.y * 8, p.z * 8}, 1)),
                      .03f};
      });
      for (int i = 0; i < 7; ++i) {
        const V3 middle{i % 3 * .12f, i < 4 ? i * .5f - .75f : i * .5f - 2.5f, i < 4 ? 1.33f : 1.77f};
        s.tube({middle - V3{2.8f, 0, 0}, middle + V3{2.6f, 0, 0}}, .26f, 10);
      }
  }
  return s;
}

Solid snowedOn(Solid s) {
  for (Paint& paint : s.paints)
    paint = [bare = std::move(paint)](V3 p, V3 n, float edge) {
      Finish f = bare(p, n, edge);
      f.colour = mix(f.colour, rgb(0xeef2f8), ramp(.58f, .7f, n.z + .4f * (noise(p * 2.5f, 9) - .5f)));
      return f;
    };
  return s;
}
}  // namespace scenery
