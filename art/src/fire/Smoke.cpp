#include "fire/Smoke.h"

Canvas puff(int size, uint32_t colour, uint32_t seed, float density) {
  Canvas c(size, size);
  float r0 = (colour >> 16 & 255) / 255.f, g0 = (colour >> 8 & 255) / 255.f, b0 = (colour & 255) / 255.f;
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = (x + .5f) / size * 2 - 1, v = (y + .5f) / size * 2 - 1, d = std::sqrt(u * u + v * v);
    float n = cloud({u * 2.2f + 9, v * 2.2f, 0}, seed, 5), s = cloud({u * 2.2f + 9 - .22f, v * 2.2f - .3f, 0}, seed, 5);
    float a = ramp(.98f, .18f, d + (n - .5f) * .95f);
    float lit = clamp01(.72f + (n - s) * 3.2f - .22f * (u + v));
    p = {r0 * (.45f + .62f * lit), g0 * (.45f + .62f * lit), b0 * (.45f + .62f * lit), clamp01(a * density)};
  });
  return c;
}

Canvas haze(int size, uint32_t colour, uint32_t seed, float density) {
  Canvas c = puff(size, colour, seed, density);
  c.blur(size / 32);
  return c;
}
