#include "screens/Plates.h"

#include "drawing/Brush.h"
#include "drawing/Emblem.h"
#include "drawing/Words.h"

namespace {
// Builds a plate, seen straight from above. A unit is a pixel, the picture's middle is the origin, and y runs up.
struct Bench {
  Solid s;
  int w, h;
  Bench(int W, int H) : w(W), h(H) {}

  std::vector<V2> cut(float inset, float corner) const {  // an outline with cut corners
    float x = w * .5f - inset, y = h * .5f - inset, k = corner;
    return {{-x + k, -y}, {x - k, -y}, {x, -y + k}, {x, y - k}, {x - k, y}, {-x + k, y}, {-x, y - k}, {-x, -y + k}};
  }
  int enamel(uint32_t hex, uint32_t seed, float wear, float dull = 0) {
    Rgb c = rgb(hex), chip = rgb(0x9c9a8c);
    float half = h * .5f;
    return s.addPaint([=](V3 p, V3, float e) {
      float n = cloud(p * .045f, seed, 4), fine = noise(p * .55f, seed + 2);
      float scratch = noise({p.x * .05f + p.y * .4f, p.y * .05f, 0}, seed + 5);
      Rgb k = c * (.70f + .42f * n + .07f * fine) * (1 + .28f * p.y / half);
      k = mix(k, chip, wear * ramp(.80f, .9f, scratch) * ramp(.45f, .6f, n) * .35f);
      k = mix(k, k * 1.7f + chip * .05f, e * .8f);
      return Finish{k, .30f * (1 - dull), .05f, 0, .05f};
    });
  }
  int metal(uint32_t hex, uint32_t seed, float gloss = .42f) {
    Rgb c = rgb(hex);
    return s.addPaint([=](V3 p, V3, float e) {
      float brushed = noise({p.x * .5f, p.y * .5f, 1}, seed), n = cloud(p * .05f, seed + 1, 3);
      return Finish{c * (.70f + .34f * n + .10f * brushed + .6f * e), gloss, .45f, 0, .04f};
    });
  }
  void slab(const std::vector<V2>& outline, int paint, float from, float to, float bevel) {
    s.use(paint), s.prism(outline, 'z', from, to, bevel);
  }
  void bar(float x0, float y0, float x1, float y1, int paint, float from, float to, float bevel) {
    s.use(paint), s.box({std::min(x0, x1), std::min(y0, y1), from}, {std::max(x0, x1), std::max(y0, y1), to}, bevel);
  }
  // A ring of eight bars along an outline with cut corners.
  void ring(float inset, float width, float corner, float innerCorner, float z0, float z1, float bevel = 0) {
    auto o = cut(inset, corner), i = cut(inset + width, innerCorner);
    for (size_t n = 0; n < 8; ++n)
      s.prism({o[n], o[(n + 1) % 8], i[(n + 1) % 8], i[n]}, 'z', z0, z1, n % 2 ? 0 : bevel);
  }
  void disc(float x, float y, float r, int paint, float from, float to, float bevel, int sides = 56) {
    s.use(paint), s.lathe({x, y, from}, {0, 0, 1}, {{0, r}, {to - from, r}, {to - from, 0}}, sides, bevel);
  }
  void bolt(float x, float y, float r, float z) {
    s.lathe({x, y, z}, {0, 0, 1}, {{0, r}, {r * .35f, r * .9f}, {r * .6f, r * .5f}, {r * .65f, 0}}, 16);
  }
  Canvas shoot(float exposure = 1, bool shadow = false) {
    DrawOptions o;
    o.samples = 3, o.exposure = exposure * .46f, o.shadow = shadow, o.skyLights = 24, o.keyLights = 10;
    o.shadowMap = std::clamp(std::max(w, h) * 1.4f, 200.f, 900.f);
    o.keyFrom = {-.50f, .66f, .50f};
    return Canvas(draw(s, Camera::slanted(90, 1, {w * .5f, h * .5f}), w, h, o));
  }
};

constexpr uint32_t kRim = 0x50565a, kBrass = 0xa88444, kDark = 0x23282a;

// Draws the shadow that a frame throws on what it frames.
void shadeInside(Canvas& c, float frame, float reach) {
  cairo_set_operator(c, CAIRO_OPERATOR_DEST_OVER);
  float w = float(c.w()), h = float(c.h()), in = frame - 2, to = frame + reach;
  auto band = [&](V2 a, V2 b, float x, float y, float bw, float bh, double alpha) {
    setFade(c, a, b, {{0, 0, alpha}, {1, 0, 0}});
    cairo_rectangle(c, x, y, bw, bh), cairo_fill(c);
  };
  band({0, in}, {0, to}, in, in, w - 2 * in, reach + 2, .6), band({in, 0}, {to, 0}, in, in, reach + 2, h - 2 * in, .5);
  band({0, h - in}, {0, h - to}, in, h - to, w - 2 * in, reach + 2, .25);
  band({w - in, 0}, {w - to, 0}, w - to, in, reach + 2, h - 2 * in, .25);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}
}  // namespace

