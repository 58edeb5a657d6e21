#include "places/Scenery.h"

#include "drawing/Brush.h"
#include "drawing/Paints.h"
#include "things/Things.h"

namespace scenery {
namespace {
void coat(Solid& s, Paint paint) { s.use(s.addPaint(std::move(paint))); }
Paint timber() { return plain(0x6c563c, .05f, 0, .2f); }
Paint iron() { return wornSteel(0x44443f, 3); }

// 0 in a joint, 1 between two joints, which lie `every` metres apart.
float joints(float at, float every, float width) { return ramp(0, width, std::fabs(std::remainder(at, every))); }

// One colour, which is darker or lighter on each triangle: the triangle's `edge` tells how much.
Paint foliage(uint32_t colour) {
  return [c = rgb(colour)](V3, V3, float shade) { return Finish{.colour = c * (.55f + .8f * shade), .gloss = .04f}; };
}

Paint sunnyLeaves(Rgb colour) {  // warm where they are bright
  return [=](V3, V3, float shade) {
    return Finish{
        .colour = colour * mix(Rgb{.40f, .43f, .44f}, Rgb{1.95f, 1.55f, .95f}, shade), .gloss = .04f, .glow = .12f};
  };
}
}  // namespace

// ---- What grows

Solid leafyTree(float height, uint32_t leaves, uint32_t seed, float detail) {
  struct Kind {
    float wide, low;
    Rgb tint;
  };
  static const Kind kinds[] = {{.34f, .20f, {1, 1, 1}},  // a lime; the others are an oak, an ash and a birch
                               {.42f, .17f, {.84f, .88f, .82f}},
                               {.30f, .24f, {1.05f, .96f, .8f}},
                               {.24f, .26f, {1.2f, 1.1f, .95f}}};
  constexpr int kBoughs = 19;
  Rng rng(seed);
  const Kind& kind = kinds[rng.pick(4)];
  Solid s;
  coat(s, timber());
  s.lathe({}, kUp, {{-.2f, .04f * height}, {.06f * height, .026f * height}, {.8f * height, .006f * height}}, 7);
  struct Spray {
    V3 at;
    float size;
  };
  std::vector<Spray> sprays;
  for (int i = 0; i < kBoughs; ++i) {
    const float up = (i + .5f) / kBoughs, angle = i * 2.4f + rng(-.4f, .4f);
    const float reach = kind.wide * std::sqrt(std::sin(kPi * (.16f + .8f * up))) * rng(.5f, 1.12f);
    const V3 from{0, 0, kind.low + .45f * up}, out{std::cos(angle) * reach, std::sin(angle) * reach, .10f + .18f * up};
    const V3 bend = (from + out * .5f - V3{0, 0, .02f}) * height, end = (from + out) * height;
    if (detail > 1) s.tube({from * height, bend, mix(bend, end, .8f)}, .0035f * height, 4);
    sprays.push_back({end, rng(.10f, .15f)}), sprays.push_back({bend + V3{0, 0, .05f * height}, rng(.09f, .13f)});
  }
  coat(s, sunnyLeaves(rgb(leaves) * kind.tint));
  for (const Spray& spray : sprays)
    for (int i = 0; i < 95 * detail; ++i) {
      const bool isInner = i % 6 == 0;  // inner leaves are large and dark, or one would look through the tree
      const float r = spray.size * height, leaf = (isInner ? .024f : .009f) * height / std::sqrt(detail);
      const V3 way = unit({rng(-1, 1), rng(-1, 1), rng(-.7f, 1)}) * (isInner ? rng(0, .6f) : std::sqrt(rng(.2f, 1.2f)));
      const V3 at = spray.at + way * V3{r, r, .62f * r}, a = unit({rng(-1, 1), rng(-1, 1), rng(-.5f, .5f)}) * leaf;
      const V3 b = unit(cross(a, {rng(-1, 1), rng(-1, 1), 1})) * (leaf * (isInner ? 2 : 3.2f));
      const V3 n = unit(way * .7f + unit(at - V3{0, 0, .5f * height}) * .8f + V3{0, 0, .3f});
      const float shade = .45f * (at.z / height - .35f) + .22f * way.z + rng(0, .4f);
      s.triSmooth(at - a, at + a, at + b, n, n, n, isInner ? .05f : clamp01(shade));
    }
  return s;
}

Solid bush(float height, uint32_t leaves, uint32_t seed) {  // the crown of a tree
  Solid s;
  s.add(leafyTree(1.7f * height, leaves, seed), {{0, 0, -.7f * height}});
  std::erase_if(s.tris, [](const Tri& t) { return std::min({t.p[0].z, t.p[1].z, t.p[2].z}) < 0; });
  return s;
}

Solid fir(float height, uint32_t seed, float detail) {
  Solid s;
  Rng rng(seed);
  coat(s, timber());
  s.lathe({}, kUp, {{0, .03f * height}, {height * .9f, 0}}, 6);
  coat(s, foliage(blend(0x34503c, 0x4c5c38, rng())));
  for (int i = 0; i < 1000 * detail; ++i) {  // hanging twigs, in tiers
    const float down = (1 + int(13.99f * std::sqrt(rng())) + rng(-.25f, .25f)) / 14, angle = rng(0, 2 * kPi);
    const float reach = height * (.015f + .20f * down) * rng(.5f, 1.1f);
    const V3 out{std::cos(angle), std::sin(angle), 0},
        side = V3{-out.y, out.x, 0} * (height * .016f / std::sqrt(detail));
    const V3 root{0, 0, height * (1.04f - .84f * down)}, tip = root + out * reach - V3{0, 0, height * .09f};
    const V3 widest = mix(root, tip, .68f) + V3{0, 0, height * .015f}, n = unit(out + V3{0, 0, rng(.5f, 1.6f)});
    const float shade = rng(.1f, .45f);
    s.triSmooth(root, widest - side, widest + side, n, n, n, shade);
    s.triSmooth(tip, widest + side, widest - side, out, n, n, shade + .2f);
  }
  return s;
}

Solid deadTree(float height, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  coat(s, timber());
  const std::function<void(V3, V3, float, int)> bough = [&](V3 from, V3 way, float length, int forks) {
    const float thick = .07f * length;
    s.lathe(from, way, {{0, thick}, {length, forks > 0 ? .6f * thick : 0}}, 5);
    for (int i = 0; i < (forks > 0 ? 3 : 0); ++i) {
      const V3 aside{rng(-1, 1), rng(-1, 1), rng(-.3f, .5f)};
      bough(from + way * (length * rng(.55f, .97f)), unit(way + aside * .9f), length * rng(.45f, .75f), forks - 1);
    }
  };
  bough({0, 0, -.2f}, unit({rng(-.1f, .1f), rng(-.1f, .1f), 1}), .5f * height, 3);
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
  const V3 up = kUp;
  for (int i = 0; i < 12; ++i) {
    const V3 root{rng(-.15f, .15f), rng(-.15f, .15f), 0}, side{.035f, -.025f, 0};
    s.triSmooth(root - side, root + side, root * 2.6f + up * (height * rng(.5f, 1)), up, up, up, rng(.3f, 1));
  }
  return s;
}

void rock(Solid& solid, V3 at, float size, int paint, uint32_t seed) {
  Rng rng(seed);
  std::vector<Solid::Plane> planes;
  for (int i = 0; i < 13; ++i) {
    const float up = rng(-.3f, 1), turn = rng(0, 6.283f), out = std::sqrt(1 - up * up);
    const V3 n{out * std::cos(turn), out * std::sin(turn), up};
    planes.push_back({n, size * rng(.7f, 1.f) * (up > .6f ? .6f : 1) + dot(n, at)});
  }
  for (V3 n : {V3{1, 0, 0}, V3{-1, 0, 0}, V3{0, 1, 0}, V3{0, -1, 0}, kUp})
    planes.push_back({n, size * (n.z > 0 ? .62f : 1.05f) + dot(n, at)});
  planes.push_back({-kUp, size * .3f - at.z});
  solid.use(paint).convex(planes, size * .08f);
}

Solid boulder(float size, uint32_t colour, uint32_t seed) {
  Solid s;
  rock(s, {}, size, s.addPaint(plain(colour, .05f, 0, .2f)), seed);
  return s;
}

// ---- Buildings

// Rain runs down walls, and splashes earth on their feet.
Rgb weathered(Rgb wall, V3 p) {
  const float streak = cloud({p.x * 2.2f, p.y * 2.2f, p.z * .3f}, 8, 3);
  return wall * ((.55f + .8f * streak) * mix(.6f, 1.f, ramp(-.1f, 1.3f, p.z + streak - .5f)));
}

Paint bricks(uint32_t colour) {
  return [c = mix(rgb(colour), rgb(0x6c5c50), .35f)](V3 p, V3, float) {
    const int course = int(std::floor(p.z / .11f));
    const float tone = lattice(int(std::floor((p.x + p.y) / .3f + course * .5f)), course, 0, 1);
    return Finish{.colour = weathered(c, p) * (.86f + .28f * tone) * (.75f + .25f * joints(p.z, .11f, .03f)),
                  .gloss = .04f};
  };
}

Paint plaster(uint32_t colour) {
  return [c = mix(rgb(colour), rgb(0x989080), .3f), under = bricks(0x9c5c44)](V3 p, V3 n, float edge) {
    const float fallen = cloud(p * .8f, 5, 4);
    if (fallen > .64f) return under(p, n, edge);
    return Finish{.colour = weathered(c, p) * (1 - .4f * ramp(.60f, .64f, fallen)), .gloss = .04f};
  };
}

Paint boards(uint32_t colour) {
  return [c = rgb(colour)](V3 p, V3, float edge) {
    const float grain = noise({p.x * .6f, p.y * .6f, std::floor(p.z / .22f) * 3}, 4);
    const Rgb worn = weathered(c, p) * (.7f + .6f * grain + .3f * edge) * (.45f + .55f * joints(p.z, .22f, .05f));
    return Finish{.colour = worn, .gloss = .06f};
  };
}

Paint lamplight() {  // behind panes
  return [](V3 p, V3, float) {
    const Rgb light = mix(rgb(0xc84c10), rgb(0xf09038), noise(p * 1.7f, 3));
    return Finish{.colour = light, .gloss = 0, .glow = 1 + 1.5f * noise(p * 2.3f, 4)};
  };
}

Solid house(V3 size, const Paint& walls, uint32_t roof, bool isLit) {
  const float x = size.x / 2, y = size.y / 2, eaves = size.z, ridge = eaves + y * .85f;
  Solid s;
  const int wall = s.addPaint(walls), brick = s.addPaint(bricks(0x9c5c44)), frame = s.addPaint(plain(0x9c9482)),
            pane = s.addPaint(isLit ? lamplight() : plain(0x202a30, .6f)), wood = s.addPaint(boards(0x6c563c)),
            stone = s.addPaint(plain(0x8c8678, .04f, 0, .25f)),
            shutter = s.addPaint(boards(roof & 0x400000 ? 0x50604c : 0x5c6870));
  const int tiles = s.addPaint([c = rgb(roof)](V3 p, V3, float edge) {
    const int course = int(std::floor(p.z / .11f));
    const float tile = lattice(int(std::floor(p.x / .2f + course * .5f)), course, 0, 7);
    const float laid = joints(p.z, .11f, .05f) * (.7f + .3f * joints(p.x + course * .1f, .2f, .03f));
    Rgb worn = mix(c, Rgb{luma(c), luma(c), luma(c)} * Rgb{1.1f, 1, .85f}, .25f + .5f * cloud(p * .9f, 4, 3));
    worn = mix(worn, rgb(0x505438), .6f * ramp(.52f, .76f, cloud(p * 1.3f, 9, 5)));  // moss
    return Finish{.colour = worn * ((.85f + .35f * tile * tile) * (.5f + .55f * laid) + .2f * edge), .gloss = .08f};
  });

  s.use(wall).prism({{-y, -.5f}, {y, -.5f}, {y, eaves}, {0, ridge}, {-y, eaves}}, 'x', -x, x, .03f);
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
  s.use(brick).box({x * .4f, -.6f, eaves}, {x * .4f + .5f, -.1f, ridge + .62f}, .03f);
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
  s.use(frame).box({door - .55f, -y - .05f, 0}, {door + .55f, -y, 1.95f}, 0);
  s.use(wood).box({door - .44f, -y - .08f, .1f}, {door + .44f, -y, 1.85f}, .02f);
  s.use(stone).box({door - .7f, -y - .8f, -.3f}, {door + .7f, -y, .12f}, .03f);
  s.use(wood);
  for (float side : {-1.f, 1.f})
    s.tube({{door + side * .62f, -y - .72f, 0}, {door + side * .62f, -y - .72f, 1.85f}}, .05f, 5);
  s.use(tiles).prism({{-y, 2.25f}, {-y - .95f, 1.82f}, {-y - .95f, 1.92f}, {-y, 2.38f}}, 'x', door - .85f, door + .85f,
                     .01f);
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
    s.use(paints[rng.pick(3)])
        .box(V3{1, .6f, .5f} * -size, V3{1, .6f, .5f} * size, 0, {at, rng(0, 180), rng(-30, 30), rng(-30, 30)});
  }
  return s;
}

