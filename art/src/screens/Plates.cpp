/*
 * Draws the plates of the interface, from buttons and tabs to title bands, crests and the winged
 * result sign. Each public function makes a Bench, mixes its paints from neighbouring seeds and
 * stacks outlines that mostly shrink as they rise, so that a lower layer shows as a border around
 * the next. `shoot` turns the stack into a Canvas, and highlights, shadows and words can only be
 * added after that. Bench positions count from the centre with y upwards, those on the Canvas from
 * the upper left with y downwards. Some outlines run past the canvas on purpose, so that a plate
 * seems to grow out of the screen's edge.
 */
#include "screens/Plates.h"

#include "drawing/Brush.h"
#include "drawing/Words.h"
#include "screens/Bench.h"

namespace {
void brightenUpperHalf(Canvas& c, bool isRound, float inset, double strength) {
  const int w = c.w(), h = c.h();
  cairo_save(c);
  // In cairo's downward y the angles from pi to 2 pi are the upper half. The radius stays 2 pixels
  // inside the face of a round button, as the rectangle does with `inset` for the others.
  if (isRound)
    cairo_arc(c, w * .5, h * .5, std::min(w, h) * .5 - 11, kPi, 2 * kPi);
  else
    cairo_rectangle(c, inset + 2, inset + 2, w - 2 * inset - 4, (h - 2 * inset) * .42);
  cairo_clip(c);
  // The round highlight is gone at 95% of the way to the middle, so no line shows where the half
  // circle ends. ATOP then keeps it off transparent pixels.
  setFade(c, {0, inset}, {0, h * .5f}, {{0, 0xfff7d8, strength}, {isRound ? .95 : 1, 0xfff7d8, isRound ? 0 : .02}});
  cairo_set_operator(c, CAIRO_OPERATOR_ATOP), cairo_paint(c);
  cairo_restore(c);
}

// Long feathers under short ones, each with a bent tip.
void feathers(Bench& bench, V2 root, int light, int dark) {
  const float scale = bench.h / 158.f;
  for (float side : {-1.f, 1.f})
    for (bool isShort : {false, true})
      for (int i = 7; i >= 0; --i) {
        // i = 0 is the lowest, longest and flattest feather at 2 degrees, i = 7 the shortest and
        // steepest at 59.4. Heights fall as i grows, so lower feathers overlap those above, and
        // the extra 7 lifts the short row over the long one.
        const float reach = bench.w * (isShort ? .105f : .205f) * (1 - i * (isShort ? .05f : .075f)),
                    turn = radians(2.f + i * 8.2f), z = -6 + (7 - i) * .7f + isShort * 7;
        const V2 way{std::cos(turn) * side, std::sin(turn)}, from{side * root.x, root.y + i * 7.2f * scale};
        // The perpendicular of `way`, turned so that it points upwards on both wings; without that
        // the tips of one wing would bend down.
        const V2 up = V2{-way.y * side, way.x * side} * (way.x * side < 0 ? -1.f : 1.f);
        const float half = (isShort ? 7.f : 7.6f) * scale;
        // The lower edge leaves the straight at 80% of the length and climbs to a tip above the
        // feather's upper edge, which makes the bend.
        bench.slab(
            {from - up * half, from + way * (reach * .80f) - up * half, from + way * (reach * .97f) + up * (half * .1f),
             from + way * reach + up * (half * 1.1f), from + way * (reach * .8f) + up * half, from + up * half},
            (i + isShort) % 2 ? light : dark, z, z + 6, 2.0f);
      }
}

void medal(Bench& bench, float y, float radius, int metal, int ribbon) {
  const float scale = bench.h / 158.f;
  for (float side : {-1.f, 1.f}) {
    const auto at = [&](float out, float up) { return V2{side * out * scale, y + up * scale}; };
    const V2 above{side * 6, y - radius * .3f}, below{side * 6, y - radius * .95f};
    // The notch at 62 between the corners at 74 gives the ribbon its swallow tail. Its inner ends
    // lie at 18, under the medal's floor at 19, so the disc hides the join.
    bench.slab({above, at(74, 5), at(62, -5), at(74, -17), below}, ribbon, 14, 18, 1);
  }
  bench.use(metal).lathe(
      {0, y, 10}, kUp,
      {{0, 0}, {0, radius}, {10, radius}, {13, radius * .93f}, {13, radius * .84f}, {9, radius * .80f}, {9, 0}}, 48);
  bench.use(ribbon).lathe({0, y, 17}, kUp, {{0, radius * .8f}, {3, radius * .76f}, {4, radius * .3f}, {4, 0}}, 48);
  bench.use(metal).star({0, y, 20}, .66f * radius, .27f * radius, radius * .3f);
}
}  // namespace

