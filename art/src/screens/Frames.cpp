/*
 * Models each frame as metal and enamel pieces on a `Bench`, then paints shade or colour on the
 * picture taken of it. The functions first make their materials, then lay slabs, bars, rings and
 * bolts, and end the modelling with `shoot`, which yields the canvas. What needs soft transparency
 * follows with cairo on that canvas: a shadow inside open frames, a glow or a darkening on a
 * closed floor. Item frames and tank cells have such a floor; the others leave their middle open.
 */
#include "screens/Plates.h"

#include "drawing/Brush.h"
#include "screens/Bench.h"

namespace {
// Draws the shadow that a frame throws on what it frames.
void shadeInside(Canvas& c, float frame, float reach) {
  // DEST_OVER paints beneath what is already there, so the bands show only where the frame is
  // transparent and can start 2 pixels under its inner edge. The operator is set back at the end
  // because the canvas goes on to the caller.
  cairo_set_operator(c, CAIRO_OPERATOR_DEST_OVER);
  float w = float(c.w()), h = float(c.h()), inner = frame - 2, outer = frame + reach;
  auto band = [&](V2 near, V2 far, float x, float y, float wide, float high, double alpha) {
    setFade(c, near, far, {{0, 0, alpha}, {1, 0, 0}});
    cairo_rectangle(c, x, y, wide, high), cairo_fill(c);
  };
  // The top and left bands are stronger than the other two, as under a light from the upper left.
  band({0, inner}, {0, outer}, inner, inner, w - 2 * inner, reach + 2, .6);
  band({inner, 0}, {outer, 0}, inner, inner, reach + 2, h - 2 * inner, .5);
  band({0, h - inner}, {0, h - outer}, inner, h - outer, w - 2 * inner, reach + 2, .25);
  band({w - inner, 0}, {w - outer, 0}, w - outer, inner, reach + 2, h - 2 * inner, .25);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

// A bolted cap over each corner.
void squareCaps(Bench& bench, float size, int cap, int bolt) {
  bench.atCorners(.5f, [&](const auto& corner) {
    const auto at = [&](float u, float v) { return corner(u * size, v * size); };
    // The second slab mirrors the first across the diagonal, so the two make an L with arms 18
    // long, times `size`.
    bench.slab({at(0, 0), at(18, 0), at(12, 10), at(0, 10)}, cap, 0, 9, 1.4f);
    bench.slab({at(0, 0), at(10, 0), at(10, 12), at(0, 18)}, cap, 0, 9, 1.4f);
    bench.use(bolt), bench.bolt(at(6, 6), 2.6f * size, 9);
  });
}

// The quality's colour glows on a dark floor.
void tint(Canvas& c, float inset, V2 middle, double radius, uint32_t colour, double strength) {
  cairo_save(c);
  cairo_rectangle(c, inset, inset, c.w() - 2 * inset, c.h() - 2 * inset), cairo_clip(c);
  setGlow(c, middle, radius, {{0, colour, strength}, {1, colour, .04}});
  cairo_paint(c);
  cairo_restore(c);
}

// Darkens the inside of a frame that is empty or holds something plain.
void sink(Canvas& c, float inset) {
  setFade(c, {0, inset}, {0, c.h() - inset}, {{0, 0x06080a, .82}, {.3, 0x0a0e10, .62}, {1, 0x0e1214, .5}});
  cairo_rectangle(c, inset, inset, c.w() - 2 * inset, c.h() - 2 * inset), cairo_fill(c);
}
}  // namespace

Canvas dialogFrame(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x4a5154, seed), brass = bench.metal(kBrass, seed + 1), dark = bench.metal(kDark, seed + 3),
      plate = bench.metal(0x62685c, seed + 4);
  // Coordinates start at the middle of the picture, so `x` and `y` are half its size less one
  // pixel, and `side` mirrors each bar to the opposite edge.
  float x = w * .5f - 1, y = h * .5f - 1;
  const float thick = 14;
  for (float side : {-1.f, 1.f}) {
    bench.bar({-x + 12, side * (y - 1)}, {x - 12, side * (y - thick)}, rim, -2, 6, 2.8f);
    bench.bar({side * (x - 1), -y + 12}, {side * (x - thick), y - 12}, rim, -2, 6, 2.8f);
    bench.bar({-x + thick, side * (y - thick)}, {x - thick, side * (y - thick - 2)}, brass, 0, 4.5f, .8f);
    bench.bar({side * (x - thick), -y + thick}, {side * (x - thick - 2), y - thick}, brass, 0, 4.5f, .8f);
  }
  // The long plates reach 166 from their corner, so in a dialog narrower than about 332 they would
  // overlap.
  bench.atCorners(.5f, [&](const auto& at) {
    // Armour plates wrap each corner, under a brass cap.
    bench.slab({at(14, 0), at(166, 0), at(148, 18), at(14, 18)}, plate, -2, 10, 2.6f);
    bench.slab({at(0, 14), at(0, 68), at(18, 50), at(18, 14)}, plate, -2, 10, 2.6f);
    bench.slab({at(18, 16), at(44, 16), at(16, 44), at(16, 18)}, plate, -2, 8, 1.6f);
    bench.slab({at(0, 15), at(15, 0), at(42, 0), at(34, 8), at(8, 34), at(0, 42)}, brass, 2, 14, 2.4f);
    bench.use(dark), bench.bolt(at(14.5f, 14.5f), 4, 14);
    for (V2 bolt : {at(60, 9), at(96, 9), at(132, 9), at(9, 52)}) bench.bolt(bolt, 3, 10);
  });
  Canvas c = bench.shoot(1.05f);
  shadeInside(c, thick + 2, 16);
  return c;
}

