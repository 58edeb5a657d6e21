// What moves at the clan's base: the plane above it, and the dice of its club.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Movement.h"
#include "machines/Aircraft.h"

namespace {
Canvas flier(const Recipe& r) {  // a plane that flies to the upper right
  DrawOptions o;
  o.samples = 3, o.exposure = .55f;
  const Camera camera = Camera::slanted(60, r.w / r.number("metres", 29), {r.w * .5f, r.h * .45f});
  return bomberInFlight({}, 40, camera, r.w, r.h, o);
}

void tumbling(const Recipe& r, Output& out) {  // a die hops ever lower, and shows all its `faces` meanwhile
  Part die;
  die.every = .06f;
  for (int i = 0; i < 15; ++i) die.frames.push_back(r.text("faces") + std::to_string(1 + i * 5 % 6) + ".png");
  float t = 0, turn = 0;
  for (const float height : {70.f, 34.f, 12.f}) {
    const float rising = .02f * std::sqrt(height);
    die.keys.push_back({t, {}, turn, {1, 1}, 255, "sineOut"});
    die.keys.push_back({t + rising, {0, height}, turn + 180, {1.1f, 1.1f}, 255, "sineIn"});
    t += 2 * rising, turn += 360;
  }
  die.keys.push_back({t, {}, turn});
  EffectFile effect(r.file);
  Canvas shadow(90, 90);
  cairo_arc(shadow, 45, 45, 26, 0, 2 * kPi);
  fill(shadow, 0x000000, .5);
  shadow.blur(6);
  effect.add({t, false, {{{effect.frame(std::move(shadow))}, {{0, {0, -34}, 0, {1.2f, .4f}}}}, die}}).write(out);
}
}  // namespace

FamilyGroup legionFamilies() { return {{"flier", flier}, {"tumbling", nullptr, tumbling}}; }
