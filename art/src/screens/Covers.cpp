/*
 * Paints the tanks on their way at dusk, and the game's name before its badge. march() sets up a
 * camera and an Earth, puts ruins and tanks into a Landscape, has it drawn with smoke as its veil,
 * and finishes with sparks, darker edges and grain. One Rng serves ruins, smoke and sparks in
 * turn, so an extra draw in one changes what comes after it for the same seed. Earth works out
 * ruts from the same column that places the tanks, which keeps the two together.
 */
#include "screens/Covers.h"

#include "drawing/Brush.h"
#include "drawing/Paints.h"
#include "drawing/Words.h"
#include "fire/Smoke.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "screens/Plates.h"

namespace {
constexpr float kNear = 3;  // tanks whose `at.y` is smaller are drawn in every detail

const Rgb kSun = rgb(0xffc46a), kGlow = rgb(0xe0702c), kMiddle = rgb(0x554650), kHigh = rgb(0x3c3460);

// The churned earth, with two ruts behind each tank.
class Earth {
 public:
  // Keeps a reference to the column, which therefore has to outlive the Earth.
  Earth(const std::vector<Marcher>& column, uint32_t seed) : column_(column), seed_(seed) {}

  float height(V2 p) const {
    // A rut is pressed in by .16 and also smooths the lumps: at its deepest they count .088
    // instead of .22.
    return .3f * cloud({p.x * .16f, p.y * .16f, 0}, seed_, 3) + .22f * lumps(p) * (1 - .6f * rut(p)) - .16f * rut(p) -
           .4f;
  }
  Finish soil(V3 at) const {
    const V2 p{at.x, at.y};
    // The low spots between the lumps are wet. They take on colours of the evening sky and more
    // gloss.
    const float worn = rut(p), wet = ramp(.42f, .32f, lumps(p) + .1f * cloud({p.x * .4f, p.y * .4f, 0}, seed_ + 3, 2));
    const Rgb dry = mix(rgb(0x4c3a2a), rgb(0x806a4c), ramp(.3f, .7f, cloud({p.x * .5f, p.y * .5f, 0}, seed_ + 1, 4)));
    const float grain = .6f + .8f * cloud({p.x * 5, p.y * 5, 0}, seed_ + 2, 3);
    return {mix(dry * (grain * (1 - .45f * worn)), kMiddle * .3f + kGlow * .1f, .6f * wet), .05f + .5f * wet, 0, 0,
            .5f * (1 - wet)};
  }
  float grass(V2 p) const {
    return rut(p) > .1f ? 0 : .34f * ramp(.5f, .66f, cloud({p.x * .3f, p.y * .3f, 0}, seed_ + 4, 3));
  }

