// The field kitchen's table, as the cook's guests see it. Metres; x is told from the middle.
#include "Family.h"
#include "drawing/Paints.h"
#include "things/Things.h"

namespace {
constexpr V3 kEye{0, -1.34f, .5f};
constexpr float kLens = 900;  // pixels of a metre, one metre away

Paint planks() {
  return [](V3 p, V3, float edge) {
    constexpr float kWide = .24f;
    const float plank = std::floor(p.y / kWide), joint = ramp(0, .012f, std::fabs(std::remainder(p.y, kWide)));
    const float grain = cloud({p.x * 1.5f + 9 * plank, p.y * 40, p.z * 40}, 5, 4),
                knot = cloud({p.x * 3, p.y * 7, plank}, 8, 2);
    const Rgb wood = mix(rgb(0x6c4426), rgb(0xb08050), grain) * (.75f + .4f * lattice(int(plank), 0, 0, 3));
    return Finish{wood * (mix(.25f, 1.f, joint) * (1 - .6f * ramp(.7f, .82f, knot)) + .3f * edge), .22f, 0, 0, .1f};
  };
}

Solid ladle() {
  Solid s;
  s.use(s.addPaint(plain(0xa8a8a0, .6f, .9f)));
  s.lathe({0, 0, .05f}, {0, 0, 1}, {{-.045f, .02f}, {-.03f, .045f}, {.02f, .062f}, {.02f, .055f}, {-.02f, .035f}}, 20);
  s.tube({{.06f, 0, .07f}, {.14f, 0, .045f}, {.5f, .02f, .02f}, {.54f, .02f, .03f}}, .008f);
  return s;
}

Solid loaf() {
  Solid s;
  s.use(s.addPaint([](V3 p, V3 n, float) {
    const float off = std::fabs(std::remainder(p.x + .4f * p.y, .08f)) + .008f * noise(p * 60, 3),
                cut = ramp(.016f, .012f, off) * ramp(.05f, .4f, n.z), crust = ramp(.012f, .02f, off);
    return Finish{mix(rgb(0x9c5c24) * (.6f + .4f * crust), rgb(0xe8c890), cut) * (.5f + .9f * cloud(p * 30, 2)), .1f};
  }));
  std::vector<V2> side;
  for (int i = 0; i <= 24; ++i) side.push_back({-.19f * std::cos(kPi * i / 24), .08f * std::sin(kPi * i / 24)});
  s.lathe({0, 0, .06f}, {1, 0, 0}, side, 32);
  return s;
}

// A checked runner along the table, which still shows how it was folded.
Solid cloth(float half) {
  constexpr float kFront = .27f, kDeep = 1.36f, kHem = .03f, kCheck = .13f, kFold = .78f;
  Solid s;
  s.use(s.addPaint([](V3 p, V3, float) {
    // As soft as a pixel is long there, or the far checks would be jagged.
    const float away = p.y - kEye.y, pixel = away / kLens, deep = pixel * away / kEye.z;
    const auto stripe = [](float where, float pixel) {
      const float soft = .12f + 2 * kPi / kCheck * pixel;
      return ramp(-soft, soft, std::sin(where * 2 * kPi / kCheck));
    };
    const float across = p.y - kFront, hem = ramp(kHem, kHem - .01f, std::min(across, kDeep - across)),
                crease = ramp(.012f, 0, std::min(std::fabs(std::remainder(p.x, kFold)), std::fabs(across - kDeep / 2)));
    const Rgb white = rgb(0xe0d4bc), red = rgb(0xa03024);
    return Finish{mix(mix(white, red, .5f * (stripe(p.x, pixel) + stripe(p.y, deep))), red, hem) *
                      ((.8f + .3f * cloud({p.x * 3, p.y * 3, 0}, 4, 3)) * (1 - .25f * crease)),
                  .03f, 0, 0, .1f};
  }));
  const auto at = [](float x, float across) {
    return V3{x, kFront + kDeep * across + .008f * std::sin(x * 5),
              .007f + .0025f * (std::sin(x * 9 + 5 * across) + std::sin(across * 13 - x * 4))};
  };
  constexpr int kRows = 12;
  for (float x = -half; x < half; x += .05f)
    for (int row = 0; row < kRows; ++row) {
      const float near = float(row) / kRows, far = float(row + 1) / kRows;
      s.quad(at(x, near), at(x + .05f, near), at(x + .05f, far), at(x, far));
    }
  return s;
}

// Seen as the things that stand on it are: from a little above.
Canvas messTable(const Recipe& r) {
  constexpr float kDeep = 2, kHalf = 3.4f, kThings = .72f;
  Solid s;
  s.use(s.addPaint(planks())), s.box({-kHalf, 0, -.2f}, {kHalf, kDeep, 0}, .008f);
  s.add(cloth(kHalf), {});
  const auto lay = [&](const Solid& thing, float x, float y, float yaw, float size = 1) {
    s.add(thing, {{x, y, 0}, yaw, 0, 0, size * kThings});
  };
  lay(ladle(), -.98f, .13f, 10), lay(ladle(), 1.04f, .16f, 166);
  lay(loaf(), -.5f, .13f, 8);
  for (float x : {.5f, .6f}) lay(buildThing("can", 1, 1), x, .2f - .12f * x, 200 * x, .062f);
  Rng rng(r.seed());
  for (int i = 0; i < 9; ++i) {  // onions and potatoes
    const bool isOnion = i % 2;
    s.use(s.addPaint(plain(isOnion ? 0xb87838 : 0xa08458, .25f)));
    const float size = rng(.02f, .029f);
    s.lathe({(i < 5 ? -1.2f : .74f) + .05f * (i % 5) + rng(-.015f, .015f), rng(.05f, .18f), size},
            {rng(-.3f, .3f), rng(-.3f, .3f), 1},
            {{-size, 0},
             {-.85f * size, .55f * size},
             {-.4f * size, size},
             {.1f * size, 1.1f * size},
             {.6f * size, .85f * size},
             {.9f * size, .4f * size},
             {size, .1f * size},
             {1.5f * size, 0}},
            16);
  }
  DrawOptions o;
  o.samples = 2, o.skyLights = 12, o.keyLights = 6, o.shadowMap = 1800, o.exposure = .42f;
  o.key = {3.2f, 2.1f, 1.2f}, o.keyFrom = {.7f, -.3f, .5f};
  return Canvas(draw(s, Camera::lens(kEye, kEye + V3{0, 1, 0}, kLens, {r.w / 2.f, -130}), r.w, r.h, o));
}
}  // namespace

FamilyGroup messFamilies() { return {{"messtable", messTable}}; }
