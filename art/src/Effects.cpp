/*
 * Paints ground marks and overlays by computing colour and opacity for each pixel. The wire alone
 * is first built as a solid, lit and drawn, and then only its opacity is reworked. Where a seed is
 * passed in, it shapes the noise, with offsets such as seed + 1 giving separate patterns.
 */
#include "Effects.h"

#include "Solid.h"

Canvas crater(int w, int h, uint32_t seed) {  // only soot and shadow, so that it suits every ground
  auto height = [&](float u, float v) {
    // The noise bends the distance from the centre, so the rim is no true circle.
    const float d = std::hypot(u, v) + (cloud({u * 4, v * 4, 0}, seed, 3) - .5f) * .2f;
    return .16f * ramp(.05f, .44f, d) - .07f * ramp(.42f, .66f, d) + .035f * cloud({u * 13, v * 13, 0}, seed + 1, 3);
  };
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float u = (x + .5f) / w * 2 - 1, v = (y + .5f) / h * 2 - 1, d = std::hypot(u, v);
    // Compares the height with that of a point slightly to the lower right. Flat ground gives .4;
    // ground rising that way faces the upper left and turns brighter, reaching 1 at a rise of
    // about .013.
    const float lit = clamp01(.4f + 45 * (height(u + .015f, v + .01f) - height(u, v)));
    // A full turn crosses 22 units of noise, the way outwards only 2, which stretches the spots
    // into rays.
    const float ray = cloud({(std::atan2(v, u) / (2 * kPi) + 1) * 22, d * 2, 0}, seed, 3, 22);
    const Rgb earth = mix(rgb(0x120e0a), rgb(0x7c6a52), lit * lit) * mix(.25f, 1, ramp(.08f, .42f, d));
    const Rgb k = mix(earth, rgb(0x1c1712), ramp(.48f, .66f, d));
    // Soot reaches further where the ray is strong: .4 carries it to .76. The limit of 1 ends it
    // before the corners.
    const float soot = .8f * ramp(std::min(1.f, .42f + ray * .85f), .4f, d);
    p = {toScreen(k.x), toScreen(k.y), toScreen(k.z), std::max(soot, ramp(.6f, .45f, d))};
  });
  return c;
}

Canvas trackMark(int w, int h) {
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float edge = ramp(0, 12, float(std::min(x, w - 1 - x))) * ramp(-1, 2, float(std::min(y, h - 1 - y)));
    // The stripes are six pixels apart and move one pixel to the left every two rows, which makes
    // them slant.
    p = {.1f, .08f, .06f, edge * ((x + y / 2) % 6 < 3 ? .4f : .16f)};
  });
  return c;
}

Canvas farField(int w, int h) {
  Canvas c(w, h);
  // Opaque to the lower left of a 45 degree line through the lower right corner, whatever the
  // proportions.
  c.eachPixel([&](int x, int y, Canvas::Px& p) { p = {1, 1, 1, w - x > h - y ? 1.f : 0.f}; });
  return c;
}

