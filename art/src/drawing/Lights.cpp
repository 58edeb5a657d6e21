/*
 * Paints round lights that are strongest in the middle and fade to nothing with distance from it.
 */
#include "drawing/Lights.h"

#include "drawing/Brush.h"

Canvas softLight(int size, uint32_t colour) {
  Canvas c(size, size);
  setGlow(c, {size * .5f, size * .5f}, size * .5,
          {{0, 0xffffff, 1}, {.18, colour, .9}, {.5, colour, .30}, {1, colour, 0}});
  cairo_paint(c);
  return c;
}

Canvas glint(int size, uint32_t colour) {
  return Canvas::painted(size, size, [&](float u, float v) {
    const float near = clamp01(1 - std::hypot(u, v)), aside = std::min(std::fabs(u), std::fabs(v));
    // On the axes `aside` is 0 and the ray stays bright; at .1, exp(-3) leaves a twentieth of it.
    const float k = clamp01(std::pow(near, 4.f) + near * std::exp(-aside * 30));
    return Canvas::Px::of(colour, k, k);
  });
}

Canvas beams(int size, uint32_t colour, uint32_t seed) {
  return Canvas::painted(size, size, [&](float u, float v) {
    const float d = std::hypot(u, v), turn = std::atan2(v, u) / (2 * kPi) + .5f;
    // A full turn spans 24 cells and the noise repeats after 12, so no seam shows where atan2
    // jumps.
    float ray = ramp(.42f, .72f, noise({turn * 24, 0, 0}, seed, 12)),
          k = clamp01(ray * ramp(1.f, .15f, d) * .8f + std::pow(clamp01(1 - d), 2.5f));
    return Canvas::Px::of(colour, k);
  });
}
