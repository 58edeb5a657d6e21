/*
 * Draws larger set pieces such as doors, wheels, stars and a flag, each on a Canvas of its own.
 * Except for the flag, which is drawn flat strip by strip, each function stacks solid shapes on a
 * Bench by height, has `shoot` turn them into a picture, and may then shade it or lay a backdrop
 * with cairo. Bench coordinates start at the centre with y upwards, cairo's at the upper left with
 * y downwards, so a position used in both must be converted. Bolts, stars and turned shapes have
 * no paint argument, so `use` must come before them.
 */
#include "screens/Plates.h"

#include "drawing/Brush.h"
#include "drawing/Emblem.h"
#include "screens/Bench.h"

Canvas beam(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  bench.bar({-w * .5f, -h * .5f}, {w * .5f, h * .5f}, bench.metal(0x4a5154, seed), -3, 6, std::min(w, h) * .2f);
  return bench.shoot(1);
}

Canvas wavingFlag(int w, int h, const std::string& glyph, uint32_t colour, float time) {
  const float fine = 2, pole = w * .1f, top = h * .1f, wide = w * .82f, high = h * .66f;
  // The cloth is painted once at twice its final size and pasted back at 1 / fine, which keeps
  // emblem and border sharp when strips land between pixels.
  Canvas cloth(int(wide * fine), int(high * fine)), c(w, h);
  setColour(cloth, colour), cairo_paint(cloth);
  cairo_rectangle(cloth, 5, 5, cloth.w() - 10, cloth.h() - 10), stroke(cloth, 7, tone::brass);
  int size = int(high * fine * .74f);
  cloth.paste(emblemShape(size, glyph, tone::cream), (cloth.w() - size) * .5f, (cloth.h() - size) * .5f);
  for (float x = 0; x < wide; x += .5f) {  // strip by strip, free end waving most
    // `free` is 0 at the pole, so the fixed edge neither lifts nor changes shade. Times 0 and 1
    // differ by one full turn of the phase and look the same, so a loop of frames closes. The
    // cosine follows the slope of the sine, lightening one flank of a wave and darkening the
    // other.
    float free = x / wide, phase = (free * 1.4f - time) * 2 * kPi, lift = std::sin(phase) * h * .07f * free,
          light = std::cos(phase) * free;
    cairo_save(c);
    cairo_rectangle(c, pole + x * .98f, 0, 1.2, h), cairo_clip(c);
    // At x = 50 the clip starts at pole + 49 and the cloth lies at pole - 1, so the strip shows
    // column 50. The flag is thus squeezed to 98% of its width without losing a column, and as
    // strips are 1.2 wide but only .49 apart, no gaps open.
    c.paste(cloth, pole - x * .02f, top + lift, 1 / fine);
    setColour(c, light > 0 ? 0xffffff : 0x000000, std::fabs(light) * .28);
    // ATOP tints only where there is cloth. The restore below ends both clip and operator;
    // otherwise the pole couldn't be drawn on the empty canvas.
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP), cairo_paint(c);
    cairo_restore(c);
  }
  setFade(c, {pole - 5, 0}, {pole + 1, 0}, {{0, 0xe8c880}, {1, 0x6a4c20}});
  cairo_rectangle(c, pole - 5, 2, 5, h - 2), cairo_fill(c);
  return c;
}

