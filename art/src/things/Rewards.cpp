#include "things/Rewards.h"

#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "drawing/Studio.h"
#include "things/Treasures.h"

namespace {
Canvas sunRays(int size, int rays, uint32_t colour) {
  Canvas c(size, size);
  cairo_translate(c, size * .5, size * .5);
  for (int i = 0; i < rays; ++i) {
    cairo_move_to(c, 0, 0),
        cairo_arc(c, 0, 0, size * .5, 2 * kPi * i / rays, 2 * kPi * (i + (i % 2 ? .25 : .5)) / rays);
    cairo_close_path(c);
  }
  setGlow(c, {}, size * .5, {{0, 0xfff4d0, 1}, {.4, colour, .6}, {1, colour, 0}});
  cairo_fill(c);
  c.blur(1);
  return c;
}

Canvas scrap(uint32_t colour) {
  Canvas c(16, 10);
  setFade(c, {0, 0}, {16, 10}, {{0, blend(colour, 0xffffff, .5f)}, {1, colour}});
  cairo_rectangle(c, 1, 1, 14, 8), cairo_fill(c);
  return c;
}
}  // namespace

void glory(const Recipe& r, Output& out) {
  const float length = 8;
  const int rays = 16;
  EffectFile effect(r.file);
  const std::string light = effect.frame(softLight(256, 0xe06818)), sun = effect.frame(sunRays(512, rays, 0xffb040)),
                    spark = effect.frame(glint(40, 0xffd070));
  const float size = r.number("size", 900), wide = size / 512, step = 720.f / rays;
  Movement m{length, true, {}};
  m.parts.push_back({{light}, {{0, {}, 0, {wide * 2.6f, wide * 2.6f}, 200}}, true});
  for (float way : {1.f, -1.f}) {
    const V2 scale = V2{wide, wide} * (way > 0 ? 1.15f : .8f);
    m.parts.push_back({{sun}, {{0, {}, 0, scale, 150}, {length, {}, way * step, scale, 150}}, true});
  }
  Rng rng(r.seed());
  for (int i = 0; i < 36; ++i) {
    const float born = rng(.01f, length - 2.1f), big = rng(.5f, 1.2f);
    const V2 at{rng(-.34f, .34f) * size, rng(-.34f, .24f) * size};
    m.parts.push_back({{spark},
                       {{0, at, 0, {}, 0},
                        {born, at, 0, {}, 0},
                        {born + 1, at + V2{0, 30}, 45, {big, big}, 255},
                        {born + 2, at + V2{0, 60}, 90, {}, 0}},
                       true});
  }
  effect.add(m);
  effect.write(out);
}

void confetti(const Recipe& r, Output& out) {
  const float length = 2.6f, size = r.number("size", 900);
  EffectFile effect(r.file);
  const std::string scraps[] = {effect.frame(scrap(0xf0b030)), effect.frame(scrap(0xffd870)),
                                effect.frame(scrap(0xd03020))};
  Movement m{length, false, {}};
  m.parts.push_back(
      {{effect.frame(softLight(256, 0xffd890))}, {{0, {}, 0, {1, 1}, 255, "sineOut"}, {.45f, {}, 0, {4, 4}, 0}}, true});
  Rng rng(r.seed());
  for (int i = 0; i < 70; ++i) {
    const float angle = rng(0, 2 * kPi), far = rng(.2f, .55f) * size, spin = rng(-110, 110), fall = rng(22, 44);
    V2 at{std::cos(angle) * far, std::sin(angle) * far * .7f + 60};
    Part part{{scraps[i % 3]}, {{0, {}, 0, {.4f, .4f}, 255, "sineOut"}}};
    for (int k = 0; k <= 7; ++k, at = at + V2{rng(-12, 12), -fall})
      part.keys.push_back(
          {.45f + .3f * k, at, spin * (k + 2), {1, (k + i) % 2 ? .25f : 1}, std::min(255.f, (7 - k) * 130.f)});
    m.parts.push_back(part);
  }
  effect.add(m);
  effect.write(out);
}

Canvas airdrop(const Recipe& r) {
  const float w = float(r.w), h = float(r.h), horizon = h * .55f;
  const V2 sun{w * .2f, horizon - 34};
  const uint32_t seed = r.seed();
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float glow = std::exp(-std::hypot((x - sun.x) * .5f, y - sun.y) / 78), low = clamp01(y / horizon);
    Rgb colour = mix(rgb(0x16304c), rgb(0xd08050), std::pow(low, 4.f) * .7f) +
                 rgb(0xffb050) * (glow * glow * 2.2f + glow * .25f);
    const auto clouds = [&](float down) { return cloud({x / 150.f, (y + down) / (46 - 20 * low), 0}, seed, 5); };
    const Rgb lit = mix(rgb(0x28344c), rgb(0xffb070),
                        clamp01((clouds(0) - clouds(5)) * 7 + .25f) * clamp01(glow * 2 + low * low * .6f));
    colour = mix(colour, lit, ramp(.5f, .62f, clouds(0)) * .85f);
    for (int ridge = 0; ridge < 4; ++ridge) {
      const float near = ridge / 3.f, trees = ridge == 2 ? 16 * ramp(.45f, .6f, noise({x / 60.f, 0, 0}, seed)) *
                                                               noise({x / 3.f, 0, 0}, seed)
                                                         : 0;
      const float top =
          horizon + 30 * near - (62 - 48 * near) * (cloud({x / 170.f, ridge * 7.f, 0}, seed, 5) - .4f) - trees;
      const float away = 250 / std::max(8.f, y - horizon), aside = (x - w / 2) * away / 300;  // on the ground
      const float tufts = cloud({aside * 1.5f, away * 1.5f, 0}, seed, 4), blades = noise({x / 1.7f, y / 5.f, 0}, seed);
      const float grass = mix(1, .25f + 1.1f * tufts + .4f * blades, near * near);
      const Rgb land =
          mix(rgb(0x6c5060), rgb(0x2c3018), std::sqrt(near)) + rgb(0xe09030) * (glow * (.75f - .2f * near));
      colour = mix(colour, land * (grass * (ridge == 2 ? .5f : 1)), clamp01(y - top));
    }
    p = {toScreen(clamp01(colour.x)), toScreen(clamp01(colour.y)), toScreen(clamp01(colour.z)), 1};
  });
  const Canvas parachute = photograph(buildTreasure({"parachute", 1, 0xb04020}), 320, 320);
  int drops = r.whole("drops", 8);
  for (V3 drop : {V3{.06f, .2f, 84},
                  {.35f, .38f, 60},
                  {.46f, .52f, 30},
                  {.6f, .5f, 40},
                  {.75f, .55f, 24},
                  {.93f, .48f, 66},
                  {.84f, .45f, 28},
                  {.27f, .24f, 34}}) {
    if (drops-- <= 0) break;
    Canvas hazy(parachute.w(), parachute.h());  // the far ones take the colour of the air
    hazy.paste(parachute, 0, 0);
    cairo_set_operator(hazy, CAIRO_OPERATOR_ATOP), setColour(hazy, 0x8c5c50, .85 - drop.z / 150), cairo_paint(hazy);
    c.paste(hazy, drop.x * w - drop.z / 2, drop.y * h - drop.z / 2, drop.z / float(hazy.w()));
  }
  c.grain(.012f, seed);
  return c;
}
