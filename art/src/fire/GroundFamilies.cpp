// Still pictures for the ground of a battle and for its shells, and the shadow around its screen.
#include "Family.h"
#include "fire/Billows.h"

namespace {
// Two coils of barbed wire and a rail, on trestles.
Solid barbedWire(V3 from, V3 to, uint32_t seed) {
  const float far = length(to - from);
  const V3 along = unit(to - from), aside{-along.y, along.x, 0};
  Rng rng(seed);
  Solid s([](V3 p, V3, float) {  // wood
    const float grain = .6f + .7f * noise(p * 7.f, 3);
    return Finish{.colour = rgb(0x94785a) * grain, .gloss = .05f, .rough = .3f};
  });
  for (float t = .8f; t < far; t += 3.4f)
    for (float side : {-.8f, .8f}) {
      const V3 foot = from + along * t + aside * side - V3{0, 0, .7f};
      s.tube({foot, from + along * (t + rng(-.2f, .2f)) - aside * side + V3{0, 0, .9f}}, .09f);
    }
  s.tube({from, to}, .07f);
  s.use([](V3 p, V3, float) {
    const Rgb rusty = mix(rgb(0xc8c8c4), rgb(0x80644c), noise(p * 3.f, 8));
    return Finish{.colour = rusty, .gloss = .5f, .metal = .2f};
  });
  for (int coil = 0; coil < 2; ++coil) {
    std::vector<V3> path;
    for (float t = 0; t < far; t += .075f) {
      const float turn = t * 7.2f + coil * 1.7f;
      path.push_back(from + along * (t + .12f * std::cos(turn)) +
                     aside * (.52f * std::cos(turn) + (coil ? .12f : -.12f)) + V3{0, 0, .52f * std::sin(turn)});
    }
    s.tube(path, .022f, 4);
    for (size_t i = 0; i < path.size(); i += 3) {
      const V3 barb = unit({rng(-1, 1), rng(-1, 1), rng(-1, 1)}) * .11f;
      s.tube({path[i] - barb, path[i] + barb}, .016f, 3);
    }
  }
  return s;
}

Canvas crater(const Recipe& r) {  // dark earth and soot, so that it suits every ground
  const uint32_t seed = r.seed();
  const auto height = [&](float u, float v) {
    const float d = std::hypot(u, v) + (cloud({u * 4, v * 4, 0}, seed, 3) - .5f) * .2f;
    return .16f * ramp(.05f, .44f, d) - .07f * ramp(.42f, .66f, d) + .035f * cloud({u * 13, v * 13, 0}, seed + 1, 3);
  };
  return Canvas::painted(r.w, r.h, [&](float u, float v) {
    const float d = std::hypot(u, v);
    const float lit = clamp01(.4f + 45 * (height(u + .015f, v + .01f) - height(u, v)));
    const float ray = cloud({(std::atan2(v, u) / (2 * kPi) + 1) * 22, d * 2, 0}, seed, 3, 22);
    const Rgb earth = mix(rgb(0x120e0a), rgb(0x7c6a52), lit * lit) * mix(.25f, 1, ramp(.08f, .42f, d));
    const float soot = .8f * ramp(std::min(1.f, .42f + ray * .85f), .4f, d);
    return Canvas::Px::of(mix(earth, rgb(0x1c1712), ramp(.48f, .66f, d)), std::max(soot, ramp(.6f, .45f, d)));
  });
}

Canvas trackMark(const Recipe& r) {
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float edge = ramp(0, 12, float(std::min(x, r.w - 1 - x))) * ramp(-1, 2, float(std::min(y, r.h - 1 - y)));
    p = {.1f, .08f, .06f, edge * ((x + y / 2) % 6 < 3 ? .4f : .16f)};
  });
  return c;
}

// A stencil for the far half of the battlefield. It fills what lies below a diagonal. The game mirrors it top to
// bottom; then it covers all above the diagonal that begins in its upper left corner.
Canvas farField(const Recipe& r) {
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) { p = {1, 1, 1, r.w - x > r.h - y ? 1.f : 0.f}; });
  return c;
}

// Barbed wire that parts the two sides of a battlefield, from the upper left corner to the lower right one.
Canvas wire(const Recipe& r) {
  const int w = r.w, h = r.h;
  constexpr float kScale = 24, kTilt = 38;
  const float squash = std::sin(radians(kTilt));
  const auto ground = [&](float x, float y) {
    return V3{(x - w * .5f) / kScale, (h * .5f - y) / (kScale * squash), 0};
  };
  const V3 from = ground(0, 0), to = ground(float(w), float(h)), along = unit(to - from), aside{-along.y, along.x, 0};
  DrawOptions o;
  o.samples = 3, o.exposure = .42f, o.shadowMap = 1500, o.skyLights = 10, o.keyLights = 3;
  o.key = {3.2f, 2.7f, 2}, o.sky = {.46f, .52f, .62f}, o.keyFrom = {-.74f, -.12f, .6f};
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // a shadow hides the line on which the grounds of both sides meet
    const float away = std::fabs(dot(ground(float(x), float(y)) - from, aside));
    p = {.06f, .055f, .05f, .6f * ramp(.75f, .15f, away) + .36f * ramp(2.2f, 0, away)};
  });
  const Camera camera = Camera::slanted(kTilt, kScale, {w * .5f, h * .5f});
  c.paste(Canvas(draw(barbedWire(from, to, r.seed()), camera, w, h, o)), 0, 0);
  return c;
}

Canvas vignette(const Recipe& r) {
  const float strength = r.number("strength", .6f);
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float inside = std::min(std::min(x, r.w - 1 - x) / (r.w * .42f), std::min(y, r.h - 1 - y) / (r.h * .42f));
    p = {.03f, .03f, .02f, strength * std::pow(1 - clamp01(inside), 2.2f) + (lattice(x, y, 0, 3) - .5f) * .012f};
  });
  return c;
}

Canvas tracer(const Recipe& r) {  // a glowing shell that flies to the right
  const int w = r.w, h = r.h;
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float along = (x + .5f) / w, aside = (y + .5f) / h * 2 - 1,
                ahead = std::max(0.f, (x + h * .5f - w) / (h * .5f));
    const float off = std::hypot(aside, ahead), hot = std::pow(along, 1.6f);
    const float core = hot * std::exp(-off * off * 30 / (.3f + along)), halo = hot * along * std::exp(-off * off * 5);
    p = Canvas::Px::of(flameColour(.46f + .75f * core), clamp01(2 * core + .55f * halo) * ramp(1, .8f, off));
  });
  return c;
}

Canvas wake(const Recipe& r) {  // the thin smoke behind a tracer
  const uint32_t seed = r.seed();
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float along = (x + .5f) / r.w, aside = (y + .5f) / r.h * 2 - 1;
    const float torn = cloud({along * 14, aside, 0}, seed, 3);
    p = {.93f, .91f, .88f,
         ramp(1, .2f, std::fabs(aside + (torn - .5f) * .8f)) * ramp(0, .1f, along) * (.18f + .4f * torn)};
  });
  return c;
}
}  // namespace

FamilyGroup groundFamilies() {
  return {{"crater", crater},     {"trackmark", trackMark}, {"farfield", farField}, {"wire", wire},
          {"vignette", vignette}, {"tracer", tracer},       {"wake", wake}};
}
