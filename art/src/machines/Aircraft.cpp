/*
 * Builds a bomber from lathed bodies and lofted wings, and draws it in flight with blurred
 * propellers. Shape and paint meet only through position: skin picks glass, joints, soot and signs
 * from where a point lies and which way it faces, so moving a part means moving its bounds there
 * too. Blades at rest and blurred discs both take their points from onPropeller, which keeps them
 * on the same hub.
 */
#include "machines/Aircraft.h"

#include "drawing/Brush.h"
#include "drawing/Paints.h"
#include "machines/TankPaint.h"

namespace {
constexpr float kTail = -7.4f, kNose = 5.6f, kGirth = .82f, kEngine = 2.75f, kPropeller = 3.05f;

float girthAt(float x) {  // the body's radius
  // A share of the length from tail to nose. The root stays 1 up to t = .76, which is x = 2.48,
  // and then closes the nose to a point.
  const float t = (x - kTail) / (kNose - kTail);
  return kGirth * (.1f + .9f * ramp(-.35f, .62f, t)) *
         std::sqrt(std::max(0.f, 1 - std::pow(clamp01((t - .76f) / .24f), 2.4f)));
}

float toJoint(float v, float step) { return std::fabs(std::remainder(v, step)); }  // metres to the next one

V3 engineAt(float side) { return {-1.6f, side * kEngine, -.12f}; }
// The radius is a share of the blade's length, 0 at the hub and 1 at the tip; turn is in radians,
// with a quarter turn pointing up.
V3 onPropeller(float side, float radius, float turn) {
  return engineAt(side) + V3{4.4f, std::cos(turn) * radius * kPropeller / 2, std::sin(turn) * radius * kPropeller / 2};
}

Finish pane(V3 n) { return {mix(rgb(0x0c1418), rgb(0x9cb8c8), ramp(.1f, .95f, n.z) * .75f), .95f, .2f}; }

Paint skin(const Livery& livery) {
  // The livery is copied into the paint, because the paint is used after this call has returned.
  return [livery](V3 p, V3 n, float edge) {
    const float round = std::atan2(p.y, p.z) * kGirth;
    const bool isNose = p.x > 4.05f && std::fabs(p.y) < 1;
    const bool isCanopy = p.x > 1.5f && p.x < 3.5f && p.z > .72f;
    if (isNose || isCanopy)
      if (toJoint(p.x + .1f, .5f) > .035f && toJoint(round, .43f) > .03f) return pane(n);
    Rgb c = mix(rgb(livery.paint), rgb(livery.blots), ramp(.5f, .53f, cloud(p * .42f, 4, 3)));
    c = mix(c, rgb(0x8c989c), ramp(-.25f, -.5f, n.z));
    c = c * (.68f + .3f * cloud(p * V3{.5f, 2, 2}, 8, 4));
    // The body is at most .82 m in radius, so whatever lies more than 1 m aside is a wing, an
    // engine or the tail.
    const bool isWing = std::fabs(p.y) > 1;
    const float seam = std::min(toJoint(p.x, isWing ? .7f : 1.1f), isWing ? toJoint(p.y, .9f) : toJoint(round, .55f));
    c = c * (1 - .35f * ramp(.03f, .01f, seam));
    if (isWing)  // soot of the exhaust, behind the engines
      c = c * (1 - .55f * ramp(.5f, .1f, std::fabs(std::fabs(p.y) - kEngine)) * ramp(.6f, -.4f, p.x));
    const V2 onWing = V2{p.x - .15f, std::fabs(p.y) - 5.7f} * (1 / 1.25f), onBody = V2{p.x + 3.4f, p.z} * (1 / .95f);
    const V2 at = isWing ? onWing : onBody;
    // Wings carry the sign on top only, and x > -3 keeps it off the tail. Taking y without its
    // side puts it on both wings. The disc's .62 is in scaled units: .62 * 1.25 = .78 m on a wing.
    if (isWing ? n.z > .5f && p.x > -3 : std::fabs(n.y) > .5f) {
      if (std::hypot(at.x, at.y) < .62f) c = mix(c, rgb(0x243450), .9f);
      if (onSign(livery.sign, -at.y, at.x * (isWing ? 1 : -1))) c = rgb(0xe4e0d4) * .9f;
    }
    return Finish{.colour = c * (1 + .25f * edge), .gloss = .22f, .rough = .02f};
  };
}

struct Bomber : Solid {
  const int painted, dark = addPaint(plain(0x1c1e20, .4f, .3f)), blade = addPaint(plain(0x30302c, .5f)),
                     tip = addPaint(plain(0xd8b040, .3f));