Canvas button(int w, int h, uint32_t colour, State state, Outline outline, uint32_t seed) {
  Bench b(w, h);
  bool down = state == State::Pressed, off = state == State::Disabled;
  int rim = b.metal(kRim, seed), brass = b.metal(off ? 0x4e5252 : 0x9c7c40, seed + 1);
  int face = b.enamel(off ? 0x3c4041 : colour, seed + 2, off ? .3f : 1, off ? .8f : 0);
  float in = 7;
  const bool round = outline == Outline::Round;
  if (round) {
    float r = std::min(w, h) * .5f - 1;
    auto collar = [&](int paint, float from, float to, float z) {  // a ring between two radii
      b.s.use(paint), b.s.lathe({0, 0, -3}, {0, 0, 1}, {{0, from}, {z + 3, from}, {z + 3, to}, {0, to}}, 64, 1.2f);
    };
    b.disc(0, 0, r - 3, down ? rim : face, -4, 0, 0);
    collar(rim, r, r - 6, down ? 7 : 4), collar(brass, r - 5.4f, r - 7.4f, down ? 6.5f : 5);
    b.disc(0, 0, r - 8, face, 0, down ? 2 : 7, down ? .8f : 2.6f);
  } else {
    float k = outline == Outline::Square ? 3.2f : std::min(14.f, h * .2f), z = down ? 2.5f : 7.5f;
    b.slab(b.cut(1, k), rim, -4, 3, 1.6f);
    b.s.use(brass), b.ring(3.2f, 1.7f, k, k - .7f, 3, 4.2f);
    if (down) b.s.use(rim), b.ring(3, 3.6f, k, k - 1.5f, 3, 8), in = 6.2f;
    b.slab(b.cut(in, k - 3), face, 0, z + 1.5f, down ? .8f : 2.6f);
  }
  Canvas c = b.shoot(down ? .62f : .78f);
  if (!down) {  // the upper half is brighter
    cairo_save(c);
    if (round)
      cairo_arc(c, w * .5, h * .5, std::min(w, h) * .5 - 11, kPi, 2 * kPi);
    else
      cairo_rectangle(c, in + 2, in + 2, w - 2 * in - 4, (h - 2 * in) * .42);
    cairo_clip(c);
    setFade(c, {0, in}, {0, h * .5f}, {{0, 0xfff7d8, off ? .04 : .13}, {round ? .95 : 1, 0xfff7d8, round ? 0 : .02}});
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
    cairo_paint(c);
    cairo_restore(c);
  }
  return c;
}

Canvas tab(int w, int h, bool chosen, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(chosen ? 0x6a6a58 : 0x3e4447, seed), brass = b.metal(chosen ? 0xc09a4c : 0x5c5a4c, seed + 1);
  int face = b.enamel(chosen ? 0x7a5216 : 0x39413f, seed + 2, .6f);
  float x = w * .5f - 1, y = h * .5f - 1;
  auto plate = [&](float in, float k, int paint, float from, float to, float bevel) {  // stands on the lower edge
    b.slab({{-x + in, -y - 6},
            {x - in, -y - 6},
            {x - in, y - k},
            {x - in - k, y - in},
            {-x + in + k, y - in},
            {-x + in, y - k}},
           paint, from, to, bevel);
  };
  plate(0, 11, rim, -4, 3, 2), plate(4, 10, brass, 0, 5, 1), plate(6, 9.5f, face, 0, chosen ? 8 : 6, 1.6f);
  if (chosen) b.bar(-x + 18, -y + 1, x - 18, -y + 5, brass, 4, 11, 1.2f);
  return b.shoot(chosen ? 1.05f : .8f);
}

Canvas dialogFrame(int w, int h, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x4a5154, seed), brass = b.metal(kBrass, seed + 1), dark = b.metal(kDark, seed + 3),
      plate = b.metal(0x62685c, seed + 4);
  float x = w * .5f - 1, y = h * .5f - 1;
  const float t = 14;
  for (float s : {-1.f, 1.f}) {
    b.bar(-x + 12, s * (y - 1), x - 12, s * (y - t), rim, -2, 6, 2.8f),
        b.bar(s * (x - 1), -y + 12, s * (x - t), y - 12, rim, -2, 6, 2.8f);
    b.bar(-x + t, s * (y - t), x - t, s * (y - t - 2), brass, 0, 4.5f, .8f),
        b.bar(s * (x - t), -y + t, s * (x - t - 2), y - t, brass, 0, 4.5f, .8f);
  }
  for (float sx : {-1.f, 1.f})
    for (float sy : {-1.f, 1.f}) {
      auto p = [&](float u, float v) { return V2{sx * (x + .5f - u), sy * (y + .5f - v)}; };
      // Armour plates wrap each corner, under a brass cap.
      b.slab({p(14, 0), p(166, 0), p(148, 18), p(14, 18)}, plate, -2, 10, 2.6f),
          b.slab({p(0, 14), p(0, 68), p(18, 50), p(18, 14)}, plate, -2, 10, 2.6f);
      b.slab({p(18, 16), p(44, 16), p(16, 44), p(16, 18)}, plate, -2, 8, 1.6f);
      b.slab({p(0, 15), p(15, 0), p(42, 0), p(34, 8), p(8, 34), p(0, 42)}, brass, 2, 14, 2.4f);
      b.s.use(dark);
      V2 cap = p(14.5f, 14.5f);
      b.bolt(cap.x, cap.y, 4, 14);
      for (V2 at : {p(60, 9), p(96, 9), p(132, 9), p(9, 52)}) b.bolt(at.x, at.y, 3, 10);
    }
  Canvas c = b.shoot(1.05f);
  shadeInside(c, t + 2, 16);
  return c;
}