Solid hall(V3 size, const Paint& walls, uint32_t roof) {
  const float x = size.x / 2, y = size.y / 2, eaves = size.z, ridge = eaves + y * .6f;
  const int windows = int(x / 1.4f + .5f);
  const auto along = [=](float window) { return x * (2 * window / windows - 1); };
  Solid s;
  coat(s, walls);
  s.prism({{-y, -.5f}, {y, -.5f}, {y, eaves}, {0, ridge}, {-y, eaves}}, 'x', -x, x, .03f);
  for (int i = 0; i <= windows; ++i) s.box({along(i) - .2f, -y - .16f, -.4f}, {along(i) + .2f, -y, eaves}, .02f);

  coat(s, [c = rgb(roof)](V3 p, V3, float) {
    const Rgb sheet = mix(c, rgb(0x70482c), ramp(.5f, .7f, cloud({p.x * .8f, p.y * .3f, 0}, 3, 4)));
    return Finish{.colour = sheet * (.65f + .35f * joints(p.x, .35f, .1f)), .gloss = .2f};
  });
  for (float side : {-1.f, 1.f}) {
    const V2 foot{side * (y + .4f), eaves - .2f};
    s.prism({{0, ridge + .02f}, foot, foot + V2{0, .14f}, {0, ridge + .16f}}, 'x', -x - .3f, x + .3f, .02f);
  }
  s.box({-x * .6f, -.5f, ridge - .3f}, {x * .6f, .5f, ridge + .6f}, .05f);

  coat(s, [](V3 p, V3, float) {  // panes, some of them broken
    const float pane = lattice(int(std::floor(p.x / .3f)), int(std::floor(p.z / .34f)), 0, 3);
    const float bars = joints(p.x, .3f, .04f) * joints(p.z, .34f, .04f);
    return Finish{.colour = mix(rgb(0x201c18), pane > .75f ? rgb(0x101214) : rgb(0x505c60) * (.6f + pane), bars),
                  .gloss = .5f * bars};
  });
  for (int i = 0; i < windows; ++i) s.box({along(i + .2f), -y - .04f, 1}, {along(i + .8f), -y, eaves - .7f}, 0);
  for (float at : {-y * .5f, y * .5f}) s.box({-x - .04f, at - .6f, 1}, {x + .04f, at + .6f, eaves - .7f}, 0);
  return s;
}

