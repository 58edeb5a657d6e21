/*
 * Writes two effects for rewards: turning rays with rising sparks, and a burst of paper scraps.
 * Both draw their pictures into an EffectFile first, since the parts of a movement refer to them
 * by the names that frame returns. Each part then gets keys in order of time, with places drawn
 * from the recipe's seed, and the finished movement is added before the file is written.
 */
#include "things/Rewards.h"

#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"

namespace {
Canvas sunRays(int size, int rays, uint32_t colour) {
  Canvas c(size, size);
  cairo_translate(c, size * .5, size * .5);
  for (int i = 0; i < rays; ++i) {
    cairo_move_to(c, 0, 0);
    // Even rays fill half of their share of the circle and odd ones a quarter, so the pattern
    // repeats after two rays. That needs an even number of rays.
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
  // `step` is the angle of two rays, 45 degrees for 16. Turning by it in either direction ends on
  // the same picture, so the movement can start again without a jump.
  const float size = r.number("size", 900), wide = size / 512, step = 720.f / rays;
  Movement movement{length, true, {}};
  movement.parts.push_back({{light}, {{0, {}, 0, {wide * 2.6f, wide * 2.6f}, 200}}, true});
  for (float way : {1.f, -1.f}) {
    const V2 scale = V2{wide, wide} * (way > 0 ? 1.15f : .8f);
    movement.parts.push_back({{sun}, {{0, {}, 0, scale, 150}, {length, {}, way * step, scale, 150}}, true});
  }
  Rng rng(r.seed());
  for (int i = 0; i < 36; ++i) {
    // Born at 5.9 at the latest, a spark is gone by 7.9, before the movement ends; .01 keeps its
    // second key after the first.
    const float born = rng(.01f, length - 2.1f), big = rng(.5f, 1.2f);
    const V2 at{rng(-.34f, .34f) * size, rng(-.34f, .24f) * size};
    movement.parts.push_back({{spark},
                              {{0, at, 0, {}, 0},
                               {born, at, 0, {}, 0},
                               {born + 1, at + V2{0, 30}, 45, {big, big}, 255},
                               {born + 2, at + V2{0, 60}, 90, {}, 0}},
                              true});
  }
  effect.add(movement).write(out);
}

void confetti(const Recipe& r, Output& out) {
  const float length = 2.6f, size = r.number("size", 900);
  EffectFile effect(r.file);
  const std::string scraps[] = {effect.frame(scrap(0xf0b030)), effect.frame(scrap(0xffd870)),
                                effect.frame(scrap(0xd03020))};
  Movement movement{length, false, {}};
  movement.parts.push_back(
      {{effect.frame(softLight(256, 0xffd890))}, {{0, {}, 0, {1, 1}, 255, "sineOut"}, {.45f, {}, 0, {4, 4}, 0}}, true});
  Rng rng(r.seed());
  for (int i = 0; i < 70; ++i) {
    const float angle = rng(0, 2 * kPi), far = rng(.2f, .55f) * size, spin = rng(-110, 110), fall = rng(22, 44);
    V2 at{std::cos(angle) * far, std::sin(angle) * far * .7f + 60};
    Part part{{scraps[i % 3]}, {{0, {}, 0, {.4f, .4f}, 255, "sineOut"}}};
    // The last key falls at 2.55, just within the length. Opacity stays at 255 up to key 5, then
    // drops to 130 and 0. Widths alternate between 1 and .25, as if the scrap tumbled, and `i`
    // puts neighbours out of step.
    for (int key = 0; key <= 7; ++key, at = at + V2{rng(-12, 12), -fall})
      part.keys.push_back(
          {.45f + .3f * key, at, spin * (key + 2), {1, (key + i) % 2 ? .25f : 1}, std::min(255.f, (7 - key) * 130.f)});
    movement.parts.push_back(part);
  }
  effect.add(movement).write(out);
}
