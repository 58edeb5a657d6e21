// The field kitchen's table, as the cook's guests see it. Metres; x is told from the middle.
#include "Family.h"
#include "drawing/Paints.h"

namespace {
// Shared by the camera and the cloth's paint, which works out from it how large a pixel is on the
// table.
constexpr V3 kEye{0, -3, 1.045f};
constexpr float kLens = 1928;  // pixels of a metre, one metre away

Paint planks() {
  return [](V3 p, V3, float) {
    constexpr float kWide = .19f;
    // The remainder gives the distance to the nearest joint on either side, so the wood darkens
    // within 4 mm of it.
    const float plank = std::floor(p.y / kWide), joint = ramp(0, .004f, std::fabs(std::remainder(p.y, kWide)));
    // Shifting x by 3.7 for each plank keeps the grain from running on across a joint. Noise that
    // changes far faster across the plank than along it makes the fibres.
    const float along = p.x + 3.7f * plank, bend = .03f * cloud({along * 2, p.y * 3, plank}, 8, 2);
    const float grain = cloud({along * 4, (p.y + bend) * 70, plank}, 5, 4),
                pores = noise({along * 30, (p.y + bend) * 420, plank}, 6);
    const Rgb wood =
        mix(rgb(0x5c3a20), rgb(0xa4764a), ramp(.2f, .8f, grain)) * (.8f + .3f * lattice(int(plank), 0, 0, 3));
    return Finish{.colour = wood * (mix(.3f, 1.f, joint) * (.86f + .28f * pores)), .gloss = .16f, .rough = .1f};
  };
}

Solid ladle() {
  Solid s;
  s.use(s.addPaint(plain(0xa8a8a0, .6f, .9f)));
  // The profile climbs the outside to the rim and comes back down inside, which gives the bowl a
  // wall.
  s.lathe({0, 0, .05f}, kUp, {{-.045f, .02f}, {-.03f, .045f}, {.02f, .062f}, {.02f, .055f}, {-.02f, .035f}}, 20);
  s.tube({{.06f, 0, .07f}, {.12f, 0, .05f}, {.34f, .01f, .02f}, {.38f, .01f, .03f}}, .009f);
  return s;
}

// The outline of a slice of bread; with `within` below 1, that of the crumb inside its crust.
std::vector<V2> slice(float within) {
  constexpr V2 kMiddle{0, .055f};
  std::vector<V2> outline;
  for (int i = 0; i < 28; ++i) {
    // The smaller power squares the lower half: on the diagonal, .707 becomes .886 below but .771
    // above. Powers are taken of absolute values and the sign put back, as a negative base with a
    // fractional power gives no number. Scaling about kMiddle keeps the crust even at the foot
    // too.
    const float turn = 2 * kPi * i / 28, c = std::cos(turn), s = std::sin(turn);
    const float square = s < 0 ? .35f : .75f;  // the loaf has risen: its top is round
    outline.push_back({.066f * within * std::copysign(std::pow(std::fabs(c), square), c),
                       kMiddle.y + .055f * within * std::copysign(std::pow(std::fabs(s), square), s)});
  }
  return outline;
}

// Half a loaf, whose cut end looks to the right, and two slices of it.
Solid bread() {
  Solid s;
  const int crust = s.addPaint([](V3 p, V3 n, float) {
    const float baked = clamp01(.75f * n.z + .5f * cloud(p * 25, 3, 3)), flour = ramp(.6f, .72f, cloud(p * 60, 4, 3));
    const Rgb crust = mix(mix(rgb(0xc88a48), rgb(0x7c4420), baked), rgb(0xe8d4b0), .5f * flour * ramp(.3f, .9f, n.z));
    return Finish{.colour = crust, .gloss = .12f};
  });
  const int crumb = s.addPaint([](V3 p, V3, float) {
    return Finish{.colour = rgb(0xf0dcb0) * (.74f + .22f * cloud(p * 70, 6, 2) + .2f * noise(p * 260, 7)),
                  .gloss = .03f};
  });
  // Crust and crumb share a pose, and the crumb sticks out 1 mm at both ends; flush with the
  // crust, the two faces would fight for the same place.
  const auto cut = [&](Pose pose, float thick) {
    s.use(crust).prism(slice(1), 'x', 0, thick, .004f, 0, pose);
    s.use(crumb).prism(slice(.88f), 'x', -.001f, thick + .001f, 0, 0, pose);
  };
  cut({{-.1f, .02f, 0}, -52}, .2f);
  cut({{.1f, -.07f, .0f}, -64, 17}, .016f), cut({{.165f, -.06f, 0}, -58, 24}, .016f);
  return s;
}

Solid tin() {
  constexpr float kRadius = .037f, kHigh = .105f;
  Solid s;
  const std::vector<V2> profile{
      {0, 0},           {0, kRadius}, {kHigh, kRadius}, {kHigh, .92f * kRadius}, {.97f * kHigh, .9f * kRadius},
      {.97f * kHigh, 0}};
  s.use(s.addPaint(plain(0xb8bcc0, .6f, .9f))).lathe({}, kUp, profile, 32, .0015f);
  // The label is a sleeve 1.5% wider than the tin, about half a millimetre clear, so the metal
  // does not show through. Its two lines lie at .47 - .13 and .47 + .13 of the height.
  s.use(s.addPaint([](V3 p, V3, float) {
     const float up = p.z / kHigh, band = ramp(.24f, .26f, up) * ramp(.7f, .68f, up);
     const float line = ramp(.025f, .015f, std::fabs(std::fabs(up - .47f) - .13f));
     return Finish{.colour = mix(rgb(0x8c2c1c), mix(rgb(0xe8d8b0), rgb(0x4c3420), line), band), .gloss = .2f};
   })).lathe({}, kUp, {{.06f * kHigh, 1.015f * kRadius}, {.94f * kHigh, 1.015f * kRadius}}, 32);
  return s;
}

Solid onion() {  // as wide as high, with a dry neck
  Solid s;
  s.use(s.addPaint([](V3 p, V3, float) {
    const float skin = noise({std::atan2(p.y, p.x) * 12, p.z * .8f, 0}, 5);
    return Finish{.colour = mix(rgb(0xac6828), rgb(0xd89c4c), skin), .gloss = .4f};
  }));
  std::vector<V2> side;
  // Dividing by 18 but stopping at 16 ends the curve at 160 degrees, with a radius of .34 left,
  // from which the neck goes on. The onion is about 1 in radius until messTable scales it.
  for (int i = 0; i <= 16; ++i) side.push_back({1 - std::cos(kPi * i / 18), std::sin(kPi * i / 18)});
  side.insert(side.end(), {{2.05f, .16f}, {2.4f, .1f}, {2.55f, .17f}});
  s.lathe({}, kUp, side, 24);
  return s;
}

Solid potato(uint32_t seed) {
  Solid s;
  s.use(s.addPaint([=](V3 p, V3, float) {
    return Finish{.colour = rgb(0xb4905c) * (.7f + .4f * cloud(p * 2, seed, 3)) *
                            (1 - .4f * ramp(.72f, .78f, noise(p * 5, seed))),
                  .gloss = .12f};
  }));
  std::vector<V2> side;
  // The cosine makes one end thicker: a quarter of the way the radius is .757, at three quarters
  // .657. The axis lies at .9, so the potato sinks slightly into the table instead of touching it
  // at a point.
  for (int i = 0; i <= 16; ++i)
    side.push_back({-1.35f * std::cos(kPi * i / 16), (1 + .1f * std::cos(kPi * i / 16)) * std::sin(kPi * i / 16)});
  s.lathe({0, 0, .9f}, {1, 0, .08f}, side, 22);
  return s;
}

// A checked runner along the table, which still shows how it was folded.
Solid cloth(float half) {
  constexpr float kFront = .27f, kDeep = .93f, kHem = .03f, kCheck = .12f, kFold = .78f;
  Solid s;
  s.use(s.addPaint([](V3 p, V3, float) {
    // The checks' edges are as soft as a pixel there is long, or the far ones would be jagged.
    const float away = p.y - kEye.y, pixel = away / kLens, deep = pixel * away / kEye.z;
    // `pixel` is a length on the table, turned here into a share of the stripe's wave. In depth a
    // pixel covers more: at the front edge, 3.27 m away, it is 1.7 mm across but 5.3 mm deep.
    const auto stripe = [](float where, float pixel, float wide) {
      const float soft = .08f + 2 * kPi / wide * pixel;
      return ramp(-soft, soft, std::sin(where * 2 * kPi / wide));
    };
    const float across = p.y - kFront, hem = ramp(kHem, kHem - .01f, std::min(across, kDeep - across)),
                crease = ramp(.012f, 0, std::min(std::fabs(std::remainder(p.x, kFold)), std::fabs(across - kDeep / 2)));
    const Rgb white = rgb(0xe0d4bc), red = rgb(0xa03024);
    // Averaging the two stripes gives white, half red where one crosses and full red where both
    // do.
    const Rgb worn =
        mix(mix(white, red, .5f * (stripe(p.x, pixel, kCheck) + stripe(p.y, deep, 1.5f * kCheck))), red, hem) *
        ((.8f + .3f * cloud({p.x * 3, p.y * 3, 0}, 4, 3)) * (1 - .25f * crease));
    return Finish{.colour = worn, .gloss = .03f, .rough = .1f};
  }));
  // The two sines lower the cloth by at most 2.6 mm from its 4 mm, so it stays above the planks at
  // 0.
  const auto at = [](float x, float across) {
    return V3{x, kFront + kDeep * across + .008f * std::sin(x * 5),
              .004f + .0013f * (std::sin(x * 9 + 5 * across) + std::sin(across * 13 - x * 4))};
  };
  constexpr int kRows = 12;
  for (float x = -half; x < half; x += .05f)
    for (int row = 0; row < kRows; ++row) {
      const float near = float(row) / kRows, far = float(row + 1) / kRows;
      // Neighbouring quads work out shared corners from the same numbers, so no gaps open between
      // them.
      s.quad(at(x, near), at(x + .05f, near), at(x + .05f, far), at(x, far));
    }
  return s;
}

// The table, seen from a little above like the things on it. Its near edge is dark, for words to stand on.
Canvas messTable(const Recipe& r) {
  constexpr float kNear = -.3f, kFar = 1.29f, kHalf = 2.4f, kThings = .72f;
  Solid s;
  s.use(s.addPaint(planks())), s.box({-kHalf, kNear, -.2f}, {kHalf, kFar, 0}, .008f);
  // The cloth is added unmoved and unscaled, for its paint measures from kEye and kFront in the
  // table's own coordinates.
  s.add(cloth(kHalf), {});
  // kThings shrinks the things but not their places, so x and y remain metres on the table.
  const auto lay = [&](const Solid& thing, float x, float y, float yaw, float size = 1) {
    s.add(thing.posed({{x, y, 0}, yaw, 0, 0, size * kThings}), {});
  };
  lay(bread(), -.66f, .17f, 0, 1.15f), lay(ladle(), -.35f, .12f, 4);
  lay(tin(), .46f, .2f, 0), lay(tin(), .54f, .15f, 0);
  // Both loops draw from one generator, so adding an onion also changes the potatoes.
  Rng rng(r.seed());
  for (const float x : {.68f, .77f, .86f, -1.16f, -1.25f, 1.22f})
    lay(onion(), x, rng(.1f, .2f), rng(0, 360), rng(.04f, .046f));
  for (const float x : {.95f, 1.03f, 1.12f, -1.34f})
    lay(potato(rng.next()), x, rng(.1f, .2f), rng(-40, 40), rng(.036f, .043f));
  DrawOptions o;
  o.samples = 3, o.skyLights = 14, o.keyLights = 6, o.shadowMap = 2200, o.exposure = .42f;
  o.key = {3.2f, 2.1f, 1.2f}, o.keyFrom = {.7f, -.3f, .5f};
  // The camera looks level, with its horizon 468 pixels above the picture. An edge of the table
  // shows at 1.045 * 1928 / distance - 468: the far one, 4.29 m away, at about row 2, the near
  // one, 2.7 m away, at about 278.
  Canvas c(draw(s, Camera::lens(kEye, kEye + V3{0, 1, 0}, kLens, {r.w / 2.f, -468}), r.w, r.h, o));
  c.eachPixel([&](int, int y, Canvas::Px& p) { p *= 1 - .7f * ramp(.7f, .86f, float(y) / r.h); });
  return c;
}
}  // namespace

FamilyGroup messFamilies() { return {{"messtable", messTable}}; }
