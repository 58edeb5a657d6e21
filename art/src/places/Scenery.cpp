/*
 * Builds the smaller things of a landscape out of simple bodies: lathed outlines, tubes, boxes and
 * prisms, each with a paint that computes its colour from place and normal. Those with random
 * parts take them from a seeded or fixed generator, so the same arguments give the same thing
 * again. A wagon gets its frame and wheels first and its goods from load(), while snowedOn() works
 * on any finished solid by wrapping its paints and leaves the shape alone.
 */
#include "places/Scenery.h"

#include "drawing/Paints.h"
#include "things/Things.h"

namespace scenery {
namespace {
// The goods rest on the wagon's bed, whose top is at z = 1.08, and stay within its half width of
// 1.05 save for the roof, which overhangs. `high` counts just for closed and open wagons.
void load(Solid& s, Load goods, uint32_t colour, float high) {
  const auto body = [&](float top) { s.use(boards(colour)).box({-2.9f, -1.05f, 1.08f}, {2.9f, 1.05f, top}, .02f); };
  switch (goods) {
    case Load::Closed:
      body(high), s.use(wornSteel(0x80827c, 5));
      s.prism({{-1.18f, high}, {1.18f, high}, {.55f, high + .3f}, {-.55f, high + .3f}}, 'x', -3.05f, 3.05f, .04f);
      break;
    case Load::Open:
      body(high - .1f);
      break;
    case Load::Oil:
      s.use(wornSteel(colour, 6));
      s.lathe({0, 0, 2}, {1, 0, 0}, {{-2.9f, 0}, {-2.8f, .6f}, {-2.5f, .98f}, {2.5f, .98f}, {2.8f, .6f}, {2.9f, 0}},
              20);
      s.lathe({0, 0, 2.8f}, kUp, {{0, .4f}, {.45f, .4f}, {.55f, 0}}, 12);
      break;
    case Load::Logs:
      s.use([=](V3 p, V3 n, float) {  // pale where they were cut
        const Rgb log = rgb(std::fabs(n.x) > .7f ? 0xd8b880 : colour) * (.6f + .8f * noise({p.x, p.y * 8, p.z * 8}, 1));
        return Finish{.colour = log, .gloss = .03f};
      });
      // Four logs lie at y = -.75 to .75 and three above them at -.5, 0 and .5, in the gaps. The
      // shift by i % 3 keeps their ends from lining up.
      for (int i = 0; i < 7; ++i) {
        const V3 middle{i % 3 * .12f, i < 4 ? i * .5f - .75f : i * .5f - 2.5f, i < 4 ? 1.33f : 1.77f};
        s.tube({middle - V3{2.8f, 0, 0}, middle + V3{2.6f, 0, 0}}, .26f, 10);
      }
  }
}
}  // namespace

Solid haystack() {
  Rng rng(7);
  Solid s([](V3 p, V3, float straw) {
    const float fine = noise({p.x * 38, p.y * 38, p.z * 3}, 1), lumps = cloud({p.x * 2, p.y * 2, p.z * 4}, 2, 2);
    return Finish{.colour = rgb(0xa88c50) * (.4f + .35f * fine + .45f * lumps + .25f * straw), .gloss = .03f};
  });
  // The radius shrinks from 1.5 at the ground to .23 at z = 2.5. Beyond 2.53 the root would be of
  // a negative number, so nothing may ask for more height.
  const auto wide = [](float z) { return 1.5f * std::sqrt(1 - z * z / 6.4f); };
  std::vector<V2> outline;
  for (float z = 0; z < 2.51f; z += .25f) outline.push_back({z, .98f * wide(z)});
  s.lathe({}, kUp, outline, 24);
  for (int i = 0; i < 1800; ++i) {  // straws that hang down, too close to the stack for a shadow
    const float z = rng(.2f, 2.5f), turn = rng(0, 2 * kPi);
    const V3 out = around(turn), side = V3{-out.y, out.x, 0} * .012f;
    // Roots sit on the full radius while the body has .98 of it, so the straws lie just outside.
    // Normals lean upwards more towards the top, and shade the straws like the stack's own
    // surface.
    const V3 root = out * wide(z) + V3{0, 0, z}, n = unit(out + V3{0, 0, .2f + .3f * z});
    const V3 tip = root + out * rng(0, .05f) + side * rng(-5, 5) - V3{0, 0, rng(.15f, .4f)};
    s.triSmooth(root - side, root + side, tip, n, n, n, rng());
  }
  return s;
}

Solid fence(float length, uint32_t seed) {
  Rng rng(seed);
  Solid s(plain(0x8c785c, .05f, 0, .2f));
  for (float x = -length / 2; x < length / 2; x += 1.5f) {
    s.tube({{x, 0, -.4f}, {x + rng(-.1f, .1f), rng(-.1f, .1f), 1.05f}}, .07f, 5);
    // A rail needs a next post to reach. 15% are missing, and a tenth of the others have one end
    // on the ground.
    for (float z : {.4f, .85f})
      if (x + 1.5f < length / 2 && rng.chance(.85f))
        s.tube({{x, 0, z}, {x + 1.5f, 0, rng.chance(.9f) ? z : 0}}, .045f, 4);
  }
  return s;
}

Solid telegraphPole(float toNext) {
  Solid s(plain(0x6c563c, .05f, 0, .2f));
  s.tube({{0, 0, -.5f}, {0, 0, 4.2f}}, .09f), s.box({-.05f, -.7f, 3.7f}, {.05f, .7f, 3.84f}, 0);
  s.use(plain(0x303030));
  for (float y : {-.6f, .6f}) {
    std::vector<V3> wire;
    // The wire hangs by 2t(1 - t): nothing at the poles and .5 halfway, at z = 3.4. The limit 1.01
    // lets in the last point although the sums of .1 aren't exact.
    for (float t = 0; t < 1.01f; t += .1f) wire.push_back({toNext * t, y, 3.9f - 2 * t * (1 - t)});
    s.tube(wire, .014f, 4);
  }
  return s;
}

Solid streetLamp() {
  Solid s(plain(0x2c3430, .4f));
  s.lathe({}, kUp, {{0, .17f}, {.6f, .12f}, {.7f, .06f}, {2.8f, .05f}}, 8);
  s.lathe({}, kUp, {{3.2f, .28f}, {3.45f, 0}}, 6);
  s.use(plain(0xe8e0b8, .6f)).lathe({}, kUp, {{2.8f, .1f}, {3.2f, .21f}}, 6);
  return s;
}

Solid tankTrap() {
  Solid s(wornSteel(0x605850, 1));
  for (float yaw : {0, 120, 240}) s.box({-.95f, -.07f, -.07f}, {.95f, .07f, .07f}, .02f, {{0, 0, .52f}, yaw, 36});
  return s;
}

Solid stores(uint32_t seed) {
  Solid s;
  Rng rng(seed);
  for (int i = 0; i < 6; ++i) {
    // Whole-number division makes three columns, at -1.1, 0 and 1.1, and the remainder two rows;
    // the random shift is too small to mix them up.
    const V3 at{i / 2 * 1.1f - 1.1f + rng(-.1f, .1f), i % 2 * 1.f - .5f + rng(-.1f, .1f), 0};
    s.add(buildThing(rng.chance(.5f) ? "drum" : "crate", 1, rng.next()), {at, rng(-20, 20), 0, 0, .5f});
  }
  return s;
}

Solid boat(uint32_t colour) {
  Solid s;
  // t runs from the stern to the bow. The half width is .45 at the stern, largest near t = .36,
  // and 0 at t = 1, where both sides meet in a point.
  auto gunwale = [](float t, float side) {
    return V3{3.8f * t - 1.9f, side * .7f * std::sin(kPi * (.22f + .78f * t)), .35f + .2f * t * t};
  };
  const int outside = s.addPaint(plain(colour)), inside = s.addPaint(plain(0xa08458));
  for (int i = 0; i < 10; ++i)
    for (float side : {-1, 1}) {
      // `keel` and `middle` are factors for each coordinate, not points: they pull the gunwale in
      // and down to the bottom's edge and to its centre line.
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
    s.use(plain(rng.chance(.5f) ? 0x94805f : 0x7c6a50, .05f))
        .box({x, rng(-1, -.85f), .5f}, {x + .3f, rng(.85f, 1), .58f}, .01f);
  }
  // Five pairs of posts; the extra .1 keeps rounding from dropping the last.
  for (float x = -length / 2; x < length / 2 + .1f; x += length / 4)
    for (float y : {-.9f, .9f}) s.tube({{x, y, -.5f}, {x, y, .95f}}, .1f);
  return s;
}

Solid rails(float length) {
  // The count is rounded down and the sleepers then spread evenly: 10 metres get 14, about .71
  // apart.
  const int sleepers = int(length / .7f);
  Solid s(plain(0x54422e, .05f));
  for (int i = 0; i < sleepers; ++i)
    s.box({-.14f, -1.15f, -.1f}, {.14f, 1.15f, .08f}, 0, {{length * ((i + .5f) / sleepers - .5f), 0, 0}});
  s.use([](V3, V3 n, float) { return Finish{.colour = rgb(n.z > .5f ? 0xd0d4d8 : 0x5c3c28), .gloss = .3f}; });
  for (float y : {-.72f, .72f}) s.box({-length / 2, y - .055f, 0}, {length / 2, y + .055f, .22f}, 0);
  return s;
}

Solid wagon(Load goods, uint32_t colour) {
  // The height of the stakes along the sides, which load() also uses for the body, so that the two
  // fit.
  const float high = goods == Load::Closed ? 2.8f : goods == Load::Oil ? 1.6f : 2.2f;
  Solid s;
  s.use(wornSteel(0x44443f, 3)).box({-3, -1.05f, .85f}, {3, 1.05f, 1.08f}, .03f);
  for (float y : {-.75f, .75f}) {
    s.tube({{-3.35f, y, .95f}, {3.35f, y, .95f}}, .1f);
    for (float x : {-1.9f, 1.9f})
      s.lathe({x, y - .1f, .62f}, {0, 1, 0}, {{0, 0}, {0, .44f}, {.2f, .44f}, {.2f, 0}}, 14);
  }
  for (float x : {-2.85f, -1.8f, -.7f, .7f, 1.8f, 2.85f})
    for (float y : {-1.08f, 1.08f}) s.box({x - .05f, y - .05f, 1}, {x + .05f, y + .05f, high}, 0);
  load(s, goods, colour, high);
  return s;
}

Solid snowedOn(Solid s, float flat) {
  for (Paint& paint : s.paints)
    paint = [bare = std::move(paint), flat](V3 p, V3 n, float edge) {
      Finish f = bare(p, n, edge);
      if (f.glow > 0) return f;  // snow melts on what glows
      // The noise shifts the limit by up to .2 either way, which makes the snow's edge ragged.
      // Level ground keeps at least .8 and is fully white by default, while an upright wall gets
      // .2 at most and stays bare even with a `flat` of .3.
      f.colour = mix(f.colour, rgb(0xeef2f8), ramp(flat, flat + .12f, n.z + .4f * (noise(p * 2.5f, 9) - .5f)));
      return f;
    };
  return s;
}
}  // namespace scenery