namespace {
// A bolted cap over each corner.
void squareCaps(Bench& b, float size, int cap, int bolt) {
  for (float sx : {-1.f, 1.f})
    for (float sy : {-1.f, 1.f}) {
      auto p = [&](float u, float v) {
        return V2{sx * (b.w * .5f - .5f - u * size), sy * (b.h * .5f - .5f - v * size)};
      };
      b.slab({p(0, 0), p(18, 0), p(12, 10), p(0, 10)}, cap, 0, 9, 1.4f);
      b.slab({p(0, 0), p(10, 0), p(10, 12), p(0, 18)}, cap, 0, 9, 1.4f);
      V2 q = p(6, 6);
      b.s.use(bolt), b.bolt(q.x, q.y, 2.6f * size, 9);
    }
}
}  // namespace

Canvas thinFrame(int w, int h, float t, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x4a5052, seed), brass = b.metal(kBrass, seed + 1), dark = b.metal(0x2a2e30, seed + 3);
  float x = w * .5f - 1, y = h * .5f - 1;
  for (float s : {-1.f, 1.f}) {
    b.bar(-x, s * y, x, s * (y - t), rim, 0, 6, t * .24f),
        b.bar(s * x, -y + 2, s * (x - t), y - 2, rim, 0, 6, t * .24f);
    b.bar(-x + t, s * (y - t), x - t, s * (y - t - 1.6f), brass, 0, 4.4f, .3f),
        b.bar(s * (x - t), -y + t, s * (x - t - 1.6f), y - t, brass, 0, 4.4f, .3f);
  }
  squareCaps(b, std::min(t / 9, 1.05f), brass, dark);  // the caps stay within the corners of 20 pixels
  Canvas c = b.shoot(1);
  shadeInside(c, t + 1.6f, 18 - t);
  return c;
}