Canvas button(int w, int h, uint32_t colour, State state, Outline outline, uint32_t seed) {
  Bench bench(w, h);
  const bool isDown = state == State::Pressed, isOff = state == State::Disabled, isRound = outline == Outline::Round;
  const int rim = bench.metal(kRim, seed), brass = bench.metal(isOff ? 0x4e5252 : 0x9c7c40, seed + 1),
            face = bench.enamel(isOff ? 0x3c4041 : colour, seed + 2, isOff ? .3f : 1, isOff ? .8f : 0);
  float inset = 7;
  if (isRound) {
    const float radius = std::min(w, h) * .5f - 1;
    const auto collar = [&](int paint, float from, float to, float z) {  // a ring between two radii
      // The profile starts at -3, so adding 3 makes `z` the height of the collar's top. Pressed,
      // the rim stands at 7 over a face at 2; otherwise the face at 7 stands over a rim at 4.
      bench.use(paint).lathe({0, 0, -3}, kUp, {{0, from}, {z + 3, from}, {z + 3, to}, {0, to}}, 64, 1.2f);
    };
    bench.disc({0, 0}, radius - 3, isDown ? rim : face, -4, 0, 0);
    collar(rim, radius, radius - 6, isDown ? 7 : 4), collar(brass, radius - 5.4f, radius - 7.4f, isDown ? 6.5f : 5);
    bench.disc({0, 0}, radius - 8, face, 0, isDown ? 2 : 7, isDown ? .8f : 2.6f);
  } else {
    const float corner = outline == Outline::Square ? 3.2f : std::min(14.f, h * .2f);
    bench.slab(bench.cut(1, corner), rim, -4, 3, 1.6f);
    bench.use(brass), bench.ring(3.2f, 1.7f, corner, corner - .7f, 3, 4.2f);
    // The commas keep all three steps under the `if`. Only a pressed button gets this wall, up to
    // 8 around a face at 4, and a smaller inset that widens the face towards it.
    if (isDown) bench.use(rim), bench.ring(3, 3.6f, corner, corner - 1.5f, 3, 8), inset = 6.2f;
    // The face's corner is 3 less than the plate's. That leaves .2 for Square, and Cut needs a
    // height above 15 to stay above zero.
    bench.slab(bench.cut(inset, corner - 3), face, 0, isDown ? 4 : 9, isDown ? .8f : 2.6f);
  }
  Canvas c = bench.shoot(isDown ? .62f : .78f);
  if (!isDown) brightenUpperHalf(c, isRound, inset, isOff ? .04 : .13);
  return c;
}

Canvas tab(int w, int h, bool chosen, uint32_t seed) {
  Bench bench(w, h);
  const int rim = bench.metal(chosen ? 0x6a6a58 : 0x3e4447, seed),
            brass = bench.metal(chosen ? 0xc09a4c : 0x5c5a4c, seed + 1),
            face = bench.enamel(chosen ? 0x7a5216 : 0x39413f, seed + 2, .6f);
  const float x = w * .5f - 1, y = h * .5f - 1;
  const auto plate = [&](float inset, float corner, int paint, float from, float to, float bevel) {
    // `low` ignores the inset and lies 5 pixels below the canvas, so the lower bevel is cut off
    // and all layers run down to the edge.
    const float right = x - inset, top = y - inset, low = -y - 6;  // it stands on the lower edge
    // The sides end at y - corner, not top - corner, so `corner` must exceed `inset`. The face,
    // with 6 and 9.5, gets a cut 9.5 wide but only 3.5 high.
    const std::vector<V2> outline{{-right, low},         {right, low},           {right, y - corner},
                                  {right - corner, top}, {-right + corner, top}, {-right, y - corner}};
    bench.slab(outline, paint, from, to, bevel);
  };
  plate(0, 11, rim, -4, 3, 2), plate(4, 10, brass, 0, 5, 1), plate(6, 9.5f, face, 0, chosen ? 8 : 6, 1.6f);
  if (chosen) bench.bar({-x + 18, -y + 1}, {x - 18, -y + 5}, brass, 4, 11, 1.2f);
  return bench.shoot(chosen ? 1.05f : .8f);
}