Canvas commanderPanel(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x4a5154, seed), brass = bench.metal(kBrass, seed + 1), dark = bench.metal(kDark, seed + 2);
  // These two let the layout be written in pixels from the upper left: with w = 400, pixel 9
  // becomes -191.
  auto x = [&](float pixel) { return pixel - w * .5f; };
  auto y = [&](float pixel) { return h * .5f - pixel; };
  auto border = [&](float left, float top, float right, float bottom, float wide, int paint, float from,
                    float to) {  // around an opening
    bench.bar({x(left - wide), y(top - wide)}, {x(right + wide), y(top)}, paint, from, to, 1.6f);
    bench.bar({x(left - wide), y(bottom)}, {x(right + wide), y(bottom + wide)}, paint, from, to, 1.6f);
    bench.bar({x(left - wide), y(top - 1)}, {x(left), y(bottom + 1)}, paint, from, to, 1.6f);
    bench.bar({x(right), y(top - 1)}, {x(right + wide), y(bottom + 1)}, paint, from, to, 1.6f);
  };
  const auto edge = [&](float top, float high, int paint, float to) {  // along the plate, whose end is slanted
    // The end moves left by a fifth of a pixel for each pixel down: about 398 at 9 and 378 at 108.
    // The backdrop's corners at 398 and 379 follow the same slant, so change them together.
    const float end = 400 - top * .2f;
    bench.slab({{x(122), y(top)}, {x(end), y(top)}, {x(end - high * .2f), y(top + high)}, {x(122), y(top + high)}},
               paint, 0, to, 1.2f);
  };
  border(9, 13, 117, 121, 7, rim, 0, 9), border(10, 14, 116, 120, 2, brass, 4, 11);
  edge(8, 4, rim, 6), edge(106, 4, rim, 6), edge(12, 1.6f, brass, 5), edge(104.4f, 1.6f, brass, 5);
  for (V2 at : {V2{8, 11}, V2{118, 11}, V2{8, 123}, V2{118, 123}}) {
    const float left = x(at.x - 8), right = x(at.x + 8), top = y(at.y - 8), low = y(at.y + 8);
    bench.slab({{left, top}, {right, top}, {right, low}, {left, low}}, brass, 2, 13, 2.4f);
    bench.use(dark), bench.bolt({x(at.x), y(at.y)}, 3, 13);
  }
  Canvas metal = bench.shoot(1.05f), c(w, h);
  trace(c, {{122, 9}, {398, 9}, {379, 108}, {122, 108}}), cairo_rectangle(c, 143, 84, 233, 14);
  // Under this rule the rectangle inside the outline counts as a hole, so the strip from 143 to
  // 376 stays transparent.
  cairo_set_fill_rule(c, CAIRO_FILL_RULE_EVEN_ODD);
  setFade(c, {0, 9}, {0, 108}, {{0, 0x343c36, .95}, {.5, 0x1c211f, .95}, {1, 0x121517, .95}});
  cairo_fill(c);
  cairo_rectangle(c, 9, 92, 108, 29);  // the level stands at the portrait's foot
  setFade(c, {0, 92}, {0, 121}, {{0, 0x0a0c0c, 0}, {.5, 0x0a0c0c, .7}, {1, 0x0a0c0c, .85}});
  cairo_fill(c);
  c.paste(metal, 0, 0);
  return c;
}

