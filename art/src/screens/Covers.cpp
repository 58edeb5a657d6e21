#include "screens/Covers.h"

#include "drawing/Brush.h"
#include "drawing/Words.h"
#include "fire/Smoke.h"
#include "screens/Plates.h"

namespace {
const Rgb kSun = rgb(0xffc46a), kGlow = rgb(0xe0702c), kHigh = rgb(0x1a2430), kMiddle = rgb(0x554650);

struct Dusk {
  int w, h;
  Camera lens;
  V2 sun;  // on the picture
  uint32_t seed;

  Rgb sky(float x, float y) const {
    float up = (lens.centre.y - y) / h, dx = (x - sun.x) / h, dy = (y - sun.y) / h,
          far = std::hypot(dx * .8f, dy * 1.5f);
    Rgb c = mix(mix(kGlow * .75f, kMiddle, ramp(0, .26f, up)), kHigh, ramp(.12f, .62f, up));
    // Long clouds, lit from beneath where the sun is near.
    float flat = up * 9 + 1.2f, n = cloud({dx * 2.6f + flat * .4f, flat, 0}, seed, 6);
    float below = cloud({dx * 2.6f + flat * .4f, flat - .30f, 0}, seed, 6);
    float thick = ramp(.44f, .68f, n), lit = clamp01(.30f + 3.4f * (n - below)) * std::exp(-far * 1.5f);
    Rgb body = mix(kHigh * .75f, kMiddle * .62f, std::exp(-far * 1.8f));
    c = mix(c, body + kGlow * (1.9f * lit) + kSun * (.9f * lit * lit), thick * .88f);
    c += kSun * (1.0f * std::exp(-far * 9) + .24f * std::exp(-far * 3.2f)) + kGlow * (.16f * std::exp(-far * 1.6f));
    return c;
  }

  // Hills, woods and what is left of a town, by their height above the horizon.
  float skyline(float x, int row) const {
    float u = x / h * (2.2f + row) + row * 7;
    float hill = .010f + .045f * cloud({u * .9f, 0, float(row)}, seed + 5, 4);
    float house = lattice(int(std::floor(u * 13)), row, 0, seed), tooth = noise({u * 90, 0, 3}, seed + 6);
    float town = ramp(.45f, .62f, noise({u * .8f, 1, 0}, seed + 9));
    return hill + town * (house > .35f ? .012f + .042f * house - .014f * tooth : .004f);
  }

  // How high the churned earth stands, in metres: waves, lumps, and the ruts of those who went before.
  float earth(V3 p) const {
    float a = cloud({p.x * .16f, p.y * .16f, 0}, seed + 11, 3), b = cloud({p.x * .9f, p.y * .7f, 0}, seed + 12, 5);
    float lane = std::fabs(std::fmod(p.x + .9f * std::sin(p.y * .07f) + 400, 6.4f) - 3.2f);
    float rut = ramp(0, .30f, .48f - std::fabs(lane - 1.25f));
    float tread = std::fmod(p.y * 2.4f + 4000, 1.f) < .45f ? .02f : 0;
    return .9f * a + .42f * b - rut * (.20f - tread);
  }

