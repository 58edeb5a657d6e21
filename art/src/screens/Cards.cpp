/*
 * Builds the back of a card, its face and an empty frame. Rim, pyramids and discs are modelled on
 * a Bench, which shoot() turns into a picture seen from above; glow, shade and emblem are then
 * painted on that picture, so whatever is to cast or catch the Bench's light has to be added
 * before shoot(). The three pictures share cardRim(), which takes the line's paint as a number
 * that the same Bench has handed out.
 */
#include "screens/Plates.h"

#include "drawing/Brush.h"
#include "drawing/Emblem.h"
#include "screens/Bench.h"

namespace {
constexpr float kCardRim = 15, kCut = 15;  // how wide a card's rim is, and how much is cut off its corners

// A card's rim: steel around a line of another paint, with a brass cap on each corner.
void cardRim(Bench& bench, int line, float cut, uint32_t seed) {
  // ring() and bolt() build with the paint chosen last, so use() has to come before them; slab()
  // and disc() are given theirs.
  bench.use(bench.metal(0x666c70, seed)), bench.ring(1, kCardRim - 1, cut, cut * .6f, -4, 9, 3.4f);
  bench.use(line), bench.ring(5.5f, 4, cut * .86f, cut * .76f, 6, 11.5f, 1.3f);
  const int cap = bench.metal(kBrass, seed + 1), dark = bench.metal(kDark, seed + 2);
  bench.atCorners(0, [&](const auto& at) {
    bench.slab({at(1, cut), at(cut, 1), at(40, 1), at(28, 14), at(14, 28), at(1, 40)}, cap, 2, 15, 2.6f);
    bench.use(dark), bench.bolt(at(14, 14), 3.4f, 15);
  });
}

// A card's back of small pyramids side by side, cut off at its edge.
void quilt(Bench& bench, int paint, float inset, float cell, float high) {
  // The cell is stretched or squeezed until a whole number fits: a field 230 wide with cells of 30
  // gets 8 of 28.75. The field must measure at least half a cell, or the rounding gives zero.
  const float x = bench.w * .5f - inset, y = bench.h * .5f - inset, across = 2 * x / std::round(2 * x / cell),
              up = 2 * y / std::round(2 * y / cell);
  bench.use(paint);
  for (int row = 0; row * up <= 4 * y + 1; ++row)
    for (int column = row % 2; column * across <= 4 * x + 1; column += 2) {
      const V2 middle{-x + column * across * .5f, -y + row * up * .5f};
      // Corners beyond the field are pressed onto its edge. A pyramid whose middle lies on the
      // edge is thus halved and ends in an upright wall.
      const auto corner = [&](float u, float v) {
        return V3{std::clamp(middle.x + u * across * .5f, -x, x), std::clamp(middle.y + v * up * .5f, -y, y), 2};
      };
      const V3 ring[] = {corner(1, 0), corner(0, 1), corner(-1, 0), corner(0, -1)};
      for (int i = 0; i < 4; ++i) bench.tri(ring[i], ring[(i + 1) % 4], {middle.x, middle.y, 2 + high});
    }
}
}  // namespace

Canvas cardBack(int w, int h, uint32_t colour, const std::string& glyph, uint32_t seed) {
  Bench bench(w, h);
  const int brass = bench.metal(kBrass, seed + 3), face = bench.enamel(colour, seed + 4, 0, 1),
            dark = bench.enamel(blend(colour, 0x100c0a, .55f), seed + 5, 0);
  cardRim(bench, brass, kCut, seed);
  quilt(bench, face, kCardRim - 2, 30, 3);
  const float radius = w * .33f;
  bench.disc({0, 0}, radius, bench.metal(0x666c70, seed + 6), 0, 9, 3);
  bench.disc({0, 0}, radius - 5, brass, 4, 12, 1.6f);
  bench.disc({0, 0}, radius - 9, dark, 6, 13, 1.4f);
  Canvas c = bench.shoot(.95f);
  // ATOP keeps the picture's alpha, so the shade can't colour places where nothing was built.
  cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
  setGlow(c, {w * .5f, h * .5f}, h * .6f, {{.4, 0, 0}, {1, 0, .6}}), cairo_paint(c);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  const int size = int(radius * 1.5f);
  c.paste(emblem(size, size, glyph, 0xf0b850, 1.2f), (w - size) * .5f, (h - size) * .5f);
  return c;
}

Canvas cardFace(int w, int h, uint32_t colour, float heart, uint32_t seed, bool isSquare) {
  Bench bench(w, h);
  cardRim(bench, bench.enamel(colour, seed + 3, .2f), isSquare ? 2 : kCut, seed);
  bench.slab(bench.cut(kCardRim - 3, 4), bench.enamel(blend(colour, 0x101416, .86f), seed + 4, 0, 1), 0, 2, 0);
  Canvas c = bench.shoot(1), light(w, h);
  const V2 middle{w * .5f, h * heart};
  Rng rng(seed);
  // Each ray stays in its own sector of 20 degrees: its middle lies 6 to 14 degrees in, and it
  // reaches less than 6 to either side.
  for (int ray = 0; ray < 18; ++ray) {
    const float turn = (ray + rng(.3f, .7f)) * kPi / 9, half = rng(.04f, .1f);
    cairo_move_to(light, middle.x, middle.y);
    for (float side : {-half, half})
      cairo_line_to(light, middle.x + h * std::cos(turn + side), middle.y + h * std::sin(turn + side));
    setGlow(light, middle, h * rng(.32f, .5f), {{0, colour, .34}, {1, colour, 0}}), cairo_fill(light);
  }
  light.blur(std::max(2, w / 70));
  setGlow(light, middle, h * .5, {{0, colour, .6}, {.4, colour, .24}, {1, colour, 0}}), cairo_paint(light);
  cairo_save(c);
  cairo_rectangle(c, kCardRim, kCardRim, w - 2 * kCardRim, h - 2 * kCardRim), cairo_clip(c);
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  c.paste(light, 0, 0);
  cairo_restore(c);
  return c;
}

Canvas cardFrame(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  cardRim(bench, bench.metal(kBrass, seed + 3), 2, seed);
  return bench.shoot(1);
}
