/*
 * Turns heat into colour, and draws many puffs as one cloud. A puff's place, size and heat follow
 * from its age alone, so moments can be drawn in any order. The puffs first add up in two fields,
 * thickness and warmth; only then is each pixel lit and coloured, because light needs the
 * neighbours' finished thickness.
 */
#include "fire/Fire.h"

Rgb fireColour(float heat) {
  Rgb c = mix(rgb(0x8a1e08), rgb(0xf07a1c), ramp(.12f, .42f, heat));
  c = mix(c, rgb(0xffc850), ramp(.40f, .68f, heat));
  return mix(c, rgb(0xfffbe6), ramp(.66f, .95f, heat)) * (1 + .8f * heat);
}

Canvas cloudAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t smoke, uint32_t seed,
               float period) {
  std::vector<float> thick(size_t(w) * h, 0.f), warm(size_t(w) * h, 0.f);
  uint32_t own = seed;
  for (const Puff& p : puffs) {
    own += 17;
    float age = time - p.born;
    // The 8 periods keep fmod's input positive for puffs not yet born: at time .1, born .9, period
    // 1, the age is .2. A life longer than the period would be cut short.
    if (period > 0) age = std::fmod(age + 8 * period, period);
    if (age < 0 || age >= p.life) continue;
    // Distance covered while drag eats the speed, which never exceeds speed / drag; drag must not
    // be 0.
    float u = age / p.life, way = (1 - std::exp(-p.drag * age)) / p.drag;
    float x = middle.x + p.from.x + p.speed.x * way, y = middle.y - p.from.y - p.speed.y * way - p.rise * age * u;
    float r = mix(p.small, p.large, std::sqrt(u)), heat = p.heat * std::exp(-age / p.cooling);
    float density = p.density * std::pow(1 - u, 1.3f) * ramp(0, .06f, u + .03f);
    V3 turn{float(own % 91), float(own % 57), age * 1.6f};  // each puff has its own shape, which slowly boils
    int x0 = std::max(0, int(x - r * 1.25f)), x1 = std::min(w - 1, int(x + r * 1.25f)),
        y0 = std::max(0, int(y - r * 1.25f)), y1 = std::min(h - 1, int(y + r * 1.25f));
    for (int j = y0; j <= y1; ++j)
      for (int i = x0; i <= x1; ++i) {
        float a = (i + .5f - x) / r, b = (j + .5f - y) / r, d = std::sqrt(a * a + b * b);
        if (d > 1.25f) continue;
        float lump = cloud(V3{a * 1.5f, b * 1.5f, 0} + turn, seed, 3) - .5f,
              f = density * ramp(1.02f, .22f, d + lump * 1.25f);
        thick[size_t(j) * w + i] += f, warm[size_t(j) * w + i] += f * heat * (1.25f - .5f * d);
      }
  }
  Canvas c(w, h);
  Rgb grey = rgb(smoke);
  auto at = [&](int x, int y) { return thick[size_t(std::clamp(y, 0, h - 1)) * w + std::clamp(x, 0, w - 1)]; };
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float d = at(x, y);
    if (d < .004f) return;
    // Thinner towards the upper left than the lower right means lit. Warmth is divided by
    // thickness to give average heat, and the floor of .25 keeps thin fringes from glowing.
    float lit = clamp01(.50f + 1.1f * (at(x + 3, y + 4) - at(x - 3, y - 4)) / (.35f + d)),
          heat = std::min(1.f, warm[size_t(y) * w + x] / std::max(.25f, d));
    Rgb k = mix(grey * (.30f + 1.0f * lit), fireColour(heat), ramp(.05f, .26f, heat));
    float edge = ramp(0, 10, float(std::min({x, y, w - 1 - x, h - 1 - y})));
    p = Canvas::Px::of(k, (1 - std::exp(-2.6f * d)) * edge);
  });
  return c;
}
