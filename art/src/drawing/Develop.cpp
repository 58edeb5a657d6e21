/*
 * Grades a picture in place, from each pixel's brightness and its distance to the middle, or by
 * laying another picture's light on it.
 */
#include "drawing/Develop.h"

void develop(Canvas& c, float corners) {
  const float w = c.w(), h = c.h();
  c.eachPixel([=](int x, int y, Canvas::Px& p) {
    // `low` is 0 in the upper half, so there only the distance to the sides darkens.
    const float light = ramp(0, 1, luma({p.r, p.g, p.b})), aside = x / w - .5f, low = std::max(0.f, y / h - .5f);
    const float bright = mix(.86f, 1.12f, light) * (1 - corners * ramp(.1f, .5f, aside * aside + low * low));
    const Rgb tone = mix(Rgb{.94f, 1, 1.08f}, Rgb{1.05f, 1.01f, .94f}, light) * bright;
    p = {clamp01(p.r * tone.x), clamp01(p.g * tone.y), clamp01(p.b * tone.z), p.a};
  });
}

void darkenCorners(Canvas& c, float amount) {
  float w = c.w(), h = c.h();
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = (x - w * .5f) / (w * .5f), v = (y - h * .5f) / (h * .5f),
          k = 1 - amount * ramp(.35f, 1.5f, u * u + v * v);
    p *= k;
  });
}

void shineOver(Canvas& c, const Canvas& light, float share) {
  cairo_set_operator(c, CAIRO_OPERATOR_SCREEN);
  c.paste(light, 0, 0, 1, share);
  // The context keeps its operator, so without this later drawing would screen too.
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}
