// The cards of the battle room: a few things staged close before a low eye, against the light.
#include <sstream>

#include "Family.h"
#include "drawing/Brush.h"
#include "fire/Smoke.h"
#include "machines/Aircraft.h"
#include "machines/Tank.h"
#include "machines/TankRecipe.h"
#include "places/Landmarks.h"
#include "places/Props.h"

namespace {
// ---- What only the cards show. All else is named in Props.cpp.

Paint plain(uint32_t colour, float metal = 0, float glow = 0) {
  return [=](V3, V3, float) { return Finish{rgb(colour), .25f + .4f * metal, metal, glow}; };
}

Solid parachute() {
  Solid s;
  s.use(s.addPaint(plain(0xe4dcc4, 0, .35f)));
  s.lathe({0, 0, 3.6f}, {0, 0, 1}, {{0, 2}, {.6f, 1.85f}, {1.15f, 1.4f}, {1.5f, .75f}, {1.6f, 0}}, 24);
  s.use(s.addPaint(plain(0x3c4228)));
  for (int cord = 0; cord < 8; ++cord)
    s.tube({{0, 0, 1.1f}, {2 * std::cos(cord * kPi / 4), 2 * std::sin(cord * kPi / 4), 3.6f}}, .015f);
  s.lathe({0, 0, .45f}, {0, 0, 1}, {{0, .15f}, {.45f, .2f}, {.55f, .07f}, {.65f, .12f}, {.8f, .04f}}, 8);
  for (float side : {-1, 1}) s.tube({{.08f * side, 0, .5f}, {.16f * side, 0, -.2f}}, .075f);
  return s;
}

Solid target() {
  Solid s;
  for (int ring = 0; ring < 5; ++ring) {
    const float radius = 1.6f - .32f * ring;
    s.use(s.addPaint(plain(ring % 2 ? 0xf4ecd8 : 0xc02818, 0, .15f)));
    s.lathe({0, -.1f - .01f * ring, 2.6f}, {0, 1, 0}, {{0, 0}, {0, radius}, {.15f, radius}, {.15f, 0}}, 40);
  }
  s.use(s.addPaint(plain(0x6c4c2c)));
  for (float side : {-1, 1}) s.tube({{1.1f * side, .2f, 0}, {.5f * side, .2f, 2.6f}}, .09f);
  return s;
}

Solid gold() {
  Solid s;
  s.use(s.addPaint(plain(0xffc030, .5f, .3f)));
  for (int layer = 0; layer < 4; ++layer)
    for (int bar = layer; bar < 4; ++bar)
      s.prism({{-.3f, -.6f}, {.3f, -.6f}, {.3f, .6f}, {-.3f, .6f}}, 'z', 0, .3f, .03f, .25f,
              {{.66f * (bar - layer * .5f - 1.5f), 0, .3f * layer}});
  return s;
}

Solid banner(uint32_t colour) {
  Solid s;
  s.use(s.addPaint(plain(0xd8aa50, .6f)));
  s.tube({{0, 0, 0}, {0, 0, 7.2f}}, .06f);
  s.use(s.addPaint(plain(colour, 0, .3f)));
  const auto cloth = [](float x, float z) { return V3{x, .25f * std::sin(x * 4), z + .07f * x * std::sin(x * 3)}; };
  for (float x = 0; x < 2.4f; x += .1f) s.quad(cloth(x, 5.5f), cloth(x + .1f, 5.5f), cloth(x + .1f, 7), cloth(x, 7));
  return s;
}

Solid lorry() {
  constexpr TankDesign kLorry{.quality = 2,
                              .hull = HullShape::Truck,
                              .top = TopShape::Canopy,
                              .length = 6.6f,
                              .width = 2.3f,
                              .paint = {0x5c6838, 0x5c6838, 0x4c5430},
                              .sign = 1000};
  return buildTank(kLorry).solid;
}

Solid thingOf(const Recipe& r, const std::string& name, uint32_t seed) {
  if (name == "parachute") return parachute();
  if (name == "target") return target();
  if (name == "gold") return gold();
  if (name == "red" || name == "blue") return banner(name == "red" ? 0xc02818 : 0x2860b8);
  if (name == "lorry") return lorry();
  if (name == "flier") return bomber(true);
  if (name == "ace") return buildTank(someTank(TankKind::Heavy, 6, seed)).solid;
  if (name == "hero") return buildTank(designOf(r)).solid;  // the tank of which the recipe is `like`
  if (const std::optional<Solid> known = landmark(name)) return *known;
  const std::optional<Solid> thing = prop(name, seed);
  if (!thing) r.fault("there is no prop " + name);
  return *thing;
}

// ---- The stage: x runs to the right and y away; the eye stands 13 metres before the origin.

// "giant 0 4 250 1.5, flier 3 30 200 1 14": a name, its place, and if it likes a turn, a size and a height.
std::vector<std::pair<std::string, Pose>> cast(const Recipe& r, const char* word) {
  std::vector<std::pair<std::string, Pose>> all;
  std::istringstream list(r.text(word));
  for (std::string entry; std::getline(list, entry, ',');) {
    auto& [name, pose] = all.emplace_back();
    std::istringstream words(entry);
    if (!(words >> name >> pose.at.x >> pose.at.y)) r.fault("'" + entry + "' lacks its place");
    words >> pose.yaw >> pose.size >> pose.at.z;
  }
  return all;
}

struct Air {
  Rgb top, horizon, sun;
};

Canvas sky(const Recipe& r, const Air& air, V2 sun, float horizon) {
  const float rays = r.number("rays", .15f);
  const uint32_t seed = r.seed();
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float dx = (x - sun.x) / r.w, dy = (y - sun.y) / r.w, far = std::hypot(dx, dy);
    Rgb k = mix(air.top, air.horizon, ramp(.05f, 1.05f, y / horizon));
    const float clouds = ramp(.48f, .72f, cloud({dx * 3, dy * 10, .5f}, seed, 5));
    k = mix(k, air.top * .6f + air.sun * (.9f * std::exp(-far * 3.5f)), .75f * clouds);
    const float beam = ramp(.35f, .75f, cloud({4 * dx / (far + .01f), 4 * dy / (far + .01f), 7.5f}, seed, 3));
    k += air.sun * (1.2f * std::exp(-far * 11) + rays * beam * std::exp(-far * 2.6f));
    p = {toScreen(clamp01(k.x)), toScreen(clamp01(k.y)), toScreen(clamp01(k.z)), 1};
  });
  return c;
}

