/*
 * Computes four of its pictures straight from each pixel's place; the wire is instead modelled as
 * a solid, rendered, and pasted over a painted shadow. Nothing is kept between calls. Model and
 * shadow of the wire share one map from pixels to the ground, so both follow the same diagonal.
 */
#include "fire/Effects.h"

#include "drawing/Solid.h"

Canvas crater(int w, int h, uint32_t seed) {  // dark earth and soot, so that it suits every ground
  auto height = [&](float u, float v) {
    const float d = std::hypot(u, v) + (cloud({u * 4, v * 4, 0}, seed, 3) - .5f) * .2f;
    // Without the noise this is a bowl: 0 in the middle, about .16 at the rim near d = .43, and
    // .09 on the ground beyond .66.
    return .16f * ramp(.05f, .44f, d) - .07f * ramp(.42f, .66f, d) + .035f * cloud({u * 13, v * 13, 0}, seed + 1, 3);
  };
  return Canvas::painted(w, h, [&](float u, float v) {
    const float d = std::hypot(u, v);
    // A short step measures the slope: level ground gives .4, a rise of .01 gives .85, and a fall
    // of .01 is clamped to 0.
    const float lit = clamp01(.4f + 45 * (height(u + .015f, v + .01f) - height(u, v)));
    // The full circle spans 22 cells and the noise repeats after 22, so the rays join without a
    // seam where atan2 jumps. Adding 1 keeps the coordinate positive.
    const float ray = cloud({(std::atan2(v, u) / (2 * kPi) + 1) * 22, d * 2, 0}, seed, 3, 22);
    const Rgb earth = mix(rgb(0x120e0a), rgb(0x7c6a52), lit * lit) * mix(.25f, 1, ramp(.08f, .42f, d));
    const Rgb k = mix(earth, rgb(0x1c1712), ramp(.48f, .66f, d));
    const float soot = .8f * ramp(std::min(1.f, .42f + ray * .85f), .4f, d);
    return Canvas::Px::of(k, std::max(soot, ramp(.6f, .45f, d)));
  });
}

Canvas trackMark(int w, int h) {
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float edge = ramp(0, 12, float(std::min(x, w - 1 - x))) * ramp(-1, 2, float(std::min(y, h - 1 - y)));
    p = {.1f, .08f, .06f, edge * ((x + y / 2) % 6 < 3 ? .4f : .16f)};
  });
  return c;
}

Canvas farField(int w, int h) {
  Canvas c(w, h);
  // The edge runs at 45 degrees into the lower right corner, whatever the picture's shape: at 200
  // by 100 the top row is filled for x below 100. Pixels on the edge stay clear.
  c.eachPixel([&](int x, int y, Canvas::Px& p) { p = {1, 1, 1, w - x > h - y ? 1.f : 0.f}; });
  return c;
}

Canvas wire(int w, int h, uint32_t seed) {
  const float scale = 24, tilt = 38, squash = std::sin(radians(tilt));
  Camera cam = Camera::slanted(tilt, scale, {w * .5f, h * .5f});
  // Undoes the camera's slant for points at height 0, so it must use the same scale, tilt and
  // middle as `cam`. One unit takes 24 pixels across but only about 14.8 down.
  auto ground = [&](float x, float y) { return V3{(x - w * .5f) / scale, (h * .5f - y) / (scale * squash), 0}; };
  V3 a = ground(0, 0), b = ground(float(w), float(h)), d = unit(b - a), n{-d.y, d.x, 0};
  float len = length(b - a);
  Solid s;
  int wood = s.addPaint([](V3 p, V3, float) {
    return Finish{.colour = rgb(0x94785a) * (.6f + .7f * noise(p * 7.f, 3)), .gloss = .05f, .rough = .3f};
  });
  int iron = s.addPaint([](V3 p, V3, float) {
    return Finish{.colour = mix(rgb(0xc8c8c4), rgb(0x80644c), noise(p * 3.f, 8)), .gloss = .5f, .metal = .2f};
  });
  Rng r(seed);
  s.use(wood);
  for (float t = .8f; t < len; t += 3.4f)  // trestles
    for (float side : {-1.f, 1.f})
      s.tube(
          {a + d * t + n * (side * .8f) - V3{0, 0, .7f}, a + d * (t + r(-.2f, .2f)) - n * (side * .8f) + V3{0, 0, .9f}},
          .09f);
  s.tube({a, b}, .07f);
  s.use(iron);
  for (int row = 0; row < 2; ++row) {
    std::vector<V3> path;
    for (float t = 0; t < len; t += .075f) {
      // One turn takes about .87 units, or 11 to 12 points. The second coil starts 1.7 radians
      // further on and is shifted to the other side, so the two don't coincide.
      float q = t * 7.2f + row * 1.7f;
      path.push_back(a + d * (t + .12f * std::cos(q)) + n * (.52f * std::cos(q) + (row ? .12f : -.12f)) +
                     V3{0, 0, .52f * std::sin(q)});
    }
    s.tube(path, .022f, 4);
    for (size_t i = 0; i < path.size(); i += 3) {
      const V3 barb = unit({r(-1, 1), r(-1, 1), r(-1, 1)}) * .11f;
      s.tube({path[i] - barb, path[i] + barb}, .016f, 3);
    }
  }
  DrawOptions o;
  o.samples = 3, o.exposure = .42f, o.shadowMap = 1500, o.skyLights = 10, o.keyLights = 3;
  o.key = {3.2f, 2.7f, 2.0f}, o.sky = {.46f, .52f, .62f}, o.keyFrom = {-.74f, -.12f, .60f};
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // a shadow hides the line on which the grounds of both sides meet
    const float aside = std::fabs(dot(ground(float(x), float(y)) - a, n));
    p = {.06f, .055f, .05f, .6f * ramp(.75f, .15f, aside) + .36f * ramp(2.2f, 0, aside)};
  });
  c.paste(Canvas(draw(s, cam, w, h, o)), 0, 0);
  return c;
}

Canvas vignette(int w, int h, float strength) {
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    // 0 at the border and 1 from 42% of the size inwards on both axes; the nearer border decides.
    float e = std::min(std::min(x, w - 1 - x) / (w * .42f), std::min(y, h - 1 - y) / (h * .42f));
    p = {.03f, .03f, .02f, strength * std::pow(1 - clamp01(e), 2.2f) + (lattice(x, y, 0, 3) - .5f) * .012f};
  });
  return c;
}
