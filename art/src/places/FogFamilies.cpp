// Fog that hides what lies ahead on a map.
#include "Family.h"

namespace {
// The fog thickens from a ragged left edge. The screen stretches its middle third, so it billows more tightly there.
Canvas fog(const Recipe& r) {
  const uint32_t seed = r.seed();
  const float third = r.w / 3.f, stretch = r.number("stretch", 1);
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float shown = x + (stretch - 1) * std::clamp(x - third, 0.f, third);
    const float billows = cloud({shown / 210, y / 130.f, .5f}, seed, 5);
    const float thickness = ramp(0, 40, float(x)) * ramp(-30, 230, x + 330 * (billows - .5f));
    const float light = .42f + .5f * billows;
    p = {light * .94f, light * .97f, light, thickness * (.68f + .3f * billows)};
  });
  return c;
}
}  // namespace

FamilyGroup fogFamilies() { return {{"fog", fog}}; }