// A `fire` has its smoke; a `flash` and a `spirit` are light alone.
void shine(Canvas& c, const std::string& kind, V2 at, float size, Rng& rng) {
  for (int i = kind == "fire" ? 10 : 0; i > 0; --i) {
    const float wide = size * (.9f + .22f * i);
    c.paste(puff(96, blend(0x6a4026, 0x25282f, i / 10.f), rng.next(), .75f - .05f * i),
            at.x + size * .03f * i * i - wide / 2, at.y - size * .36f * i - wide / 2, wide / 96);
  }
  const uint32_t colour = kind == "spirit" ? 0x50d8ff : 0xff8020;
  cairo_set_operator(c, CAIRO_OPERATOR_ADD);
  for (int i = 0; i < 14; ++i) {  // a heart, and sparks around it
    const bool isHeart = i < 2;
    const V2 middle = at + V2{rng(-1, 1), rng(-1.3f, .5f)} * (size * (isHeart ? .12f : 1.1f));
    setGlow(c, middle, isHeart ? size : rng(2, 4), {{0, 0xfff4d0, .9}, {.25, colour, .5}, {1, colour, 0}});
    cairo_paint(c);
  }
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
}

Canvas tableau(const Recipe& r) {
  const Air air{rgb(r.colour("zenith", "1a2430")), rgb(r.colour("horizon", "e0702c")), rgb(r.colour("sun", "ffc46a"))};
  const Rgb soil = rgb(r.colour("soil", "6c5840"));
  const uint32_t seed = r.seed();
  const float hills = r.number("hills", 5), horizon = r.h * r.number("eyeline", .64f);
  const Camera camera = Camera::lens({0, -13, 2}, {0, 0, 2}, r.w * 1.25f, {r.w / 2.f, horizon});

  for (const char* ofTank : {"role", "size", "running"}) r.text(ofTank);  // says nothing here
  std::istringstream shores(r.text("water"));  // "12 40": from where to where, in metres away
  V2 water;
  shores >> water.x >> water.y;
  const auto height = [&](V2 p) { return 2 * hills * ramp(35, 80, p.y) * cloud({p.x / 18, p.y / 18, .5f}, seed, 4); };
  Solid stage = ground({-45, -10}, {45, 85}, 1, height, [&](V3 at, V3) {
    const float shore = 5 * cloud({at.x * .12f, 3, 0}, seed, 3) - 2.5f;
    if (at.y > water.x + shore && at.y < water.y + shore) {
      const float wave = cloud({at.x * .25f, at.y * 1.5f, 0}, seed, 4);
      return mix(air.top * .55f + rgb(0x204c5c) * .6f, air.horizon, ramp(.35f, .75f, wave) * .75f);
    }
    const float lumps = cloud({at.x * .4f, at.y * .4f, .5f}, seed, 4) + .6f * cloud({at.x * 4, at.y * 4, .5f}, seed, 2);
    return mix(soil * (.1f + lumps * lumps * 1.3f), air.horizon * .6f, .7f * ramp(10, 80, at.y));
  });
  Rng rng(seed);
  for (const auto& [name, pose] : cast(r, "props")) stage.add(thingOf(r, name, rng.next()).posed(pose), {});

  DrawOptions o;
  o.samples = 3, o.shadowMap = 1100, o.skyLights = 8, o.keyLights = 3, o.exposure = r.number("exposure", .5f);
  o.key = air.sun * 1.8f + Rgb{1.2f, 1.2f, 1.2f}, o.keyFrom = {-.7f, -.45f, .5f},
  o.sky = air.top + Rgb{.3f, .32f, .38f};
  o.extra = {{{.6f, .7f, .35f}, air.sun * 2.2f, false}};
  Canvas c = sky(r, air, {r.w * r.number("sunat", .5f), horizon - r.h * .14f}, horizon);
  c.paste(Canvas(draw(stage, camera, r.w, r.h, o)), 0, 0);
  for (const auto& [kind, pose] : cast(r, "lights"))
    shine(c, kind, camera.project(pose.at), pose.size * camera.scale / (pose.at.y + 13), rng);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float shade = 1 - .55f * ramp(.3f, .8f, std::hypot(x - r.w * .5f, y - r.h * .48f) / r.w);
    p.r *= shade, p.g *= shade, p.b *= shade;
  });
  return c;
}
}  // namespace

FamilyGroup roomFamilies() { return {{"tableau", tableau}}; }
