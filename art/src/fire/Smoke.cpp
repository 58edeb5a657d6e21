/*
 * Paints smoke pixel by pixel, lighting each by how its cloud noise differs from the noise a
 * little towards the sun; haze is the same picture blurred.
 */
#include "fire/Smoke.h"

Canvas puff(int size, uint32_t colour, uint32_t seed, float density) {
  return Canvas::painted(size, size, [&](float u, float v) {
    const float thick = cloud({u * 2.2f + 9, v * 2.2f, 0}, seed, 5),
                towardsSun = cloud({u * 2.2f + 9 - .22f, v * 2.2f - .3f, 0}, seed, 5);
    const float lit = clamp01(.72f + (thick - towardsSun) * 3.2f - .22f * (u + v)), light = .45f + .62f * lit;
    // Noise above or below .5 shifts the radius, which frays the round edge.
    const float covers = ramp(.98f, .18f, std::sqrt(u * u + v * v) + (thick - .5f) * .95f);
    Canvas::Px p = Canvas::Px::of(colour, clamp01(covers * density));
    p *= light;
    return p;
  });
}

Canvas haze(int size, uint32_t colour, uint32_t seed, float density) {
  Canvas c = puff(size, colour, seed, density);
  // An integer division: under 32 pixels the radius is 0.
  c.blur(size / 32);
  return c;
}