 private:
  float lumps(V2 p) const { return cloud({p.x * .8f, p.y * .8f, 0}, seed_ + 5, 5); }
  float rut(V2 p) const {
    float deepest = 0;
    for (const Marcher& m : column_) {
      // Turns the point into the tank's own frame, where x runs ahead and y to the side.
      const V3 off = Pose{{}, -m.yaw}.turn(V3{p.x, p.y, 0} - m.at);
      // The outer fabs folds both tracks into one, 1.25 metres from the middle line. The sine
      // makes the trail wander, but grows over the first 9 metres behind the tank, so that the
      // ruts start out straight beneath it. The next line lets them fade between 20 and 46 metres
      // back.
      const float track = std::fabs(std::fabs(off.y + .5f * std::sin(off.x * .11f) * ramp(0, -9, off.x)) - 1.25f);
      deepest = std::max(deepest, ramp(.36f, .22f, track) * ramp(2.6f, 2, off.x) * ramp(-46, -20, off.x));
    }
    return deepest;
  }
  const std::vector<Marcher>& column_;
  const uint32_t seed_;
};

void smokeColumn(Canvas& c, V2 from, float high, float lean, uint32_t seed) {
  constexpr int kPuffs = 34;
  Rng rng(seed);
  // Runs from the top down, so that the small, dense, glowing puffs at the foot cover the wide,
  // thin ones above.
  for (int i = kPuffs; i >= 0; --i) {
    const float up = float(i) / kPuffs, grown = high * (.05f + .34f * up);
    const V2 at{from.x + lean * std::pow(up, 1.6f) * high + rng(-.22f, .22f) * grown,
                from.y - std::pow(up, .85f) * high};
    const uint32_t colour = blend(0x6a4026, 0x25282f, ramp(0, .35f, up));
    c.paste(puff(128, colour, seed * 31 + uint32_t(i), .50f * std::pow(1 - up, .7f)), at.x - grown, at.y - grown,
            grown / 64);
  }
  setGlow(c, from, high * .22, {{0, 0xffc060, .95}, {.3, 0xe0601c, .5}, {1, 0xe0601c, 0}});
  cairo_paint(c);
}

void putRuins(Landscape& land, Rng& rng) {  // what is left of a town, against the light
  for (int i = 0; i < 14; ++i) {
    const char* name = i == 4 ? "church" : i % 3 ? "ruin" : "stump";
    // Works on a copy, because the next line repaints it and the prop itself must keep its
    // colours.
    Solid left = *prop(name, rng.next());
    for (Paint& paint : left.paints) paint = plain(0x3c3030, .02f);
    land.put(left, {-72 + 11.f * i + rng(-4, 4), rng(60, 130)}, rng(-40, 40), lifeSize(name));
  }
}

DrawOptions lowSun() {
  DrawOptions light;
  light.skyLights = 10, light.keyLights = 4, light.exposure = .6f;
  light.sky = {.27f, .28f, .36f}, light.key = {3.1f, 1.95f, 1.05f}, light.bounce = {.20f, .13f, .08f};
  light.keyFrom = {.85f, -.10f, .42f};
  light.extra = {{{-.55f, .75f, .30f}, {1.3f, .72f, .34f}, false}, {{-.60f, -.75f, .40f}, {.34f, .40f, .55f}, false}};
  return light;
}

void sparks(Canvas& c, Rng& rng) {  // on the wind
  for (int i = 0; i < 70; ++i) {
    const V2 at{rng(0, float(c.w())), rng(c.h() * .25f, float(c.h()))};
    setGlow(c, at, rng(.8f, 2.2f) * 3, {{0, 0xffd890, .9}, {.3, 0xf08030, .5}, {1, 0xf08030, 0}}), cairo_paint(c);
  }
}
}  // namespace

Canvas march(int w, int h, const std::vector<Marcher>& column, uint32_t seed, Sight sight) {
  const Camera camera = Camera::lens({0, -17, 2.2f}, {0, 0, 2.2f}, h * sight.lens, {w * .5f, h * sight.horizon});
  const Earth earth(column, seed);
  Landscape land(camera,
                 {[&](V2 p) { return earth.height(p); }, [&](V3 p) { return earth.soil(p); },
                  [&](V2 p) { return earth.grass(p); }},
                 seed);
  Rng rng(seed + 3);
  putRuins(land, rng);
  for (const Marcher& m : column) {
    TankDesign design = m.design;
    design.fine = m.at.y < kNear;
    land.put(buildTank(design).solid, {m.at.x, m.at.y}, m.yaw);
  }

  Weather dusk{kHigh, kGlow * .7f + kMiddle * .3f, kGlow * .7f + kMiddle * .5f, kSun, {.56f, .52f}, .2f, 240};
  // The smoke is drawn when picture() calls this, so camera and rng are still needed then. The
  // columns stand 2 pixels above the horizon.
  dusk.veil = [&](Canvas& c) {
    for (float x : {.06f, .29f, .80f, .93f})
      smokeColumn(c, {w * x, camera.centre.y - 2}, h * rng(.26f, .46f), rng(.25f, .6f), rng.next());
  };
  Canvas c = land.picture(w, h, dusk, lowSun());
  sparks(c, rng);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float u = (x - w * .5f) / (w * .5f), v = (y - h * .45f) / (h * .55f);
    // The lower corners reach 2, beyond the ramp's end, and keep 38% of their light.
    p *= 1 - .62f * ramp(.45f, 1.9f, u * u + v * v);
  });
  c.grain(.02f, seed);
  return c;
}

Canvas logo(int w, int h, const std::string& name) {
  Canvas c(w, h);
  // For a height of 300 the ring is 168 and ends at 172, while the name runs from about 118 to
  // 199. It is pasted last and so covers the ring's lower part.
  const int ring = int(h * .56f), badge = int(ring * .80f);
  const float x = w * .5f, y = ring * .5f + 4, top = ring * .70f, high = h * .27f;
  c.paste(trackRing(ring, ring, 3), x - ring * .5f, y - ring * .5f);
  c.paste(seal(badge, "tank", tone::alarm), x - badge * .5f, y - badge * .5f);
  c.paste(headline(w, int(high), name, {0xfff6dc, 0xc48a3a, 0x1a120a, .8f}), 0, top);
  return c;
}