namespace {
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

Canvas itemFrame(int w, int h, int quality, uint32_t seed) {
  Bench b(w, h);
  uint32_t q = kQuality[std::clamp(quality, 0, 6)];
  float s = std::min(w, h) / 113.f, k = 10 * s;
  int rim = b.metal(0x3a3f42, seed), col = b.enamel(quality < 2 ? 0x8e918a : q, seed + 1, .4f),
      floor = b.enamel(kDark, seed + 2, 0);
  b.slab(b.cut(1, k), rim, -4, 4, 1.8f * s);
  b.s.use(col), b.ring(3.5f * s, 5.5f * s, k, k * .8f, 3, 10 * s, .9f * s);
  b.slab(b.cut(9 * s, k * .8f), floor, 3, 4.2f, 0);
  Canvas c = b.shoot(1);
  if (quality < 2)
    sink(c, 10 * s);
  else
    tint(c, 10 * s, {w * .5f, h * .62f}, std::max(w, h) * .56, q, .62);
  return c;
}

Canvas tankCell(int w, int h, int quality, uint32_t seed) {
  Bench b(w, h);
  uint32_t q = kQuality[std::clamp(quality, 0, 6)];
  float k = 9;
  int rim = b.metal(0x3a3f42, seed), col = b.enamel(quality < 2 ? 0x83867f : q, seed + 1, .5f),
      floor = b.enamel(0x2b3130, seed + 2, 0);
  b.slab(b.cut(1, k), rim, -3, 3, 1.6f);
  b.s.use(col), b.ring(3.4f, 3.4f, k, k - 1.4f, 2, 7, .8f);
  b.slab(b.cut(6.5f, k - 2), floor, 2, 3.2f, 0);
  Canvas c = b.shoot(1);
  if (quality < 2)
    sink(c, 7);
  else
    tint(c, 7, {w * .86f, h * .95f}, w * .95, q, .62);
  cairo_save(c);
  cairo_rectangle(c, 7, 7, w - 14, h - 14), cairo_clip(c);
  setColour(c, 0xffffff, .035);  // hatching in the corner
  cairo_set_line_width(c, 5);
  for (int i = 0; i < 7; ++i) cairo_move_to(c, w * .62 + i * 13, h), cairo_line_to(c, w * .62 + i * 13 + 60, h - 60);
  cairo_stroke(c);
  cairo_restore(c);
  return c;
}

Canvas qualityRim(int w, int h, int quality, float t, uint32_t seed, bool isSquare) {
  Bench b(w, h);
  const float k = isSquare ? 2 : t * 1.5f, edge = isSquare ? 0 : 1;
  b.s.use(b.metal(0x3a3f42, seed)), b.ring(edge, t, k, k * .7f, -2, 4, 1.4f);
  b.s.use(b.enamel(quality < 2 ? 0x8e918a : kQuality[std::clamp(quality, 0, 6)], seed + 1, .4f));
  b.ring(edge + t * .26f, t * .48f, k, k * .85f, 2, 8, t * .1f);
  if (isSquare) squareCaps(b, t / 9, b.metal(quality < 5 ? 0x8c9498 : kBrass, seed + 2), b.metal(kDark, seed + 3));
  return b.shoot(1);
}

namespace {
constexpr float kCardRim = 15, kCut = 15;  // how wide a card's rim is, and how much is cut off its corners

// A card's rim: steel around a line of another paint, with a brass cap on each corner.
void cardRim(Bench& b, int line, float cut, uint32_t seed) {
  b.s.use(b.metal(0x666c70, seed)), b.ring(1, kCardRim - 1, cut, cut * .6f, -4, 9, 3.4f);
  b.s.use(line), b.ring(5.5f, 4, cut * .86f, cut * .76f, 6, 11.5f, 1.3f);
  const int cap = b.metal(kBrass, seed + 1), dark = b.metal(kDark, seed + 2);
  for (float sx : {-1.f, 1.f})
    for (float sy : {-1.f, 1.f}) {
      const auto p = [&](float u, float v) { return V2{sx * (b.w * .5f - u), sy * (b.h * .5f - v)}; };
      b.slab({p(1, cut), p(cut, 1), p(40, 1), p(28, 14), p(14, 28), p(1, 40)}, cap, 2, 15, 2.6f);
      b.s.use(dark), b.bolt(p(14, 14).x, p(14, 14).y, 3.4f, 15);
    }
}

// A card's back of small pyramids side by side, cut off at its edge.
void quilt(Bench& b, int paint, float inset, float cell, float high) {
  const float x = b.w * .5f - inset, y = b.h * .5f - inset, across = 2 * x / std::round(2 * x / cell),
              up = 2 * y / std::round(2 * y / cell);
  b.s.use(paint);
  for (int row = 0; row * up <= 4 * y + 1; ++row)
    for (int column = row % 2; column * across <= 4 * x + 1; column += 2) {
      const V2 middle{-x + column * across * .5f, -y + row * up * .5f};
      const auto corner = [&](float u, float v) {
        return V3{std::clamp(middle.x + u * across * .5f, -x, x), std::clamp(middle.y + v * up * .5f, -y, y), 2};
      };
      const V3 ring[] = {corner(1, 0), corner(0, 1), corner(-1, 0), corner(0, -1)};
      for (int i = 0; i < 4; ++i) b.s.tri(ring[i], ring[(i + 1) % 4], {middle.x, middle.y, 2 + high});
    }
}
}  // namespace

Canvas cardBack(int w, int h, uint32_t colour, const std::string& glyph, uint32_t seed) {
  Bench b(w, h);
  const int brass = b.metal(kBrass, seed + 3), face = b.enamel(colour, seed + 4, 0, 1),
            dark = b.enamel(blend(colour, 0x100c0a, .55f), seed + 5, 0);
  cardRim(b, brass, kCut, seed);
  quilt(b, face, kCardRim - 2, 30, 3);
  const float r = w * .33f;
  b.disc(0, 0, r, b.metal(0x666c70, seed + 6), 0, 9, 3), b.disc(0, 0, r - 5, brass, 4, 12, 1.6f);
  b.disc(0, 0, r - 9, dark, 6, 13, 1.4f);
  Canvas c = b.shoot(.95f);
  cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
  setGlow(c, {w * .5f, h * .5f}, h * .6f, {{.4, 0, 0}, {1, 0, .6}}), cairo_paint(c);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  const int size = int(r * 1.5f);
  c.paste(emblem(size, size, glyph, 0xf0b850, 1.2f), (w - size) * .5f, (h - size) * .5f);
  return c;
}

Canvas cardFace(int w, int h, uint32_t colour, float heart, uint32_t seed, bool isSquare) {
  Bench b(w, h);
  cardRim(b, b.enamel(colour, seed + 3, .2f), isSquare ? 2 : kCut, seed);
  b.slab(b.cut(kCardRim - 3, 4), b.enamel(blend(colour, 0x101416, .86f), seed + 4, 0, 1), 0, 2, 0);
  Canvas c = b.shoot(1), light(w, h);
  const V2 middle{w * .5f, h * heart};
  Rng rng(seed);
  for (int ray = 0; ray < 18; ++ray) {
    const float a = (ray + rng(.3f, .7f)) * kPi / 9, half = rng(.04f, .1f);
    cairo_move_to(light, middle.x, middle.y);
    for (float side : {-half, half})
      cairo_line_to(light, middle.x + h * std::cos(a + side), middle.y + h * std::sin(a + side));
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
  Bench b(w, h);
  cardRim(b, b.metal(kBrass, seed + 3), 2, seed);
  return b.shoot(1);
}

Canvas titleBand(int w, int h, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x565c5e, seed), brass = b.metal(kBrass, seed + 1), face = b.enamel(0x333d33, seed + 2, .8f),
      dark = b.metal(kDark, seed + 3);
  float x = w * .5f - 2, y = h * .36f;
  auto blade = [&](float half, float high, float point, int paint, float from, float to, float bevel) {
    b.slab({{-half, 0},
            {-half + point, -high},
            {half - point, -high},
            {half, 0},
            {half - point, high},
            {-half + point, high}},
           paint, from, to, bevel);
  };
  blade(x, y * .42f, y * .42f, dark, -8, 0, 1.6f), blade(x - 8, y * .22f, y * .22f, brass, -4, 2, 1);
  for (float s : {-1.f, 1.f}) {  // fins behind the plate
    b.slab({{s * (x - 16), y * .78f}, {s * (x - 52), y * .78f}, {s * (x - 70), y * .3f}, {s * (x - 34), y * .3f}}, rim,
           -4, 3, 1.4f);
    b.slab({{s * (x - 16), -y * .78f}, {s * (x - 52), -y * .78f}, {s * (x - 70), -y * .3f}, {s * (x - 34), -y * .3f}},
           rim, -4, 3, 1.4f);
  }
  blade(x - 30, y, y * .7f, rim, -2, 6, 2.4f), blade(x - 36, y - 4, y * .66f, brass, 4, 8, 1.2f),
      blade(x - 40, y - 6.5f, y * .62f, face, 5, 9.5f, 1.2f);
  b.s.use(brass);
  for (float s : {-1.f, 1.f}) b.bolt(s * (x - 52), 0, 3.4f, 9.5f);
  return b.shoot(1);
}

Canvas hangingBand(int w, int h, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x565c5e, seed), brass = b.metal(kBrass, seed + 1), face = b.enamel(0x333d33, seed + 2, .8f),
      dark = b.metal(kDark, seed + 3);
  float x = w * .5f - 1, top = h * .5f + 6, y = -h * .5f + 2, lean = h * .62f;
  auto plate = [&](float in, float low, int paint, float from, float to, float bevel) {
    b.slab({{-x + in, top}, {x - in, top}, {x - in - lean, y + low}, {-x + in + lean, y + low}}, paint, from, to,
           bevel);
  };
  plate(0, 0, rim, -4, 4, 2.4f), plate(7, 5, brass, 0, 6.5f, 1.2f), plate(10.5f, 8, face, 2, 8, 1.2f);
  for (float s : {-1.f, 1.f}) {
    b.bar(s * (x - lean - 20), y - 1, s * (x - lean - 58), y + 9, dark, 2, 11, 1.6f);
    b.s.use(brass), b.bolt(s * (x - lean * .86f - 6), h * .16f, 3.6f, 8);
  }
  return b.shoot(1);
}