Canvas door(int w, int h, bool upper, uint32_t seed) {
  Bench bench(w, h);
  int plate = bench.metal(0x3a4144, seed, .3f), rib = bench.metal(0x4c5456, seed + 1),
      dark = bench.metal(0x1c2123, seed + 2), brass = bench.metal(0x9a7a3e, seed + 3);
  // Everything below is placed from `seam` in the direction `up`. The upper door has its seam on
  // its lower edge and the lower door on its upper edge, so one set of numbers draws both as
  // mirror images.
  const float x = w * .5f, y = h * .5f, up = upper ? 1.f : -1.f, seam = -up * y;
  int stripes = bench.addPaint([=](V3 p, V3, float e) {  // warning stripes along the seam, worn
    // Adding 4000 keeps the sum positive, as fmod would return negative remainders and spoil the
    // 28-pixel stripes. At the seam p.y * up is -h / 2 in both halves, so the stripes of two doors
    // of equal size meet.
    float n = cloud(p * .05f, seed + 4, 4), t = std::fmod(p.x + p.y * up + 4000, 56.f);
    Rgb k = mix(t < 28 ? rgb(0xc49a38) : rgb(0x1d1f1e), rgb(0x50544e), ramp(.55f, .7f, n) * .7f);
    return Finish{.colour = k * (.7f + .4f * n + .4f * e), .gloss = .2f, .metal = .1f, .rough = .05f};
  });
  bench.bar({-x - 4, -y - 4}, {x + 4, y + 4}, dark, -10, -4, 0);
  for (int i = -4; i < 4; ++i)  // plates between the ribs
    for (int j = 0; j < 2; ++j) {
      float x0 = i * 160 + 8.f, y0 = seam + up * (64 + j * 148);
      bench.bar({x0, y0}, {x0 + 144, y0 + up * 138}, plate, -6, 2, 3);
      bench.use(rib);
      for (float u : {10.f, 134.f})
        for (float v : {10.f, 128.f}) bench.bolt({x0 + u, y0 + up * v}, 4, 2);
    }
  // Ribs 14 wide cover the 16-pixel gaps between plates but for a pixel on each side, where the
  // dark backing shows. Nine ribs at steps of 160 reach from -640 to 640.
  for (int i = -4; i <= 4; ++i) bench.bar({i * 160 - 7.f, seam + up * 56}, {i * 160 + 7.f, -seam}, rib, -4, 12, 3);
  bench.bar({-x - 4, seam + up * 200}, {x + 4, seam + up * 216}, rib, -4, 9, 3);
  bench.bar({-x - 4, seam - up * 6}, {x + 4, seam + up * 58}, rib, -4, 12, 4);
  bench.bar({-x - 4, seam + up * 12}, {x + 4, seam + up * 44}, stripes, 0, 14, 1);
  // Half of the round lock that both doors share.
  auto dome = [&](float radius, float from, float to, int paint) {
    bench.disc({0, seam}, radius, paint, from, to, 3, 96);
  };
  dome(132, 0, 18, dark), dome(124, 0, 22, rib), dome(96, 0, 24, brass), dome(90, 0, 26, plate);
  bench.use(dark);
  // The bolts are 15 degrees apart. The offset of .13 is about half a step, so none is centred on
  // the seam and cut in two.
  for (int i = 0; i < 24; ++i)
    bench.bolt({110 * std::cos(i * kPi / 12 + .13f), seam + 110 * std::sin(i * kPi / 12 + .13f)}, 5, 22);
  bench.use(brass).star({0, seam, 26}, 76, 30, 24);
  Canvas c = bench.shoot(.9f);
  setFade(c, {0, upper ? 0.f : float(h)}, {0, upper ? float(h) : 0.f}, {{0, 0, .55}, {.7, 0, 0}});
  cairo_paint(c);
  return c;
}

Canvas trackRing(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  int steel = bench.metal(0x5a6062, seed), dark = bench.metal(0x2a2e30, seed + 1),
      brass = bench.metal(kBrass, seed + 2);
  const int links = 24;
  float radius = std::min(w, h) * .5f - 6;
  for (int i = 0; i < links; ++i) {
    float turn = 2 * kPi * i / links;
    V2 out{std::cos(turn), std::sin(turn)}, along{-out.y, out.x};
    auto piece = [&](float from, float to, float half, int paint, float z0, float z1, float bevel) {
      V2 p = out * from, q = out * to;
      bench.slab({p - along * half, q - along * half, q + along * half, p + along * half}, paint, z0, z1, bevel);
    };
    // Half of one link's share of the circle: with radius 94 it is 12.3. The steel shoe takes .82
    // of it and leaves gaps, while the lower dark piece takes 1.1 and overlaps its neighbours into
    // a closed band.
    float half = radius * kPi / links;
    piece(radius - 30, radius, half * .82f, steel, 0, 9, 2), piece(radius - 24, radius - 8, half * 1.1f, dark, 0, 5, 1);
    piece(radius - 19, radius - 12, half * .5f, i % 6 ? dark : brass, 6, 14, 1.6f);
  }
  Canvas ring = bench.shoot(1.1f), c(w, h);
  // The backdrop ends at radius - 22, beneath links that begin at radius - 30, so its edge stays
  // hidden.
  cairo_arc(c, w * .5, h * .5, radius - 22, 0, 2 * kPi);
  setGlow(c, {w * .5f, h * .5f}, radius - 20, {{0, 0x0c0f10, .78}, {.8, 0x0c0f10, .66}, {1, 0x0c0f10, .9}});
  cairo_fill(c);
  c.paste(ring, 0, 0);
  return c;
}