Canvas titleBand(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x565c5e, seed), brass = bench.metal(kBrass, seed + 1),
      face = bench.enamel(0x333d33, seed + 2, .8f), dark = bench.metal(kDark, seed + 3);
  const float x = w * .5f - 2, y = h * .36f;
  bench.blade(x, y * .42f, y * .42f, dark, -8, 0, 1.6f);
  bench.blade(x - 8, y * .22f, y * .22f, brass, -4, 2, 1);
  for (float side : {-1.f, 1.f})  // fins behind the plate
    for (float up : {y, -y}) {
      // `side` mirrors the fin left to right and the sign of `up` mirrors it top to bottom, so one
      // shape serves all four.
      const auto at = [&](float in, float high) { return V2{side * (x - in), up * high}; };
      bench.slab({at(16, .78f), at(52, .78f), at(70, .3f), at(34, .3f)}, rim, -4, 3, 1.4f);
    }
  bench.blade(x - 30, y, y * .7f, rim, -2, 6, 2.4f);
  bench.blade(x - 36, y - 4, y * .66f, brass, 4, 8, 1.2f);
  bench.blade(x - 40, y - 6.5f, y * .62f, face, 5, 9.5f, 1.2f);
  bench.use(brass);
  for (float side : {-1.f, 1.f}) bench.bolt({side * (x - 52), 0}, 3.4f, 9.5f);
  return bench.shoot(1);
}

Canvas hangingBand(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x565c5e, seed), brass = bench.metal(kBrass, seed + 1),
      face = bench.enamel(0x333d33, seed + 2, .8f), dark = bench.metal(kDark, seed + 3);
  // `top` lies 6 pixels above the canvas, so the band seems to hang from the edge. Each end slopes
  // inwards by `lean`: at a height of 60 the foot is 37.2 shorter on each side.
  float x = w * .5f - 1, top = h * .5f + 6, y = -h * .5f + 2, lean = h * .62f;
  auto plate = [&](float inset, float low, int paint, float from, float to, float bevel) {
    bench.slab({{-x + inset, top}, {x - inset, top}, {x - inset - lean, y + low}, {-x + inset + lean, y + low}}, paint,
               from, to, bevel);
  };
  plate(0, 0, rim, -4, 4, 2.4f), plate(7, 5, brass, 0, 6.5f, 1.2f), plate(10.5f, 8, face, 2, 8, 1.2f);
  for (float side : {-1.f, 1.f}) {
    bench.bar({side * (x - lean - 20), y - 1}, {side * (x - lean - 58), y + 9}, dark, 2, 11, 1.6f);
    bench.use(brass), bench.bolt({side * (x - lean * .86f - 6), h * .16f}, 3.6f, 8);
  }
  return bench.shoot(1);
}

Canvas sideBar(int w, int h, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x4c5254, seed), brass = bench.metal(kBrass, seed + 1), dark = bench.metal(kDark, seed + 3);
  float x = w * .5f - 1, top = h * .5f + 4, y = -h * .5f + 2;
  bench.slab({{-x, top}, {x, top}, {x - h * .9f, y}, {-x, y}}, rim, -4, 3, 2);
  bench.bar({-x, y + 6}, {x - h * 1.1f, y + 8}, brass, 0, 5, .6f);
  for (int i = 0; i < 5; ++i) {
    // Slots are 34 apart and lean to the left going down. The fifth ends 184 from the left edge at
    // the top, so the bar must be clearly wider than that.
    const auto at = [&](float right, float up) { return V2{-x + right + i * 34.f, up}; };
    bench.slab({at(30, top), at(48, top), at(36, y + 13), at(18, y + 13)}, dark, 0, 4.4f, 1);
  }
  return bench.shoot(1);
}

Canvas topRail(int w, int h, uint32_t seed) {
  constexpr float kReach = 23, kBolts = 74, kShade = 14;  // pixels; the screen cuts off the upper ten
  Bench bench(w, h);
  int steel = bench.metal(0x4c5254, seed), brass = bench.metal(kBrass, seed + 1);
  // The rail runs 8 pixels past the top and both sides, so only the bevel at its foot is seen.
  const float x = w * .5f + 8, top = h * .5f + 8, foot = h * .5f - kReach;
  bench.bar({-x, foot}, {x, top}, steel, -4, 3, 2), bench.bar({-x, foot + 2}, {x, foot + 3.6f}, brass, 0, 4.4f, .5f);
  bench.use(brass);
  for (float at = -w * .5f + kBolts / 2; at < x; at += kBolts) bench.bolt({at, foot + 8.5f}, 2.2f, 3);
  Canvas c = bench.shoot(1);
  // DEST_OVER lays the shadow behind the finished rail. It starts one pixel above the foot so that
  // no light gap shows there. The operator is set back because it would stay in force for later
  // drawing on this canvas.
  cairo_set_operator(c, CAIRO_OPERATOR_DEST_OVER);
  setFade(c, {0, kReach}, {0, kReach + kShade}, {{0, 0, .5}, {1, 0, 0}});
  cairo_rectangle(c, 0, kReach - 1, w, kShade + 1), cairo_fill(c);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  return c;
}