Canvas sideBar(int w, int h, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x4c5254, seed), brass = b.metal(kBrass, seed + 1), dark = b.metal(kDark, seed + 3);
  float x = w * .5f - 1, top = h * .5f + 4, y = -h * .5f + 2;
  b.slab({{-x, top}, {x, top}, {x - h * .9f, y}, {-x, y}}, rim, -4, 3, 2),
      b.bar(-x, y + 6, x - h * 1.1f, y + 8, brass, 0, 5, .6f);
  for (int i = 0; i < 5; ++i)
    b.slab({{-x + 30 + i * 34.f, top},
            {-x + 48 + i * 34.f, top},
            {-x + 36 + i * 34.f, y + 13},
            {-x + 18 + i * 34.f, y + 13}},
           dark, 0, 4.4f, 1);
  return b.shoot(1);
}

Canvas topRail(int w, int h, uint32_t seed) {
  constexpr float kReach = 23, kBolts = 74, kShade = 14;  // pixels; the screen cuts off the upper ten
  Bench b(w, h);
  int steel = b.metal(0x4c5254, seed), brass = b.metal(kBrass, seed + 1);
  const float x = w * .5f + 8, top = h * .5f + 8, foot = h * .5f - kReach;
  b.bar(-x, foot, x, top, steel, -4, 3, 2), b.bar(-x, foot + 2, x, foot + 3.6f, brass, 0, 4.4f, .5f);
  b.s.use(brass);
  for (float at = -w * .5f + kBolts / 2; at < x; at += kBolts) b.bolt(at, foot + 8.5f, 2.2f, 3);
  Canvas c = b.shoot(1);
  cairo_set_operator(c, CAIRO_OPERATOR_DEST_OVER);
  setFade(c, {0, kReach}, {0, kReach + kShade}, {{0, 0, .5}, {1, 0, 0}});
  cairo_rectangle(c, 0, kReach - 1, w, kShade + 1), cairo_fill(c);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  return c;
}

Canvas crest(int w, int h, uint32_t colour, uint32_t rim, uint32_t seed) {
  Bench b(w, h);
  auto plate = [&](float in, int paint, float from, float to, float bevel) {
    float x = w * .5f - 1 - in, y = h * .5f - 1 - in;
    b.slab({{-x, y * .72f},
            {-x * .7f, y},
            {x * .7f, y},
            {x, y * .72f},
            {x * .94f, -y * .34f},
            {0, -y - in * .3f},
            {-x * .94f, -y * .34f}},
           paint, from, to, bevel);
  };
  float t = std::min(std::min(w, h) * .05f + .8f, 15.f);
  plate(0, b.metal(kRim, seed), -3, 3, 1.4f), plate(t, b.metal(rim, seed + 1), 0, 6, t * .5f),
      plate(t * 2.1f, b.enamel(colour, seed + 2, .5f), 0, 7, 1.2f);
  return b.shoot(1.05f);
}

Canvas plaque(int w, int h, uint32_t colour, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x565c5e, seed), brass = b.metal(kBrass, seed + 1), face = b.enamel(colour, seed + 2, 1);
  float x = w * .5f - 1, y = h * .5f - 1, d = h * .30f;
  auto blade = [&](float in, int paint, float from, float to, float bevel) {
    b.slab({{-x + in, 0},
            {-x + d + in * .5f, -y + in * .7f},
            {x - d - in * .5f, -y + in * .7f},
            {x - in, 0},
            {x - d - in * .5f, y - in * .7f},
            {-x + d + in * .5f, y - in * .7f}},
           paint, from, to, bevel);
  };
  blade(0, rim, -3, 3, 1.8f), blade(5, brass, 0, 5, 1.2f), blade(8, face, 0, 6.5f, 1.2f);
  return b.shoot(1);
}