  Bomber(bool flies, const Livery& livery) : painted(addPaint(skin(livery))) {
    use(painted);
    body({kTail, 0, 0}, kNose - kTail, [](float t) { return girthAt(mix(kTail, kNose, t)); });
    body({1.2f, 0, .52f}, 2.6f, [](float t) { return .5f * std::pow(std::sin(kPi * std::pow(t, .8f)), .6f); });
    for (float side : {-1.f, 1.f}) {
      // A paint stays in use until the next one is chosen, and wheel and propeller leave theirs
      // behind, so each side must begin by choosing this again.
      use(painted);
      // Roll 0 stands upright, as the fins below do, so 86 degrees leaves the wing 4 short of
      // level: its tip rises 8.6 * cos 86 = .6 m.
      wing({.7f, 0, -.1f}, 2.9f, 1.25f, 8.6f, side * 86);
      wing({-6.3f, 0, .2f}, 1.7f, 1.2f, 2.5f, side * 90);
      for (float up : {0.f, 180.f}) wing({-6.5f, side * 2.5f, .2f}, 1.6f, .9f, up > 0 ? .7f : 1.35f, up);
      engine(engineAt(side));
      if (!flies) wheel(engineAt(side)), propeller(side);
    }
    use(dark);  // guns in the tail and on the back
    for (float side : {-.09f, .09f}) tube({{kTail + .2f, side, .05f}, {kTail - .75f, side, .1f}}, .035f);
    use(painted), body({-2.2f, 0, .74f}, .9f, [](float t) { return .36f * std::pow(std::sin(kPi * t), .5f); });
    use(dark);
    for (float side : {-.1f, .1f}) tube({{-1.8f, side, .95f}, {-3.1f, side, 1.2f}}, .035f);
  }
  void body(V3 from, float length, const std::function<float(float)>& radius) {
    std::vector<V2> profile;
    for (int i = 0; i <= 32; ++i) profile.push_back({length * i / 32, radius(i / 32.f)});
    lathe(from, {1, 0, 0}, profile, 24);
  }
  void wing(V3 root, float chord, float tip, float span, float roll) {
    std::vector<Ring> ribs;
    for (float t : {0.f, .35f, .7f, .92f, .98f, 1.f}) {
      // The root rounds off the tip, where the last ribs lie close together: at t = 1 it is
      // sqrt(.05), so a chord of 1.25 m shrinks to .28 m.
      const float c = mix(chord, tip, t) * (t > .9f ? std::sqrt(1.05f - std::pow(t, 24.f)) : 1);
      ribs.push_back({span * t, -.13f * chord * t, c * .38f, c * .62f, c * .055f, 2});
    }
    loft(ribs, 20, {root, 0, 0, roll});
  }
  void engine(V3 at) {
    body(at, 4.2f, [](float t) { return .62f * std::sqrt(ramp(-.3f, .55f, t)) * (t > .97f ? .8f : 1); });
    use(dark), body(at + V3{4.15f, 0, 0}, .08f, [](float t) { return t < 1 ? .47f : 0; });
    use(painted), body(at + V3{4.1f, 0, 0}, .65f, [](float t) { return .2f * std::sqrt(1 - t); });
  }
  void wheel(V3 engine) {
    // The tyre is .3 m wide and is turned from hub towards +y, so starting .15 m aside centres it
    // under the engine.
    const V3 hub = engine + V3{2, -.15f, -.95f};
    use(dark).tube({engine + V3{2, 0, 0}, hub + V3{0, .15f, 0}}, .1f);
    lathe(hub, {0, 1, 0}, {{0, 0}, {0, .36f}, {.06f, .43f}, {.24f, .43f}, {.3f, .36f}, {.3f, 0}}, 18);
  }
  void propeller(float side) {
    constexpr float kHalf = .08f;
    for (int i = 0; i < 3; ++i) {
      // The .75 makes the first blade point straight up: 2 * kPi * .75 / 3 is a quarter turn.
      const float turn = 2 * kPi * (i + .75f) / 3;
      const auto at = [&](float radius, float aside) { return onPropeller(side, radius, turn + aside); };
      use(blade).quad(at(.15f, -kHalf), at(.92f, -kHalf), at(.92f, kHalf), at(.15f, kHalf));
      use(tip).quad(at(.92f, -kHalf), at(1, -kHalf), at(1, kHalf), at(.92f, kHalf));
    }
  }
};
}  // namespace

// Only the Solid part is returned; Bomber's paint numbers are needed just while it is being built.
Solid bomber(bool flies, const Livery& livery) { return Bomber(flies, livery); }

Canvas bomberInFlight(const Livery& livery, float yaw, const Camera& camera, int w, int h, const DrawOptions& light) {
  Canvas c(draw(bomber(true, livery).turned(yaw), camera, w, h, light));
  // Must be the same turn as the solid's, or the discs leave their hubs. They are painted over the
  // finished picture, so the body can't hide them.
  const Pose turned{{}, yaw};
  const auto sector = [&](float side, float radius, float from, float to, uint32_t colour, double alpha) {
    // 1/32 is exact in binary, so the loop does reach 1 and the arc gets its last point.
    for (float part = 0; part <= 1; part += 1 / 32.f) {
      const V2 at = camera.project(turned(onPropeller(side, radius, mix(from, to, part))));
      cairo_line_to(c, at.x, at.y);
    }
    const V2 hub = camera.project(turned(onPropeller(side, 0, 0)));
    cairo_line_to(c, hub.x, hub.y), fill(c, colour, alpha);
  };
  constexpr float kRound = 2 * kPi;
  for (float side : {-1.f, 1.f}) {
    sector(side, 1, 0, kRound, 0xe0c880, .1), sector(side, .93f, 0, kRound, 0x181a1c, .2);
    for (float blade : {.1f, .43f, .77f})
      for (float half : {.08f, .05f, .02f})  // softer towards its edges
        sector(side, .96f, (blade - half) * kRound, (blade + half) * kRound, 0x181a1c, .09);
  }
  return c;
}