  Rgb ground(float x, float y) const {
    V3 way = lens.right * ((x - lens.centre.x) / lens.scale) - lens.up * ((y - lens.centre.y) / lens.scale) - lens.back;
    V3 p = lens.eye + way * (-lens.eye.z / std::min(way.z, -1e-4f));
    float far = length(p - lens.eye), step = std::max(.06f, far * .006f), z = earth(p);
    float towards = (earth(p + V3{step, 0, 0}) - z) / step, away = (earth(p + V3{0, step, 0}) - z) / step;
    float lit = clamp01(.40f + .55f * away - .45f * towards);  // the sun stands behind, a little to the right
    Rgb soil = mix(rgb(0x3a3028), rgb(0x6e5a40), ramp(.35f, .75f, cloud({p.x * .5f, p.y * .5f, 0}, seed + 13, 4)));
    Rgb c = soil * (.16f + .5f * lit) + kGlow * (.30f * lit * lit);
    float wet = ramp(.60f, .36f, z + .12f * cloud(p * 2.3f, seed + 14, 3));  // low places hold water, and the sky in it
    c = mix(c, sky(x, 2 * lens.centre.y - y - h * .02f) * .5f, wet * .62f);
    float path = std::exp(-std::fabs(x - sun.x) / (h * (.14f + .4f * (y - lens.centre.y) / h)));
    c += kGlow * (.20f * path * lit);
    return mix(c, kGlow * .40f + kMiddle * .30f, 1 - std::exp(-far * .0045f));  // haze
  }
};

void smokeColumn(Canvas& c, V2 from, float high, float lean, uint32_t seed) {
  Rng r(seed);
  const int puffs = 34;
  for (int i = puffs; i >= 0; --i) {
    float u = float(i) / puffs, grown = high * (.05f + .34f * u);
    V2 at{from.x + lean * std::pow(u, 1.6f) * high + r(-.22f, .22f) * grown, from.y - std::pow(u, .85f) * high};
    uint32_t colour = blend(0x6a4026, 0x25282f, ramp(0, .35f, u));
    c.paste(puff(128, colour, seed * 31 + uint32_t(i), .50f * std::pow(1 - u, .7f)), at.x - grown, at.y - grown,
            grown / 64);
  }
  setGlow(c, from, high * .22, {{0, 0xffc060, .95}, {.3, 0xe0601c, .5}, {1, 0xe0601c, 0}});
  cairo_paint(c);
}

// Tanks of one distance, hazier the farther they are.
void place(Canvas& c, const Dusk& dusk, const Marcher& m) {
  TankDesign design = m.design;
  design.fine = m.at.y < 5;
  Solid s;
  s.add(buildTank(design).solid.posed({m.at, m.yaw}), {});
  DrawOptions o;
  o.samples = 3, o.shadow = true, o.exposure = .60f;
  o.sky = {.27f, .28f, .36f}, o.key = {3.1f, 1.95f, 1.05f}, o.bounce = {.20f, .13f, .08f};
  o.keyFrom = {.85f, -.10f, .42f};
  o.extra = {{{-.55f, .75f, .30f}, {1.3f, .72f, .34f}, false}, {{-.60f, -.75f, .40f}, {.34f, .40f, .55f}, false}};
  Canvas tank(draw(s, dusk.lens, dusk.w, dusk.h, o));
  float far = length(m.at - dusk.lens.eye), haze = 1 - std::exp(-std::max(0.f, far - 14) * .0075f);
  Rgb air = kGlow * .36f + kMiddle * .3f;
  tank.eachPixel([&](int, int, Canvas::Px& p) {
    if (p.a <= 0) return;
    Rgb k = mix(Rgb{toLinear(p.r), toLinear(p.g), toLinear(p.b)}, air, haze);
    p.r = toScreen(k.x), p.g = toScreen(k.y), p.b = toScreen(k.z);
  });
  c.paste(tank, 0, 0);
  V2 behind = dusk.lens.project(m.at);  // dust from the tracks
  float size = dusk.lens.scale / far;
  Rng r(m.design.seed);
  for (int i = 0; i < 10; ++i) {
    float grown = size * r(.6f, 1.5f);
    c.paste(puff(96, 0x8a5c3c, r.next(), .20f), behind.x + size * r(-3.4f, 3.4f) - grown,
            behind.y + size * r(-.25f, .3f) - grown, grown / 48);
  }
}
}  // namespace

Canvas march(int w, int h, const std::vector<Marcher>& column, uint32_t seed) {
  Dusk dusk{
      w, h, Camera::lens({0, -17, 2.2f}, {0, 0, 2.2f}, h * 1.25f, {w * .5f, h * .56f}), {w * .56f, h * .53f}, seed};
  Canvas c(w, h);
  const float horizon = dusk.lens.centre.y;
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    Rgb k = y < horizon + .5f ? dusk.sky(float(x), float(y)) : dusk.ground(float(x), float(y));
    for (int row = 0; row < 3; ++row) {
      float up = (horizon - y) / h + .002f;
      if (up < 0 || up > dusk.skyline(float(x), row) * (1.1f - .25f * row)) continue;
      k = mix(k, mix(kGlow * .34f + kMiddle * .22f, kHigh * .42f, .38f + .25f * row), .80f);
    }
    p = {toScreen(clamp01(k.x)), toScreen(clamp01(k.y)), toScreen(clamp01(k.z)), 1};
  });
  Rng r(seed + 3);
  for (float x : {.06f, .29f, .80f, .93f})
    smokeColumn(c, {w * x, horizon - 2}, h * r(.26f, .46f), r(.25f, .6f), r.next());

  std::vector<Marcher> fromFar = column;
  std::sort(fromFar.begin(), fromFar.end(), [](const Marcher& a, const Marcher& b) { return a.at.y > b.at.y; });
  for (const Marcher& m : fromFar) place(c, dusk, m);

  for (int i = 0; i < 70; ++i) {  // sparks on the wind
    V2 at{r(0, float(w)), r(h * .25f, float(h))};
    float size = r(.8f, 2.2f);
    setGlow(c, at, size * 3, {{0, 0xffd890, .9}, {.3, 0xf08030, .5}, {1, 0xf08030, 0}});
    cairo_paint(c);
  }
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = (x - w * .5f) / (w * .5f), v = (y - h * .45f) / (h * .55f),
          k = 1 - .62f * ramp(.45f, 1.9f, u * u + v * v);
    p.r *= k, p.g *= k, p.b *= k;
  });
  c.grain(.02f, seed);
  return c;
}

Canvas logo(int w, int h, const std::string& name) {
  Canvas c(w, h);
  const int ring = int(h * .56f), badge = int(ring * .80f);
  const float x = w * .5f, y = ring * .5f + 4, top = ring * .70f, high = h * .27f;
  c.paste(trackRing(ring, ring, 3), x - ring * .5f, y - ring * .5f);
  c.paste(seal(badge, "tank", tone::alarm), x - badge * .5f, y - badge * .5f);
  c.paste(headline(w, int(high), name, {0xfff6dc, 0xc48a3a, 0x1a120a, .8f}), 0, top);
  return c;
}