Canvas wings(int w, int h, const std::string& text, bool lost, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x565c5e, seed), brass = b.metal(lost ? 0x868c8c : 0xb48c44, seed + 1);
  int pale = b.metal(lost ? 0x5c6262 : 0x8a7444, seed + 4), face = b.enamel(lost ? 0x2c3134 : 0x39443a, seed + 2, .7f),
      red = b.enamel(lost ? 0x3a3f42 : 0x8c2f22, seed + 3, .4f);
  const float x = w * .315f, y = h * .29f, y0 = -h * .12f, k = h / 158.f;
  for (float sx : {-1.f, 1.f})
    for (int row = 0; row < 2; ++row)
      for (int i = 7; i >= 0; --i) {  // long feathers under short ones, each with a bent tip
        float len = w * (row ? .105f : .205f) * (1 - i * (row ? .05f : .075f)), a = (2.f + i * 8.2f) * kPi / 180,
              t = (row ? 7.f : 7.6f) * k;
        V2 d{std::cos(a) * sx, std::sin(a)}, n{-d.y * sx, d.x * sx}, o{sx * (x - 16 * k), y0 - y * .62f + i * 7.2f * k},
            up = n * (n.y < 0 ? -1.f : 1.f);
        float z = -6 + (7 - i) * .7f + row * 7;
        b.slab({o - up * t, o + d * (len * .80f) - up * t, o + d * (len * .97f) + up * (t * .1f),
                o + d * len + up * (t * 1.1f), o + d * (len * .8f) + up * t, o + up * t},
               (i + row) % 2 ? pale : brass, z, z + 6, 2.0f);
      }
  auto slab = [&](float grow, int paint, float z0, float z1, float bevel) {
    float X = x + grow, Y = y + grow, k = Y * .6f;
    b.slab({{-X, y0}, {-X + k, y0 - Y}, {X - k, y0 - Y}, {X, y0}, {X - k, y0 + Y}, {-X + k, y0 + Y}}, paint, z0, z1,
           bevel);
  };
  slab(6, rim, 4, 12, 2.4f), slab(1, brass, 10, 15, 1.4f), slab(-3, face, 12, 16.5f, 1.4f);
  // The medal on the plate's upper edge.
  float my = y0 + y + h * .06f, r = h * .155f;
  for (float sx : {-1.f, 1.f})
    b.slab({{sx * 6, my - r * .3f},
            {sx * 74 * k, my + 5 * k},
            {sx * 62 * k, my - 5 * k},
            {sx * 74 * k, my - 17 * k},
            {sx * 6, my - r * .95f}},
           red, 14, 18, 1);
  b.s.use(brass);
  b.s.lathe({0, my, 10}, {0, 0, 1}, {{0, 0}, {0, r}, {10, r}, {13, r * .93f}, {13, r * .84f}, {9, r * .80f}, {9, 0}},
            48);
  b.s.use(red);
  b.s.lathe({0, my, 17}, {0, 0, 1}, {{0, r * .8f}, {3, r * .76f}, {4, r * .3f}, {4, 0}}, 48);
  b.s.use(brass);
  for (int i = 0; i < 10; ++i) {
    auto at = [&](int k) {
      float a = kPi * k / 5 + kPi / 2, q = (k % 2 ? .27f : .66f) * r;
      return V3{std::cos(a) * q, my + std::sin(a) * q, 20};
    };
    b.s.tri({0, my, 20 + r * .3f}, at(i), at(i + 1));
  }
  Canvas c = b.shoot(.95f);
  words(c, text, w * .5f - x + y * .6f, h * .5f - y0 - y * .66f, 2 * (x - y * .6f), y * 1.32f,
        *inkByName(lost ? "steel" : "brass"));
  return c;
}

Canvas beam(int w, int h, uint32_t seed) {
  Bench b(w, h);
  b.bar(-w * .5f, -h * .5f, w * .5f, h * .5f, b.metal(0x4a5154, seed), -3, 6, std::min(w, h) * .2f);
  return b.shoot(1);
}

Canvas wavingFlag(int w, int h, const std::string& glyph, uint32_t colour, float time) {
  const float k = 2, pole = w * .1f, top = h * .1f, wide = w * .82f, high = h * .66f;
  Canvas cloth(int(wide * k), int(high * k)), c(w, h);
  setColour(cloth, colour), cairo_paint(cloth);
  setColour(cloth, tone::brass), cairo_set_line_width(cloth, 7),
      cairo_rectangle(cloth, 5, 5, cloth.w() - 10, cloth.h() - 10), cairo_stroke(cloth);
  int size = int(high * k * .74f);
  cloth.paste(emblemShape(size, glyph, tone::cream), (cloth.w() - size) * .5f, (cloth.h() - size) * .5f);
  for (float x = 0; x < wide; x += .5f) {  // strip by strip, free end waving most
    float u = x / wide, phase = (u * 1.4f - time) * 2 * kPi, lift = std::sin(phase) * h * .07f * u,
          light = std::cos(phase) * u;
    cairo_save(c);
    cairo_rectangle(c, pole + x * .98f, 0, 1.2, h), cairo_clip(c);
    c.paste(cloth, pole - x * .02f, top + lift, 1 / k);
    setColour(c, light > 0 ? 0xffffff : 0x000000, std::fabs(light) * .28);
    cairo_set_operator(c, CAIRO_OPERATOR_ATOP), cairo_paint(c);
    cairo_restore(c);
  }
  setFade(c, {pole - 5, 0}, {pole + 1, 0}, {{0, 0xe8c880}, {1, 0x6a4c20}});
  cairo_rectangle(c, pole - 5, 2, 5, h - 2), cairo_fill(c);
  return c;
}