Canvas wire(int w, int h, uint32_t seed) {  // an earth bank with barbed wire, falling from upper left to lower right
  const float scale = 24, tilt = 38, sq = std::sin(tilt * kPi / 180);
  Camera cam = Camera::slanted(tilt, scale, {w * .5f, h * .5f});
  // Turns a pixel into the point of the ground seen there, so it must use the same tilt, scale and
  // centre as the camera. A unit covers 24 pixels across but only about 14.8 down.
  auto ground = [&](float x, float y) { return V3{(x - w * .5f) / scale, (h * .5f - y) / (scale * sq), 0}; };
  V3 a = ground(0, 0), b = ground(float(w), float(h)), d = unit(b - a), n{-d.y, d.x, 0};
  float len = length(b - a);
  Solid s;
  int earth = s.addPaint([=](V3 p, V3, float) {
    return Finish{mix(rgb(0x6e5a3c), rgb(0x94805a), cloud(p * 1.1f, seed, 4)) * (.65f + .6f * noise(p * 6.f, seed + 1)),
                  .04f, 0, 0, .5f};
  });
  int wood = s.addPaint([](V3 p, V3, float) {
    return Finish{rgb(0x6a4e34) * (.6f + .7f * noise(p * 7.f, 3)), .05f, 0, 0, .3f};
  });
  int iron = s.addPaint([](V3 p, V3, float) {
    return Finish{mix(rgb(0x8f8a80), rgb(0x70492e), noise(p * 3.f, 8)), .5f, .4f, 0, 0};
  });
  s.use(earth);
  const int N = int(len / .4f), M = 14;
  auto top = [&](int i, int j) {
    float t = len * i / N, v = (j / float(M) * 2 - 1) * 1.9f, lump = cloud({t * .7f, v * .7f, 0}, seed + 4, 3);
    V3 p = a + d * t + n * (v + (cloud({t * .4f, 0, 3}, seed + 5, 2) - .5f) * .9f);
    // Falls to 0 at both edges of the bank. The clamp also serves the normals, which ask for
    // points beyond the edges: a negative base under the power .8 would give NaN.
    p.z = std::pow(clamp01(1 - std::fabs(v) / 1.9f), .8f) * (.42f + .5f * lump);
    return p;
  };
  for (int i = 0; i < N; ++i)
    for (int j = 0; j < M; ++j) {
      // Takes the slope from the neighbours on both sides, so adjoining squares get equal normals
      // at shared corners and no seams show.
      auto nm = [&](int x, int y) { return unit(cross(top(x + 1, y) - top(x - 1, y), top(x, y + 1) - top(x, y - 1))); };
      V3 p0 = top(i, j), p1 = top(i + 1, j), p2 = top(i + 1, j + 1), p3 = top(i, j + 1), n0 = nm(i, j),
         n1 = nm(i + 1, j), n2 = nm(i + 1, j + 1), n3 = nm(i, j + 1);
      s.triSmooth(p0, p1, p2, n0, n1, n2), s.triSmooth(p0, p2, p3, n0, n2, n3);
    }
  Rng r(seed);
  for (float t = .8f; t < len; t += 2.6f) {
    s.use(wood);
    V3 p = a + d * t + n * r(-.15f, .15f);
    s.lathe(p, {r(-.1f, .1f), r(-.1f, .1f), 1}, {{0, .085f}, {1.75f, .07f}, {1.8f, 0}}, 7);
  }
  s.use(iron);
  for (int row = 0; row < 2; ++row) {
    std::vector<V3> path;
    for (float t = 0; t < len; t += .075f) {
      // A coil closes every .87 units, in nearly 12 steps. The second row is turned by 1.7
      // radians, so the two do not coincide.
      float q = t * 7.2f + row * 1.7f;
      path.push_back(a + d * (t + .12f * std::cos(q)) + n * (.46f * std::cos(q) + (row ? .12f : -.12f)) +
                     V3{0, 0, 1.0f + .46f * std::sin(q)});
    }
    s.tube(path, .020f, 4);
  }
  for (float z : {.75f, 1.5f}) s.tube({a + V3{0, 0, z}, b + V3{0, 0, z}}, .02f, 4);
  DrawOptions o;
  o.samples = 3, o.shadow = true, o.exposure = .42f, o.shadowMap = 1500, o.skyLights = 22, o.keyLights = 7;
  o.key = {3.2f, 2.7f, 2.0f}, o.sky = {.46f, .52f, .62f}, o.keyFrom = {-.74f, -.12f, .60f};
  Canvas c(draw(s, cam, w, h, o));
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // the bank's foot melts into the ground
    V3 g = ground(float(x), float(y)) - a;
    float v = std::fabs(dot(g, n)) + (cloud({x * .05f, y * .05f, 0}, seed + 9, 3) - .5f) * .7f;
    // Full up to 1.25 from the middle line, gone at 2. Pixels that are not quite opaque count as
    // nearer and last until 2.5.
    p.a *= ramp(2.0f, 1.25f, v * (p.a > .97f ? 1 : .8f));
  });
  return c;
}

Canvas vignette(int w, int h, float strength) {
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    // The distance to the nearest edge, as a share of 42 % of that side. Halfway, at .5, about 22
    // % of the strength is left.
    float e = std::min(std::min(x, w - 1 - x) / (w * .42f), std::min(y, h - 1 - y) / (h * .42f));
    p = {.03f, .03f, .02f, strength * std::pow(1 - clamp01(e), 2.2f) + (lattice(x, y, 0, 3) - .5f) * .012f};
  });
  return c;
}
