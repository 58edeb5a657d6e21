#include "machines/Aircraft.h"

#include "drawing/Paints.h"

Solid bomber(bool flies) {
  Solid s;
  const int skin = s.addPaint([](V3 p, V3 n, float edge) {
    Rgb c = mix(rgb(0x3e482e), rgb(0x5c543c), ramp(.48f, .52f, cloud(p * .45f, 4, 2)));
    const float roundel = std::hypot(p.x - .65f, std::fabs(p.y) - 4.7f);
    if (roundel < .55f) c = rgb(roundel < .28f ? 0xe0dccc : 0x2c3c5c);
    const float seam = std::min(std::fabs(std::remainder(p.x, 1.1f)), std::fabs(std::remainder(p.y + .5f, 1.f)));
    return Finish{mix(c, rgb(0x8c989c), ramp(-.2f, -.5f, n.z)) * (.7f + .3f * ramp(0, .03f, seam) + .3f * edge), .14f};
  });
  const int glass = s.addPaint(plain(0x6c98b0, .9f, .5f, 0)), dark = s.addPaint(plain(0x24262a, .4f, .3f));
  auto spindle = [&](V3 tail, float length, float radius, float from, float to) {  // thickest near its nose
    std::vector<V2> profile;
    for (int i = 0; i <= 20; ++i) {
      const float t = mix(from, to, i / 20.f);
      profile.push_back({t * length, radius * std::pow(std::max(0.f, std::sin(kPi * std::pow(t, 1.6f))), .55f)});
    }
    s.lathe(tail, {1, 0, 0}, profile, 16);
  };
  auto wing = [&](V3 root, float chord, float span, float roll) {
    std::vector<Solid::Ring> ribs;
    for (float t : {0.f, .3f, .6f, .85f, .95f, 1.f}) {
      const float c = chord * (1 - .45f * t) * std::sqrt(1.02f - std::pow(t, 10.f));
      ribs.push_back({span * t, -.1f * chord * t, c * .4f, c * .6f, c * .07f, 2});
    }
    s.loft(ribs, 20, {root, 0, 0, roll});
  };
  s.use(skin);
  spindle({-5.4f, 0, 0}, 9.8f, .72f, 0, .92f);
  wing({-4.4f, 0, .1f}, 1.7f, 1.8f, 0);
  s.use(glass);
  spindle({-5.4f, 0, 0}, 9.8f, .72f, .92f, 1), spindle({.6f, 0, .55f}, 2.4f, .45f, 0, 1);
  for (float side : {-1.f, 1.f}) {
    s.use(skin);
    wing({1, 0, 0}, 2.8f, 6.5f, side * 87), wing({-4.4f, 0, .1f}, 1.4f, 2.2f, side * 88);
    spindle({-.9f, side * 2.1f, -.05f}, 4, .5f, 0, .93f);
    s.use(dark);
    spindle({-.9f, side * 2.1f, -.05f}, 4, .5f, .93f, 1);
    if (!flies) s.tube({{3.1f, side * 2.1f - .6f, -.7f}, {3.1f, side * 2.1f + .6f, .6f}}, .05f);
  }
  return s;
}
