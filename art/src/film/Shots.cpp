/*
 * Holds what the shots share: a soft shadow, the enemy's tank design, a coarse far tree and a
 * sower of grass or corn. Looks that vary come from the caller's Rng or seed, so equal input in
 * the same order gives equal results.
 */
#include "film/Shots.h"

#include "drawing/Brush.h"
#include "places/Scenery.h"

namespace shots {
Canvas shadow() {
  Canvas c(128, 32);
  // Squeezes the round glow of radius 64 into an ellipse that fills the 128 by 32 canvas.
  cairo_scale(c, 1, .25);
  setGlow(c, {64, 64}, 64, {{0, 0x100e10, .95}, {.6, 0x100e10, .72}, {1, 0x100e10, 0}});
  cairo_paint(c);
  return c;
}

TankDesign enemy(TankKind kind, uint32_t seed) {
  const bool isHeavy = kind == TankKind::Heavy;
  return {.kind = kind,
          .quality = 3,
          .seed = seed,
          .hull = HullShape::Stepped,
          .gear = isHeavy ? Gear::Overlapping : Gear::Rollers,
          .top = isHeavy ? TopShape::Horseshoe : TopShape::Plates,
          .length = isHeavy ? 6.6f : 5.6f,
          .width = isHeavy ? 3.4f : 2.9f,
          .barrel = isHeavy ? 3.4f : 2.4f,
          .brake = Brake::Baffles,
          .paint = {0x646c74, 0x646c74, 0x50565c}};
}

Solid farTree(Rng& rng) {
  const float high = rng(9, 15);
  return rng.chance(.3f) ? scenery::fir(high, rng.next(), .4f) : scenery::leafyTree(high, 0x486034, rng.next(), .4f);
}

void sow(Solid& field, uint32_t colour, const std::function<V3(V2)>& root, const std::function<float(V2)>& height,
         Rng& rng) {
  field.use([k = rgb(colour)](V3, V3, float light) { return Finish{.colour = k * light, .gloss = .05f}; });
  for (int i = 0; i < 16000; ++i) {
    // Tufts crowd near the eye: half of them fall within about 11 metres, the rest thin out to 42.
    // Beyond 10 metres the blades widen with distance, to make up for their smaller number.
    const float away = 3 * std::pow(14.f, rng());
    const V2 at{rng(-.8f, .8f) * (away + 2), away};
    const float high = height(at), half = std::max(.006f, .0006f * away);
    if (high <= 0) continue;
    const V3 foot = root(at);
    for (int blade = 0; blade < 6; ++blade) {
      const V3 lean{rng(-1, 1), rng(-1, 1), 0}, from = foot + lean * (.08f + .01f * away), side{half, 0, 0};
      const V3 low = unit(lean + V3{0, 0, .6f});
      field.triSmooth(from - side, from + side, from + lean * (.3f * high) + V3{0, 0, high * rng(.6f, 1.1f)}, low, low,
                      kUp, rng(.5f, 1.5f));
    }
  }
}
}  // namespace shots
