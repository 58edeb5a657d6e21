// The field kitchen's table, as the cook's guests see it. Metres; x is told from the middle.
#include "Family.h"
#include "drawing/Paints.h"
#include "things/Things.h"

namespace {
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
    const float cut = ramp(.02f, .008f, std::fabs(std::remainder(p.x + .3f * p.y, .09f))) * ramp(.6f, .9f, n.z);
    return Finish{mix(rgb(0x9c5c24), rgb(0xe8c890), cut) * (.7f + .5f * cloud(p * 14, 2)), .15f};
  }));
  s.loft({{0, 0, .17f, .17f, .075f, 2.2f},
          {.04f, 0, .19f, .19f, .09f, 2.2f},
          {.085f, 0, .16f, .16f, .07f, 2.2f},
          {.11f, 0, .08f, .08f, .03f, 2}},
         28);
  return s;
}

Solid cloth(float half) {  // checked, and not quite flat
  Solid s;
  s.use(s.addPaint([](V3 p, V3, float) {
    const auto stripe = [](float where) { return ramp(-.15f, .15f, std::sin(where * 2 * kPi / .09f)); };
    const Rgb white = rgb(0xd8ccb4), red = rgb(0x982c20);
    return Finish{mix(white, red, .5f * (stripe(p.x) + stripe(p.y))) * (.8f + .3f * cloud({p.x * 3, p.y * 6, 0}, 4, 3)),
                  .03f, 0, 0, .1f};
  }));
  const auto at = [](float x, float across) {
    const float wave = .012f * std::sin(x * 5) + .006f * std::sin(x * 17);
    return V3{x, .36f + .44f * across + wave, .006f + .006f * std::sin(x * 9 + 4 * across)};
  };
  for (float x = -half; x < half; x += .05f)
    for (float across : {0.f, .25f, .5f, .75f})
      s.quad(at(x, across), at(x + .05f, across), at(x + .05f, across + .25f), at(x, across + .25f));
  return s;
}

Canvas messTable(const Recipe& r) {
  constexpr float kDeep = .9f, kPixelsPerMetre = 400;
  const float half = r.w / kPixelsPerMetre / 2 + .1f;
  Solid s;
  s.use(s.addPaint(planks())), s.box({-half, 0, -.2f}, {half, kDeep, 0}, .008f);
  s.add(cloth(half), {});
  s.add(ladle(), {{-1.35f, .17f, 0}, 14}), s.add(ladle(), {{1.45f, .2f, 0}, 160});
  s.add(loaf(), {{-.72f, .15f, 0}, 12});
  for (float x : {.72f, .86f}) s.add(buildThing("can", 1, 1), {{x, .32f - .2f * x, 0}, 200 * x, 0, 0, .062f});
  Rng rng(r.seed());
  for (int i = 0; i < 9; ++i) {  // onions and potatoes
    const bool isOnion = i % 2;
    s.use(s.addPaint(plain(isOnion ? 0xb87838 : 0xa08458, .25f)));
    const float size = rng(.028f, .04f);
    s.lathe({(i < 5 ? -1.65f : 1.05f) + .07f * (i % 5) + rng(-.02f, .02f), rng(.08f, .26f), size},
            {rng(-.3f, .3f), rng(-.3f, .3f), 1},
            {{-size, 0},
             {-.7f * size, .75f * size},
             {0, 1.1f * size},
             {.7f * size, .7f * size},
             {size, .1f * size},
             {1.5f * size, 0}},
            16);
  }
  DrawOptions o;
  o.samples = 2, o.skyLights = 12, o.keyLights = 6, o.shadowMap = 1800, o.exposure = .42f;
  o.key = {3.2f, 2.1f, 1.2f}, o.keyFrom = {.7f, -.3f, .5f};
  const float elevation = 34, sine = std::sin(elevation * kPi / 180);
  const V2 front{r.w / 2.f, kDeep * sine * kPixelsPerMetre + 2};
  return Canvas(draw(s, Camera::slanted(elevation, kPixelsPerMetre, front), r.w, r.h, o));
}
}  // namespace

FamilyGroup messFamilies() { return {{"messtable", messTable}}; }