Canvas crest(int w, int h, uint32_t colour, uint32_t rim, uint32_t seed) {
  Bench bench(w, h);
  auto plate = [&](float inset, int paint, float from, float to, float bevel) {
    // The point at the foot moves in by only .7 of the inset, since .3 of it is added back below.
    float x = w * .5f - 1 - inset, y = h * .5f - 1 - inset;
    const std::vector<V2> outline{{-x, y * .72f},        {-x * .7f, y},         {x * .7f, y},          {x, y * .72f},
                                  {x * .94f, -y * .34f}, {0, -y - inset * .3f}, {-x * .94f, -y * .34f}};
    bench.slab(outline, paint, from, to, bevel);
  };
  // The border grows with the crest up to 15, reached at a size of 284. At 100 it is 5.8, and the
  // enamel starts 12.2 from the edge.
  float thick = std::min(std::min(w, h) * .05f + .8f, 15.f);
  plate(0, bench.metal(kRim, seed), -3, 3, 1.4f);
  plate(thick, bench.metal(rim, seed + 1), 0, 6, thick * .5f);
  plate(thick * 2.1f, bench.enamel(colour, seed + 2, .5f), 0, 7, 1.2f);
  return bench.shoot(1.05f);
}

Canvas plaque(int w, int h, uint32_t colour, uint32_t seed) {
  Bench bench(w, h);
  int rim = bench.metal(0x565c5e, seed), brass = bench.metal(kBrass, seed + 1),
      face = bench.enamel(colour, seed + 2, 1);
  const auto plate = [&](float inset, int paint, float from, float to, float bevel) {
    // The height shrinks by only .7 of the inset and the pointed ends by half of it, so borders
    // are thinner above and below than at the sides.
    bench.blade(w * .5f - 1 - inset, h * .5f - 1 - inset * .7f, h * .30f - inset * .5f, paint, from, to, bevel);
  };
  plate(0, rim, -3, 3, 1.8f), plate(5, brass, 0, 5, 1.2f), plate(8, face, 0, 6.5f, 1.2f);
  return bench.shoot(1);
}

Canvas wings(int w, int h, const std::string& text, bool lost, uint32_t seed) {
  Bench bench(w, h);
  const int rim = bench.metal(0x565c5e, seed), brass = bench.metal(lost ? 0x868c8c : 0xb48c44, seed + 1),
            pale = bench.metal(lost ? 0x5c6262 : 0x8a7444, seed + 4),
            face = bench.enamel(lost ? 0x2c3134 : 0x39443a, seed + 2, .7f),
            red = bench.enamel(lost ? 0x3a3f42 : 0x8c2f22, seed + 3, .4f);
  const float x = w * .315f, y = h * .29f, middle = -h * .12f;  // half the plate's width and height, and where it lies
  feathers(bench, {x - 16 * (h / 158.f), middle - y * .62f}, pale, brass);
  const auto plate = [&](float grow, int paint, float from, float to, float bevel) {
    bench.blade(x + grow, y + grow, (y + grow) * .6f, paint, from, to, bevel, middle);
  };
  // The face tops out at 16.5, above the highest feather at 11.9, so the plate covers the roots of
  // the wings.
  plate(6, rim, 4, 12, 2.4f), plate(1, brass, 10, 15, 1.4f), plate(-3, face, 12, 16.5f, 1.4f);
  medal(bench, middle + y + h * .06f, h * .155f, brass, red);  // on the plate's upper edge
  Canvas c = bench.shoot(.95f);
  // The box is the plate's middle in canvas pixels, hence the minus before `middle`, and leaves
  // out the pointed ends. It starts at .429 of the height, just below the medal, which ends at
  // .425, so moving either needs a look at the other.
  words(c, text, w * .5f - x + y * .6f, h * .5f - middle - y * .66f, 2 * (x - y * .6f), y * 1.32f,
        *inkByName(lost ? "steel" : "brass"));
  return c;
}