Solid ruin(V3 size, const Paint& walls, uint32_t seed) {
  constexpr float kPiece = .24f, kStorey = 2.3f, kThick = .24f;
  const float x = size.x / 2, y = size.y / 2;
  Solid s;
  Rng rng(seed);
  coat(s, [walls](V3 p, V3 n, float edge) {  // with soot
    Finish f = walls(p, n, edge);
    f.colour = mix(f.colour, rgb(0x28221e), .75f * ramp(.48f, .72f, cloud({p.x * .5f, p.y * .5f, p.z * .35f}, 4, 4)));
    return f;
  });
  const auto kept = [&](V3 at) {  // how high a wall was left
    return size.z * (.12f + .88f * ramp(.25f, .66f, noise(at * .32f, seed))) +
           1.3f * (noise(at * 1.4f, seed + 1) - .5f);
  };
  // A wall stands in narrow pieces, with gaps for the windows.
  const auto wall = [&](Pose from, float length) {
    for (int i = 0; i * kPiece < length; ++i) {
      const float high = kept(from({i * kPiece, 0, 0})) + rng(-.12f, .12f);
      const auto piece = [&](float low, float top) {
        if (top > low) s.box({i * kPiece, -kThick, low}, {(i + 1) * kPiece, kThick, top}, 0, from);
      };
      float low = -.4f;
      for (float sill = .8f; i % 9 >= 5 && sill < high; sill += kStorey) piece(low, sill), low = sill + 1.3f;
      piece(low, high);
    }
  };
  wall({{-x, -y, 0}}, size.x), wall({{-x, y, 0}}, size.x);
  wall({{-x, -y, 0}, 90}, size.y), wall({{x, -y, 0}, 90}, size.y);
  for (float z = kStorey; z < size.z; z += kStorey)  // what is left of the floors along one wall
    for (float at = -x; at < x; at += kPiece)
      if (const V3 foot{at, y, 0}; kept(foot) > z)
        s.box({at, y - size.y * ramp(.3f, .8f, noise({at * .7f, z, 0}, seed)) - rng(0, .3f), z - .22f},
              {at + kPiece, y, z}, 0);
  coat(s, plain(0x30261e, .05f));
  for (int i = 0; i < 7; ++i) s.tube({{rng(-x, x), y, size.z * rng(.2f, .6f)}, {rng(-x, x), rng(-y, 0), .3f}}, .08f, 4);
  for (V3 at : {V3{-x * .6f, -y, 0}, V3{x * .5f, -y * .8f, 0}, V3{x, 0, 0}, V3{rng(-x, x), -y, 0}})
    s.add(rubble(y * rng(.5f, .9f), 0x84705c, rng.next()), {at});
  return s;
}