Canvas commanderPanel(int w, int h, uint32_t seed) {
  Bench b(w, h);
  int rim = b.metal(0x4a5154, seed), brass = b.metal(kBrass, seed + 1), dark = b.metal(kDark, seed + 2);
  auto x = [&](float v) { return v - w * .5f; };
  auto y = [&](float v) { return h * .5f - v; };
  auto border = [&](float l, float t, float r, float u, float wide, int paint, float from,
                    float to) {  // around an opening
    b.bar(x(l - wide), y(t - wide), x(r + wide), y(t), paint, from, to, 1.6f),
        b.bar(x(l - wide), y(u), x(r + wide), y(u + wide), paint, from, to, 1.6f);
    b.bar(x(l - wide), y(t - 1), x(l), y(u + 1), paint, from, to, 1.6f),
        b.bar(x(r), y(t - 1), x(r + wide), y(u + 1), paint, from, to, 1.6f);
  };
  const auto edge = [&](float top, float high, int paint, float to) {  // along the plate, whose end is slanted
    const float end = 400 - top * .2f;
    b.slab({{x(122), y(top)}, {x(end), y(top)}, {x(end - high * .2f), y(top + high)}, {x(122), y(top + high)}}, paint,
           0, to, 1.2f);
  };
  border(9, 13, 117, 121, 7, rim, 0, 9), border(10, 14, 116, 120, 2, brass, 4, 11);
  edge(8, 4, rim, 6), edge(106, 4, rim, 6), edge(12, 1.6f, brass, 5), edge(104.4f, 1.6f, brass, 5);
  for (V2 at : {V2{8, 11}, V2{118, 11}, V2{8, 123}, V2{118, 123}}) {
    b.slab({{x(at.x - 8), y(at.y - 8)},
            {x(at.x + 8), y(at.y - 8)},
            {x(at.x + 8), y(at.y + 8)},
            {x(at.x - 8), y(at.y + 8)}},
           brass, 2, 13, 2.4f);
    b.s.use(dark), b.bolt(x(at.x), y(at.y), 3, 13);
  }
  Canvas metal = b.shoot(1.05f), c(w, h);
  cairo_move_to(c, 122, 9), cairo_line_to(c, 398, 9), cairo_line_to(c, 379, 108), cairo_line_to(c, 122, 108);
  cairo_close_path(c), cairo_rectangle(c, 143, 84, 233, 14);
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
  Bench b(w, h);
  int plate = b.metal(0x3a4144, seed, .3f), rib = b.metal(0x4c5456, seed + 1), dark = b.metal(0x1c2123, seed + 2),
      brass = b.metal(0x9a7a3e, seed + 3);
  const float x = w * .5f, y = h * .5f, s = upper ? 1.f : -1.f, seam = -s * y;
  int stripes = b.s.addPaint([=](V3 p, V3, float e) {  // warning stripes along the seam, worn
    float n = cloud(p * .05f, seed + 4, 4), t = std::fmod(p.x + p.y * s + 4000, 56.f);
    Rgb k = mix(t < 28 ? rgb(0xc49a38) : rgb(0x1d1f1e), rgb(0x50544e), ramp(.55f, .7f, n) * .7f);
    return Finish{k * (.7f + .4f * n + .4f * e), .2f, .1f, 0, .05f};
  });
  b.bar(-x - 4, -y - 4, x + 4, y + 4, dark, -10, -4, 0);
  for (int i = -4; i < 4; ++i)  // plates between the ribs
    for (int j = 0; j < 2; ++j) {
      float x0 = i * 160 + 8.f, y0 = seam + s * (64 + j * 148);
      b.bar(x0, y0, x0 + 144, y0 + s * 138, plate, -6, 2, 3);
      b.s.use(rib);
      for (float u : {10.f, 134.f})
        for (float v : {10.f, 128.f}) b.bolt(x0 + u, y0 + s * v, 4, 2);
    }
  for (int i = -4; i <= 4; ++i) b.bar(i * 160 - 7.f, seam + s * 56, i * 160 + 7.f, -seam, rib, -4, 12, 3);
  b.bar(-x - 4, seam + s * 200, x + 4, seam + s * 216, rib, -4, 9, 3);
  b.bar(-x - 4, seam - s * 6, x + 4, seam + s * 58, rib, -4, 12, 4),
      b.bar(-x - 4, seam + s * 12, x + 4, seam + s * 44, stripes, 0, 14, 1);
  // Half of the round lock that both doors share.
  auto dome = [&](float r, float from, float to, int paint) { b.disc(0, seam, r, paint, from, to, 3, 96); };
  dome(132, 0, 18, dark), dome(124, 0, 22, rib), dome(96, 0, 24, brass), dome(90, 0, 26, plate);
  b.s.use(dark);
  for (int i = 0; i < 24; ++i)
    b.bolt(110 * std::cos(i * kPi / 12 + .13f), seam + 110 * std::sin(i * kPi / 12 + .13f), 5, 22);
  b.s.use(brass);
  for (int i = 0; i < 10; ++i) {
    auto at = [&](int k) {
      float a = kPi * k / 5 + kPi / 2, q = k % 2 ? 30.f : 76.f;
      return V3{std::cos(a) * q, seam + std::sin(a) * q, 26};
    };
    b.s.tri({0, seam, 50}, at(i), at(i + 1));
  }
  Canvas c = b.shoot(.9f);
  setFade(c, {0, upper ? 0.f : float(h)}, {0, upper ? float(h) : 0.f}, {{0, 0, .55}, {.7, 0, 0}});
  cairo_paint(c);
  return c;
}