Canvas thinFrame(int w, int h, float thick, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x4a5052, seed), brass = bench.metal(kBrass, seed + 1), dark = bench.metal(0x2a2e30, seed + 3);
  float x = w * .5f - 1, y = h * .5f - 1;
  for (float side : {-1.f, 1.f}) {
    bench.bar({-x, side * y}, {x, side * (y - thick)}, rim, 0, 6, thick * .24f);
    bench.bar({side * x, -y + 2}, {side * (x - thick), y - 2}, rim, 0, 6, thick * .24f);
    bench.bar({-x + thick, side * (y - thick)}, {x - thick, side * (y - thick - 1.6f)}, brass, 0, 4.4f, .3f);
    bench.bar({side * (x - thick), -y + thick}, {side * (x - thick - 1.6f), y - thick}, brass, 0, 4.4f, .3f);
  }
  squareCaps(bench, std::min(thick / 9, 1.05f), brass, dark);  // the caps stay within the corners of 20 pixels
  Canvas c = bench.shoot(1);
  // The frame's width cancels out: the shade ends at thick + 1.6 + 18 - thick = 19.6 pixels
  // whatever `thick` is, and so stays within the same corners of 20.
  shadeInside(c, thick + 1.6f, 18 - thick);
  return c;
}

Canvas itemFrame(int w, int h, int quality, uint32_t seed) {
  Bench bench(w, h);
  uint32_t tone = kQuality[std::clamp(quality, 0, 6)];
  // The measures are those of a picture 113 pixels wide, so at 226 the corner grows from 10 to 20.
  // The band starts at 3.5 and is 5.5 wide, so it ends at 9, where the floor begins.
  float scale = std::min(w, h) / 113.f, corner = 10 * scale;
  int rim = bench.metal(0x3a3f42, seed), band = bench.enamel(quality < 2 ? 0x8e918a : tone, seed + 1, .4f),
      floor = bench.enamel(kDark, seed + 2, 0);
  bench.slab(bench.cut(1, corner), rim, -4, 4, 1.8f * scale);
  bench.use(band), bench.ring(3.5f * scale, 5.5f * scale, corner, corner * .8f, 3, 10 * scale, .9f * scale);
  bench.slab(bench.cut(9 * scale, corner * .8f), floor, 3, 4.2f, 0);
  Canvas c = bench.shoot(1);
  if (quality < 2)
    sink(c, 10 * scale);
  else
    tint(c, 10 * scale, {w * .5f, h * .62f}, std::max(w, h) * .56, tone, .62);
  return c;
}

Canvas tankCell(int w, int h, int quality, uint32_t seed) {
  Bench bench(w, h);
  uint32_t tone = kQuality[std::clamp(quality, 0, 6)];
  float corner = 9;
  int rim = bench.metal(0x3a3f42, seed), band = bench.enamel(quality < 2 ? 0x83867f : tone, seed + 1, .5f),
      floor = bench.enamel(0x2b3130, seed + 2, 0);
  bench.slab(bench.cut(1, corner), rim, -3, 3, 1.6f);
  bench.use(band), bench.ring(3.4f, 3.4f, corner, corner - 1.4f, 2, 7, .8f);
  bench.slab(bench.cut(6.5f, corner - 2), floor, 2, 3.2f, 0);
  Canvas c = bench.shoot(1);
  if (quality < 2)
    sink(c, 7);
  else
    tint(c, 7, {w * .86f, h * .95f}, w * .95, tone, .62);
  cairo_save(c);
  cairo_rectangle(c, 7, 7, w - 14, h - 14), cairo_clip(c);
  setColour(c, 0xffffff, .035);  // hatching in the corner
  cairo_set_line_width(c, 5);
  // Seven strokes 13 apart rise at 45 degrees from the lower edge; the clip cuts off what would
  // run over the band.
  for (int i = 0; i < 7; ++i) cairo_move_to(c, w * .62 + i * 13, h), cairo_line_to(c, w * .62 + i * 13 + 60, h - 60);
  cairo_stroke(c);
  cairo_restore(c);
  return c;
}

Canvas qualityRim(int w, int h, int quality, float thick, uint32_t seed, bool isSquare) {
  Bench bench(w, h);
  const float corner = isSquare ? 2 : thick * 1.5f, edge = isSquare ? 0 : 1;
  bench.use(bench.metal(0x3a3f42, seed)), bench.ring(edge, thick, corner, corner * .7f, -2, 4, 1.4f);
  bench.use(bench.enamel(quality < 2 ? 0x8e918a : kQuality[std::clamp(quality, 0, 6)], seed + 1, .4f));
  // With a `thick` of 10 and round corners the metal spans 1 to 11 and the enamel 3.6 to 8.4,
  // which leaves 2.6 of bare metal on either side.
  bench.ring(edge + thick * .26f, thick * .48f, corner, corner * .85f, 2, 8, thick * .1f);
  if (isSquare)
    squareCaps(bench, thick / 9, bench.metal(quality < 5 ? 0x8c9498 : kBrass, seed + 2), bench.metal(kDark, seed + 3));
  return bench.shoot(1);
}