Solid hut(float length) {
  Solid s;
  coat(s, [](V3 p, V3, float) {
    const Rgb sheet = mix(rgb(0x707a68), rgb(0x84583a), ramp(.55f, .75f, cloud({p.x * 1.5f, p.y * .4f, p.z * .4f}, 3)));
    return Finish{.colour = sheet * (.6f + .4f * joints(p.x, .3f, .12f)), .gloss = .25f};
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
    return Finish{
        .colour = c * (.7f + .3f * joints(p.x, .9f, .08f)) * (.75f + .5f * noise({p.x * 3, p.y, p.z}, 2) + .3f * edge),
        .gloss = .03f};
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
  s.lathe({}, kUp, {{-.6f, 2.3f}, {.8f, 2}, {.8f, 0}}, 8, .06f);
  s.lathe({}, kUp, {{1.2f, 0}, {1.2f, 2.1f}, {1.6f, 2.1f}, {1.9f, 1.5f}, {1.95f, 0}}, 8, .06f);
  for (int i = 0; i < 4; ++i) s.box({1.4f, -.45f, .7f}, {1.9f, .45f, 1.3f}, .03f, {{}, 90.f * i});
  coat(s, plain(0x141412));
  s.lathe({}, kUp, {{.8f, 1.6f}, {1.2f, 1.6f}}, 8);
  s.tube({kUp, {-2, -2, 1.05f}}, .06f);
  return s;
}

Solid waterTower() {
  Solid s;
  coat(s, bricks(0xa06448));
  s.lathe({}, kUp, {{-.3f, 1.2f}, {2.8f, 1}, {3.2f, 1.5f}}, 16);
  coat(s, boards(0x7c6a50));
  s.lathe({}, kUp, {{3.2f, 1.5f}, {4.7f, 1.5f}}, 16);
  coat(s, wornSteel(0x687068, 2));
  s.lathe({}, kUp, {{4.7f, 1.7f}, {5.5f, 0}}, 16);
  s.tube({{0, 0, 3.3f}, {0, -2.6f, 3.3f}, {0, -2.8f, 2.7f}}, .11f);
  return s;
}

Solid haystack() {
  Solid s;
  Rng rng(7);
  coat(s, [](V3 p, V3, float straw) {
    const float fine = noise({p.x * 38, p.y * 38, p.z * 3}, 1), lumps = cloud({p.x * 2, p.y * 2, p.z * 4}, 2, 2);
    return Finish{.colour = rgb(0xa88c50) * (.4f + .35f * fine + .45f * lumps + .25f * straw), .gloss = .03f};
  });
  const auto wide = [](float z) { return 1.5f * std::sqrt(1 - z * z / 6.4f); };
  std::vector<V2> outline;
  for (float z = 0; z < 2.51f; z += .25f) outline.push_back({z, .98f * wide(z)});
  s.lathe({}, kUp, outline, 24);
  for (int i = 0; i < 1800; ++i) {  // straws that hang down, too close to the stack for a shadow
    const float z = rng(.2f, 2.5f), turn = rng(0, 2 * kPi);
    const V3 out{std::cos(turn), std::sin(turn), 0}, side = V3{-out.y, out.x, 0} * .012f;
    const V3 root = out * wide(z) + V3{0, 0, z}, n = unit(out + V3{0, 0, .2f + .3f * z});
    const V3 tip = root + out * rng(0, .05f) + side * rng(-5, 5) - V3{0, 0, rng(.15f, .4f)};
    s.triSmooth(root - side, root + side, tip, n, n, n, rng());
  }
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
  s.lathe({}, kUp, {{0, .17f}, {.6f, .12f}, {.7f, .06f}, {2.8f, .05f}}, 8);
  s.lathe({}, kUp, {{3.2f, .28f}, {3.45f, 0}}, 6);
  coat(s, plain(0xe8e0b8, .6f));
  s.lathe({}, kUp, {{2.8f, .1f}, {3.2f, .21f}}, 6);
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
  coat(s, [](V3 p, V3, float) {
    return Finish{.colour = weathered(rgb(0xa8986c), p * 1.5f), .gloss = .03f, .rough = .3f};
  });
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 8 - row; ++i) {
      const float angle = (i + row * .5f - 3.5f) * .38f;
      s.loft({{0, 0, .26f, .26f, .13f, 2.5f},
              {.05f, 0, .33f, .33f, .2f, 2.7f},
              {.12f, 0, .36f, .36f, .23f, 2.8f},
              {.19f, 0, .33f, .33f, .2f, 2.7f},
              {.25f, 0, .22f, .22f, .1f, 2.3f}},
             20, {{1.8f * std::sin(angle), 1.2f - 1.8f * std::cos(angle), row * .22f}, angle * 180 / kPi});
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
      s.use(outside).quad(a, b, b * keel, a * keel);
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
  coat(s, [](V3, V3 n, float) { return Finish{.colour = rgb(n.z > .5f ? 0xd0d4d8 : 0x5c3c28), .gloss = .3f}; });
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
  const float high = load == Load::Closed ? 2.8f : load == Load::Oil ? 1.6f : 2.2f;
  for (float x : {-2.85f, -1.8f, -.7f, .7f, 1.8f, 2.85f})
    for (float y : {-1.08f, 1.08f}) s.box({x - .05f, y - .05f, 1}, {x + .05f, y + .05f, high}, 0);
  switch (load) {
    case Load::Closed:
      coat(s, boards(colour));
      s.box({-2.9f, -1.05f, 1.08f}, {2.9f, 1.05f, high}, .02f);
      coat(s, wornSteel(0x80827c, 5));
      s.prism({{-1.18f, high}, {1.18f, high}, {.55f, high + .3f}, {-.55f, high + .3f}}, 'x', -3.05f, 3.05f, .04f);
      break;
    case Load::Open:
      coat(s, boards(colour));
      s.box({-2.9f, -1.05f, 1.08f}, {2.9f, 1.05f, high - .1f}, .02f);
      break;
    case Load::Oil:
      coat(s, wornSteel(colour, 6));
      s.lathe({0, 0, 2}, {1, 0, 0}, {{-2.9f, 0}, {-2.8f, .6f}, {-2.5f, .98f}, {2.5f, .98f}, {2.8f, .6f}, {2.9f, 0}},
              20);
      s.lathe({0, 0, 2.8f}, kUp, {{0, .4f}, {.45f, .4f}, {.55f, 0}}, 12);
      break;
    case Load::Logs:
      coat(s, [=](V3 p, V3 n, float) {
        return Finish{
            .colour = rgb(std::fabs(n.x) > .7f ? 0xd8b880 : colour) * (.6f + .8f * noise({p.x, p.y * 8, p.z * 8}, 1)),
            .gloss = .03f};
      });
      for (int i = 0; i < 7; ++i) {
        const V3 middle{i % 3 * .12f, i < 4 ? i * .5f - .75f : i * .5f - 2.5f, i < 4 ? 1.33f : 1.77f};
        s.tube({middle - V3{2.8f, 0, 0}, middle + V3{2.6f, 0, 0}}, .26f, 10);
      }
  }
  return s;
}

Solid snowedOn(Solid s, float flat) {
  for (Paint& paint : s.paints)
    paint = [bare = std::move(paint), flat](V3 p, V3 n, float edge) {
      Finish f = bare(p, n, edge);
      if (f.glow > 0) return f;  // snow melts on what glows
      f.colour = mix(f.colour, rgb(0xeef2f8), ramp(flat, flat + .12f, n.z + .4f * (noise(p * 2.5f, 9) - .5f)));
      return f;
    };
  return s;
}
}  // namespace scenery