Canvas trackRing(int w, int h, uint32_t seed) {
  Bench b(w, h);
  int steel = b.metal(0x5a6062, seed), dark = b.metal(0x2a2e30, seed + 1), brass = b.metal(kBrass, seed + 2);
  const int links = 24;
  float r = std::min(w, h) * .5f - 6;
  for (int i = 0; i < links; ++i) {
    float a = 2 * kPi * i / links;
    V2 out{std::cos(a), std::sin(a)}, along{-out.y, out.x};
    auto piece = [&](float from, float to, float half, int paint, float z0, float z1, float bevel) {
      V2 p = out * from, q = out * to;
      b.slab({p - along * half, q - along * half, q + along * half, p + along * half}, paint, z0, z1, bevel);
    };
    float half = r * kPi / links;
    piece(r - 30, r, half * .82f, steel, 0, 9, 2), piece(r - 24, r - 8, half * 1.1f, dark, 0, 5, 1);
    piece(r - 19, r - 12, half * .5f, i % 6 ? dark : brass, 6, 14, 1.6f);
  }
  Canvas ring = b.shoot(1.1f), c(w, h);
  cairo_arc(c, w * .5, h * .5, r - 22, 0, 2 * kPi);
  setGlow(c, {w * .5f, h * .5f}, r - 20, {{0, 0x0c0f10, .78}, {.8, 0x0c0f10, .66}, {1, 0x0c0f10, .9}});
  cairo_fill(c);
  c.paste(ring, 0, 0);
  return c;
}

Canvas wheel(int w, int h, bool lit, uint32_t seed) {
  Bench b(w, h);
  int steel = b.metal(lit ? 0x7a6a48 : 0x565c5e, seed), dark = b.metal(kDark, seed + 1),
      brass = b.metal(kBrass, seed + 2), face = b.enamel(lit ? 0x3f5f78 : 0x333a38, seed + 3, .4f);
  const float r = std::min(w, h) * .5f - 1;
  const int teeth = r > 80 ? 20 : 14;
  for (int i = 0; i < teeth; ++i) {
    float a = 2 * kPi * i / teeth, half = r * kPi / teeth * .56f;
    V2 out{std::cos(a), std::sin(a)}, along{-out.y, out.x}, p = out * (r * .82f), q = out * r;
    b.slab({p - along * half, q - along * (half * .66f), q + along * (half * .66f), p + along * half}, steel, -4, 6,
           1.6f);
  }
  b.disc(0, 0, r * .87f, steel, -4, 7, 2.4f), b.disc(0, 0, r * .70f, brass, 0, 9, 1.2f),
      b.disc(0, 0, r * .66f, face, 0, 10, 1.2f);
  b.s.use(dark);
  for (int i = 0; i < 8; ++i)
    b.bolt(r * .78f * std::cos(i * kPi / 4), r * .78f * std::sin(i * kPi / 4), r * .035f + 1, 7);
  if (!lit) b.disc(0, 0, r * .26f, steel, 0, 14, 2), b.disc(0, 0, r * .12f, dark, 0, 17, 1.6f);
  return b.shoot(lit ? 1.15f : .95f);
}

Canvas star(int size, bool lit) {
  Bench b(size, size);
  b.s.use(b.s.addPaint([lit](V3, V3, float) {
    return Finish{rgb(lit ? 0xe0a83c : 0x3a3d3e), lit ? .7f : .3f, lit ? .7f : .3f, 0, 0};
  }));
  float r = size * .48f;
  for (int i = 0; i < 10; ++i) {
    auto at = [&](int k) {
      float a = kPi * k / 5 + kPi / 2, q = k % 2 ? r * .45f : r;
      return V3{std::cos(a) * q, std::sin(a) * q - size * .03f, 0};
    };
    b.s.tri({0, -size * .03f, r * .5f}, at(i), at(i + 1));
  }
  Canvas lid = b.shoot(1.5f), c(size, size);
  for (int i = 0; i < 10; ++i) {
    double a = kPi * i / 5 - kPi / 2, q = i % 2 ? r * .42f : r;
    cairo_line_to(c, size * .5 + std::cos(a) * q, size * .53 + std::sin(a) * q);
  }
  cairo_close_path(c);
  setColour(c, 0x120e08);
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  cairo_set_line_width(c, size * .08);
  cairo_stroke_preserve(c), cairo_fill(c);
  c.paste(lid, 0, 0);
  return c;
}

Canvas seal(int size, const std::string& glyph, uint32_t colour) {
  Bench b(size, size);
  float r = size * .5f - 1;
  b.s.use(b.metal(kBrass, 3));
  b.s.lathe({0, 0, -3}, {0, 0, 1}, {{0, 0}, {0, r}, {6, r}, {9, r * .93f}, {9, r * .84f}, {5, r * .80f}, {5, 0}}, 60);
  b.s.use(b.enamel(colour, 4, .4f));
  b.s.lathe({0, 0, 1}, {0, 0, 1}, {{0, r * .8f}, {2, r * .78f}, {3, r * .4f}, {3, 0}}, 60);
  Canvas c = b.shoot(1.1f);
  if (glyph.empty()) return c;
  int in = int(size * .58f);
  float at = std::round((size - in) * .5f);
  c.paste(emblemShape(in, glyph, 0x100c08), at + .8f, at + 1.4f, 1, .8f);
  c.paste(emblemShape(in, glyph, tone::cream), at, at);
  return c;
}