Canvas wheel(int w, int h, bool lit, uint32_t seed) {
  Bench bench(w, h);
  int steel = bench.metal(lit ? 0x7a6a48 : 0x565c5e, seed), dark = bench.metal(kDark, seed + 1),
      brass = bench.metal(kBrass, seed + 2), face = bench.enamel(lit ? 0x3f5f78 : 0x333a38, seed + 3, .4f);
  const float radius = std::min(w, h) * .5f - 1;
  const int teeth = radius > 80 ? 20 : 14;
  for (int i = 0; i < teeth; ++i) {
    float turn = 2 * kPi * i / teeth, half = radius * kPi / teeth * .56f;
    // Teeth start at .82 of the radius, inside the disc of .87 drawn below, so no gap shows at
    // their roots.
    V2 out{std::cos(turn), std::sin(turn)}, along{-out.y, out.x}, p = out * (radius * .82f), q = out * radius;
    bench.slab({p - along * half, q - along * (half * .66f), q + along * (half * .66f), p + along * half}, steel, -4, 6,
               1.6f);
  }
  bench.disc({0, 0}, radius * .87f, steel, -4, 7, 2.4f), bench.disc({0, 0}, radius * .70f, brass, 0, 9, 1.2f);
  bench.disc({0, 0}, radius * .66f, face, 0, 10, 1.2f);
  bench.use(dark);
  for (int i = 0; i < 8; ++i)
    bench.bolt({radius * .78f * std::cos(i * kPi / 4), radius * .78f * std::sin(i * kPi / 4)}, radius * .035f + 1, 7);
  if (!lit) bench.disc({0, 0}, radius * .26f, steel, 0, 14, 2), bench.disc({0, 0}, radius * .12f, dark, 0, 17, 1.6f);
  return bench.shoot(lit ? 1.15f : .95f);
}

Canvas star(int size) {
  Bench bench(size, size);
  bench.use([](V3, V3, float) { return Finish{.colour = rgb(0xe0a83c), .gloss = .7f, .metal = .7f}; });
  float radius = size * .48f;
  bench.star({0, -size * .03f, 0}, radius, radius * .45f, radius * .5f);
  Canvas metal = bench.shoot(1.5f), c(size, size);
  for (int i = 0; i < 10; ++i) {
    double turn = kPi * i / 5 - kPi / 2, reach = i % 2 ? radius * .42f : radius;
    // The star was set .03 of the size below the centre, which is .53 in cairo's downward y. At
    // size 100 the upper tip is at 5 and the outline reaches 4 further, so it still fits.
    cairo_line_to(c, size * .5 + std::cos(turn) * reach, size * .53 + std::sin(turn) * reach);
  }
  cairo_close_path(c);
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND), cairo_set_line_width(c, size * .08);
  setColour(c, 0x120e08), cairo_stroke_preserve(c), cairo_fill(c);
  c.paste(metal, 0, 0);
  return c;
}

Canvas seal(int size, const std::string& glyph, uint32_t colour) {
  Bench bench(size, size);
  float radius = size * .5f - 1;
  // Each pair in the profile is a height and a radius. From the base at -3 the rim rises to 6 and
  // drops to a floor at 2, which leaves a dish for the enamel.
  bench.use(bench.metal(kBrass, 3))
      .lathe({0, 0, -3}, kUp,
             {{0, 0}, {0, radius}, {6, radius}, {9, radius * .93f}, {9, radius * .84f}, {5, radius * .80f}, {5, 0}},
             60);
  bench.use(bench.enamel(colour, 4, .4f))
      .lathe(kUp, kUp, {{0, radius * .8f}, {2, radius * .78f}, {3, radius * .4f}, {3, 0}}, 60);
  Canvas c = bench.shoot(1.1f);
  if (glyph.empty()) return c;
  int inner = int(size * .58f);
  // Rounding keeps the cream emblem on whole pixels: size 100 gives an emblem of 58 at 21. The
  // dark copy goes first, slightly right and down, as its shadow.
  float at = std::round((size - inner) * .5f);
  c.paste(emblemShape(inner, glyph, 0x100c08), at + .8f, at + 1.4f, 1, .8f);
  c.paste(emblemShape(inner, glyph, tone::cream), at, at);
  return c;
}
