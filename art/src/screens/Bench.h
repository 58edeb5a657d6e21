// Builds metal work, seen straight from above. A unit is a pixel, the picture's middle is the origin, and y runs up.
#pragma once
#include "drawing/Canvas.h"

constexpr uint32_t kRim = 0x50565a, kBrass = 0xa88444, kDark = 0x23282a;

class Bench : public Solid {
 public:
  const int w, h;
  Bench(int w, int h) : w(w), h(h) {}

  int enamel(uint32_t colour, uint32_t seed, float wear, float dull = 0) {
    return addPaint([=, c = rgb(colour), chip = rgb(0x9c9a8c), half = h * .5f](V3 p, V3, float edge) {
      const float stain = cloud(p * .045f, seed, 4), fine = noise(p * .55f, seed + 2);
      const float scratch = noise({p.x * .05f + p.y * .4f, p.y * .05f, 0}, seed + 5);
      Rgb worn = c * (.70f + .42f * stain + .07f * fine) * (1 + .28f * p.y / half);
      worn = mix(worn, chip, wear * ramp(.80f, .9f, scratch) * ramp(.45f, .6f, stain) * .35f);
      worn = mix(worn, worn * 1.7f + chip * .05f, edge * .8f);
      return Finish{.colour = worn, .gloss = .30f * (1 - dull), .metal = .05f, .rough = .05f};
    });
  }
  int metal(uint32_t colour, uint32_t seed, float gloss = .42f) {
    return addPaint([=, c = rgb(colour)](V3 p, V3, float edge) {
      const float brushed = noise({p.x * .5f, p.y * .5f, 1}, seed), stain = cloud(p * .05f, seed + 1, 3);
      const Rgb tone = c * (.70f + .34f * stain + .10f * brushed + .6f * edge);
      return Finish{.colour = tone, .gloss = gloss, .metal = .45f, .rough = .04f};
    });
  }

  // These lie between two heights.
  void slab(const std::vector<V2>& outline, int paint, float from, float to, float bevel) {
    use(paint).prism(outline, 'z', from, to, bevel);
  }
  void bar(V2 corner, V2 opposite, int paint, float from, float to, float bevel) {
    use(paint).box({corner.x, corner.y, from}, {opposite.x, opposite.y, to}, bevel);
  }
  // Long and pointed at both ends, across the picture's middle or above it.
  void blade(float half, float high, float point, int paint, float from, float to, float bevel, float middle = 0) {
    const float left = -half + point, right = half - point, low = middle - high, top = middle + high;
    slab({{-half, middle}, {left, low}, {right, low}, {half, middle}, {right, top}, {left, top}}, paint, from, to,
         bevel);
  }
  void disc(V2 middle, float radius, int paint, float from, float to, float bevel, int sides = 56) {
    use(paint).lathe({middle.x, middle.y, from}, kUp, {{0, radius}, {to - from, radius}, {to - from, 0}}, sides, bevel);
  }
  // Eight bars along an outline with cut corners.
  void ring(float inset, float width, float corner, float innerCorner, float from, float to, float bevel = 0) {
    const std::vector<V2> outer = cut(inset, corner), inner = cut(inset + width, innerCorner);
    for (size_t i = 0; i < 8; ++i) {
      const size_t next = (i + 1) % 8;
      prism({outer[i], outer[next], inner[next], inner[i]}, 'z', from, to, i % 2 ? 0 : bevel);
    }
  }
  void bolt(V2 at, float radius, float on) {
    lathe({at.x, at.y, on}, kUp,
          {{0, radius}, {radius * .35f, radius * .9f}, {radius * .6f, radius * .5f}, {radius * .65f, 0}}, 16);
  }

  std::vector<V2> cut(float inset, float corner) const {  // an outline with its corners cut off
    const float x = w * .5f - inset, y = h * .5f - inset, k = corner;
    return {{-x + k, -y}, {x - k, -y}, {x, -y + k}, {x, y - k}, {x - k, y}, {-x + k, y}, {-x, y - k}, {-x, -y + k}};
  }
  // Calls build(at) for each corner of the picture; at(u, v) is the place that lies so far inside of it.
  template <class Build>
  void atCorners(float inset, Build build) const {
    for (float x : {-1.f, 1.f})
      for (float y : {-1.f, 1.f})
        build([=, this](float u, float v) { return V2{x * (w * .5f - inset - u), y * (h * .5f - inset - v)}; });
  }
  Canvas shoot(float exposure = 1) const {
    DrawOptions o;
    o.samples = 3, o.exposure = exposure * .46f, o.skyLights = 24, o.keyLights = 10;
    o.shadowMap = std::clamp(std::max(w, h) * 1.4f, 200.f, 900.f);
    o.keyFrom = {-.50f, .66f, .50f};
    return Canvas(draw(*this, Camera::slanted(90, 1, {w * .5f, h * .5f}), w, h, o));
  }
};
