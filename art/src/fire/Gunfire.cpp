/*
 * Paints the fire, smoke, light and debris of shots and explosions, and arranges them as timed
 * parts of a movement. The two constructors let breath and fireball plan puffs, have billowsAt
 * turn these into film frames, and paint the single pictures; they keep just the names that the
 * effect hands back. Firing or setting off then appends parts built from those names, placed,
 * timed and scaled by the cue. Offsets inside the pictures and in the movement must agree, or fire
 * and mouth drift apart. In movements y points up, in pictures down.
 */
#include "fire/Gunfire.h"

#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "fire/Billows.h"
#include "fire/Smoke.h"

namespace {
// The first moment, in which fire is only light: a white core, and tongues that end in nothing. It reaches equally
// far to all sides, or with `stabs` over 1 that many times as far to the right.
Canvas flare(int w, int h, V2 core, float reach, float stabs, uint32_t seed) {
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    V2 d = V2{x + .5f - core.x, core.y - y - .5f} * (1 / reach);
    // Dividing by `stabs` stretches the flame to the right, while the factor 2.2 squeezes it to
    // the left, so little fire reaches back over the gun.
    if (stabs > 1) d.x = d.x > 0 ? d.x / stabs : d.x * 2.2f;
    // The turn runs from .5 to 1.5. At the seam on the left its ends lie 22 apart in the noise,
    // the same number that cloud gets last; change both together.
    const float far = std::hypot(d.x, d.y), turn = std::atan2(d.y, d.x) / (2 * kPi) + 1;
    const float tongue = cloud({turn * 22, far * 1.2f, 0}, seed, 3, 22);
    const float light = std::exp(-far * far * 22) * 1.5f + 2.6f * tongue * tongue * std::pow(clamp01(1 - far), 2.2f);
    p = Canvas::Px::of(flameColour(.42f + .62f * light), clamp01(light) * ramp(1, .8f, far));
  });
  return c;
}

// What a gun breathes out, to the right: fire that shoots ahead, rolls up while it cools, and hangs as smoke.
std::vector<Puff> breath(const Gunshot::Gun& gun, Rng& rng) {
  // Distances and radii are given to `blow` in parts of this reach, so one recipe fits guns of
  // different size.
  const float reach = gun.reach;
  std::vector<Puff> puffs;
  const auto blow = [&](float degrees, float far, float radius, float heat) {
    constexpr float kDrag = 24;
    Puff& puff = puffs.emplace_back();
    // A thing slowed exponentially travels speed / drag in all. Multiplying by the drag therefore
    // makes `far` the distance at which the puff comes to rest.
    puff.speed = towards(degrees, far * reach * kDrag), puff.drag = kDrag, puff.rise = reach * .25f;
    puff.life = gun.length * rng(.75f, 1.15f), puff.density = .3f;
    puff.small = radius * reach * .5f, puff.large = radius * reach, puff.heat = heat, puff.cooling = .07f;
  };
  constexpr int kPuffs = 16;
  for (int i = 0; i < kPuffs; ++i) {
    const float far = (i + .5f) / kPuffs;
    // The sine makes the flame thickest a little past its middle, at far = .58, and thinner at
    // both ends. Farther puffs also start cooler, from about 1.88 down to 1.32.
    blow(rng(-9, 9) * gun.fat, .05f + 1.15f * far, gun.fat * (.07f + .13f * std::sin(far * 2.7f)), 1.9f - .6f * far);
  }
  for (int side : {-1, 1})
    for (float far : {.06f, .13f, .19f, .25f, .3f})
      if (gun.brake) blow(side * (78 + rng(-5, 5)), far, .13f - .23f * far, 1.6f - 2 * far);
  return puffs;
}

// A dark mark on the ground, in rays.
Canvas scorch(int size, uint32_t seed) {
  return Canvas::painted(size, size * 5 / 8, [&](float u, float v) {
    const float d = std::hypot(u, v);
    // Each ray gets its own outer edge, .3 plus the noise, capped at 1 so that the mark ends
    // within the picture's ellipse.
    const float ray = cloud({(std::atan2(v, u) / (2 * kPi) + 1) * 18, d * 1.5f, 0}, seed, 3, 18);
    return Canvas::Px{.07f, .055f, .045f, .85f * ramp(std::min(1.f, .3f + ray), .12f, d)};
  });
}

// The air that an explosion pushes over the ground.
Canvas wave(int size, uint32_t seed) {
  return Canvas::painted(size, size / 2, [&](float u, float v) {
    const float d = std::hypot(u, v);
    // The first ramp cuts the ring off at its outer rim, the second lets it grow from .55
    // outwards, so the middle stays clear.
    return Canvas::Px{1, .9f, .72f, ramp(1, .93f, d) * ramp(.55f, .98f, d) * cloud({u * 6, v * 6, 0}, seed, 3) * 1.3f};
  });
}

Canvas shard(int size, Rng& rng) {
  Canvas c(size, size);
  for (int i = 0; i < 5; ++i) {
    // Corners lie 72 degrees apart and stray by at most 25, so neighbours keep at least 22 degrees
    // between them and the outline can't cross itself.
    const V2 corner = towards(72.f * i + rng(-25, 25), size * rng(.22f, .5f));
    cairo_line_to(c, size / 2. + corner.x, size / 2. + corner.y * .75);
  }
  setFade(c, {0, size * .2f}, {0, size * .8f}, {{0, 0x6a5c4c}, {.4, 0x241e1a}, {.75, 0x181210}, {1, 0xe0601c}});
  cairo_fill(c);
  return c;
}

// A film that is shown once. After `burnt` seconds its fire is out; then the smoke soon thins, or it would hide the
// tanks.
Part shownOnce(const std::vector<std::string>& frames, float length, float burnt, Key key) {
  Part part{frames, {}, false, length / frames.size()};
  // The start must be kept here, because the loop overwrites key.t. The key's place, turn and
  // scale pass unchanged into all five keys.
  const float born = key.t;
  for (auto [t, opacity] :
       {V2{0, 0}, V2{kAtOnce, 255}, V2{burnt, 255}, V2{mix(burnt, length, .4f), 90}, V2{length - kAtOnce, 0}}) {
    // With length .5 and burnt .15, the opacity is down to 90 at .29 seconds, 40% of the way from
    // burnt to the end.
    key.t = born + t, key.opacity = opacity;
    part.keys.push_back(key);
  }
  return part;
}

// A picture that is there at once, and fades while its size changes.
Part fading(const std::string& frame, const Cue& cue, float length, float from, float to, float opacity, bool glows) {
  const V2 first = V2{from, from} * cue.scale, last = V2{to, to} * cue.scale;
  return {{frame},
          {{cue.time, cue.at, 0, first, 0},
           {cue.time + kAtOnce, cue.at, 0, first, opacity, "sineOut"},
           {cue.time + length, cue.at, 0, last, 0}},
          glows};
}

// The light that a fire throws on the ground and on all that stands there. It has no bright core.
Canvas firelight(int size) {
  Canvas c(size, size);
  setGlow(c, {size * .5f, size * .5f}, size * .5,
          {{0, 0xff8428, .7}, {.3, 0xff6814, .42}, {.65, 0xf0480c, .14}, {1, 0xd83808, 0}});
  cairo_paint(c);
  return c;
}

Part shine(const std::string& light, const Cue& cue, float length, float wide, float opacity) {
  // The height is squeezed to .62 of the width, so that the round light lies flat on the ground.
  const V2 scale = V2{wide, wide * .62f} * cue.scale;
  Part part{{light},
            {{cue.time, cue.at, 0, scale, 0},
             {cue.time + kAtOnce, cue.at, 0, scale, opacity, "sineOut"},
             {cue.time + length * .4f, cue.at, 0, scale * .94f, opacity * .62f},
             {cue.time + length, cue.at, 0, scale * .8f, 0}}};
  part.lights = true;
  return part;
}

// Something that is thrown, slowed by the air and pulled down. Without `spin` it points the way it flies.
Part thrown(const std::string& frame, const Cue& cue, V2 speed, float life, float size, float spin) {
  constexpr int kSteps = 6;
  constexpr float kDrag = 3.2f, kFall = 330;
  Part part{{frame}, {{cue.time, cue.at, 0, {0, 0}, 0}}};
  for (int i = 0; i <= kSteps; ++i) {
    const float spent = float(i) / kSteps, t = kAtOnce + life * spent, slowed = std::exp(-kDrag * t);
    // The drag slows only the throw, whose way is the integral of the decaying speed; the fall is
    // added undamped.
    const V2 at = speed * ((1 - slowed) / kDrag) - V2{0, kFall * t * t};
    // This is the direction of the path's derivative, with down as positive because keys turn
    // clockwise. The absolute x treats flight to the left as flight to the right; the next line
    // turns it back, so level flight to the left gives 180.
    const float falling = heading(V2{std::fabs(speed.x) * slowed, 2 * kFall * t - speed.y * slowed});
    const float ahead = speed.x > 0 ? falling : 180 - falling, s = size * cue.scale;
    part.keys.push_back({cue.time + t,
                         cue.at + at * cue.scale,
                         spin ? spin * t : ahead,
                         {spin ? s : s * (1.1f - .8f * spent), s},
                         255 * ramp(1, .6f, spent)});
  }
  return part;
}

// Plans the puffs of one explosion, either a fan of soil or a ball with jets. Soil returns early,
// so `jets` has no effect on it.
std::vector<Puff> fireball(const Explosion::Charge& charge, Rng& rng) {
  const float size = charge.size, cooling = .26f * charge.fire;
  std::vector<Puff> puffs;
  auto add = [&](float degrees, float far, float radius, float heat, float cools, float lasts) {
    constexpr float kDrag = 11;
    Puff& puff = puffs.emplace_back();
    puff.speed = towards(degrees, far * size * kDrag), puff.drag = kDrag, puff.life = charge.length * lasts;
    puff.small = radius * size * .35f, puff.large = radius * size, puff.heat = heat, puff.cooling = cooling * cools;
    // Puffs thrown upwards rise faster than those thrown down, which pulls the ball into a taller
    // shape. The length is a divisor and must not be 0.
    puff.rise = size * (.36f + .2f * std::sin(radians(degrees))) * lasts / charge.length;
  };
  if (charge.earth) {  // soil leaps up in a fan
    constexpr int kClods = 44;
    for (int i = 0; i < kClods; ++i) {
      const float up = (i + .5f) / kClods, flat = rng(-1, 1);
      // Clods at the fan's sides fly less far, by up to a third, which rounds its top. Only the
      // lowest eight carry heat.
      add(90 + flat * 38, up * (1.05f - .35f * flat * flat), .13f - .06f * up, i < 8 ? 1.f : 0, .6f, rng(.6f, 1));
      // This must come after `add`, which has just set its own rise.
      puffs.back().rise = -size * .3f, puffs.back().density = .45f;  // soil falls back
    }
    return puffs;
  }
  // One large, hot puff fills the core. Eleven more go round the top and sides from -35 to 215
  // degrees, and four smaller ones close the underside.
  add(90, .03f, .29f, 1.75f, 1, .95f);
  for (int i = 0; i < 11; ++i)
    add(25.f * i - 35 + rng(-10, 10), rng(.2f, .33f), rng(.14f, .22f), rng(1.05f, 1.35f), rng(.7f, 1.05f), rng(.8f, 1));
  for (int i = 0; i < 4; ++i) add(225 + 30.f * i, rng(.12f, .18f), rng(.11f, .14f), 1.3f, .8f, .7f);
  for (int jet = 0; jet < charge.jets; ++jet) {
    // Each jet strays only within its own share of the half circle, so jets don't bunch up: of
    // five, the first lies between 8.6 and 37.4 degrees.
    const float degrees = 5 + 180 * (jet + rng(.1f, .9f)) / charge.jets, far = rng(.38f, .74f);
    for (float part : {.6f, .72f, .83f, .92f, 1.f})
      add(degrees + rng(-7, 7), far * part, .2f - .13f * part, 1.1f, .95f - .5f * part, 1 - .45f * part);
  }
  return puffs;
}
}  // namespace

// Works on a copy, so the caller's movement stays as it was. Turn and lean change sign along with
// x, since a mirror reverses both.
Movement mirrored(Movement m) {
  for (Part& part : m.parts)
    for (Key& key : part.keys) key.at.x *= -1, key.turn *= -1, key.scale.x *= -1, key.lean *= -1;
  return m;
}

Canvas streak(int w, int h) {
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    // The hot head lies at the right end, so a turn of 0 means flight to the right; `thrown`
    // relies on this.
    const float along = (x + .5f) / w, aside = std::fabs((y + .5f) / h * 2 - 1);
    const float heat = along * ramp(1, .88f, along) - aside * .8f;
    p = Canvas::Px::of(flameColour(.45f + heat), ramp(-.1f, .35f, heat));
  });
  return c;
}

Gunshot::Gunshot(EffectFile& effect, const Gun& gun, uint32_t seed) : gun_(gun) {
  const float reach = gun.reach;
  const int w = int(reach * 1.8f), h = int(reach * 1.3f);
  // With reach 100 the picture is 180 wide and the mouth lies at 30, which is 60 left of its
  // middle. Gunshot::fire shifts by the same .6 of the reach; change both together.
  const V2 mouth{reach * .3f, h * .5f};
  Rng rng(seed);
  const std::vector<Puff> puffs = breath(gun, rng);
  smoke_ = effect.film(gun.length, [&](float t) { return billowsAt(t + .03f, puffs, w, h, mouth, 0x5a5249, seed); });
  flash_ = effect.frame(flare(w, h, mouth + V2{reach * .1f, 0}, reach * .5f * std::sqrt(gun.fat), 2.6f, seed));
  light_ = effect.frame(softLight(int(reach * 1.4f), 0xff9030));
  shine_ = effect.frame(firelight(int(reach * 3.4f)));
}

void Gunshot::fire(Movement& m, const Cue& cue, float degrees) const {
  const float reach = gun_.reach * cue.scale;
  // Keys turn clockwise but `towards` counts the other way, hence the minus. Smoke and flash share
  // this key because both are painted on the same size of canvas around the same mouth.
  const Key key{cue.time, cue.at + towards(degrees, reach * .6f), -degrees, {cue.scale, cue.scale}};
  m.parts.push_back(shownOnce(smoke_, gun_.length, .15f, key));
  m.parts.push_back(
      fading(light_, {cue.time, cue.at + towards(degrees, reach * .25f), cue.scale}, .16f, 1, .7f, 170, true));
  m.parts.push_back(
      shine(shine_, {cue.time, cue.at + towards(degrees, reach * .4f) - V2{0, reach * .25f}, cue.scale}, .26f, 1, 235));
  Part flash = shownOnce({flash_}, .1f, .09f, key);
  flash.glows = true;
  m.parts.push_back(flash);
}

Explosion::Explosion(EffectFile& effect, const Charge& charge, uint32_t seed) : charge_(charge), seed_(seed) {
  const float size = charge.size;
  Rng rng(seed);
  const std::vector<Puff> puffs = fireball(charge, rng);
  const int side = int(size * 1.6f);
  ball_ = effect.film(charge.length, [&](float t) {
    // The fire starts .4 of the size below the picture's middle, to leave room above for what
    // rises. For size 150 that is 60 pixels, which setOff adds again when it places the ball.
    return billowsAt(t + .03f, puffs, side, side, {side * .5f, side * .5f + size * .4f}, charge.smoke, seed);
  });
  star_ = effect.frame(flare(side, side, {side * .5f, side * .5f}, size * .78f, 1, seed));
  light_ = effect.frame(softLight(int(size), 0xff9838));
  shine_ = effect.frame(firelight(int(size * 1.6f)));
  wave_ = effect.frame(wave(side, seed));
  scorch_ = effect.frame(scorch(int(size * 1.1f), seed));
  spark_ = effect.frame(streak(42, 5));
  dust_ = effect.frame(haze(80, 0xb4a48c, seed));
  // The shards draw from the same rng after the fireball, so another number of draws there changes
  // their shapes too.
  for (int i = 0; i < 3; ++i) debris_.push_back(effect.frame(shard(14, rng)));
}

void Explosion::setOff(Movement& m, const Cue& cue) const {
  const float size = charge_.size, length = charge_.length;
  const V2 scale{cue.scale, cue.scale};
  const Cue below{cue.time, cue.at - V2{0, size * .08f * cue.scale}, cue.scale};
  // The number of parts so far enters the seed: several explosions in one movement differ, yet
  // each comes out the same when the movement is built again in the same order.
  Rng rng(seed_ + uint32_t(m.parts.size()));
  m.parts.push_back({{scorch_},
                     {{cue.time, below.at, 0, scale * .4f, 0},
                      {cue.time + .12f, below.at, 0, scale, 220},
                      {cue.time + length * .7f, below.at, 0, scale, 190},
                      {cue.time + length, below.at, 0, scale, 0}}});
  m.parts.push_back(fading(wave_, below, .3f, .2f, 1.15f, 230, false));
  for (int i = 0; i < 8; ++i) {  // dust rolls over the ground, and hangs there longer than the fire
    const V2 way = towards(45.f * i + rng(-12, 12), size * rng(.42f, .6f) * cue.scale), far{way.x, way.y * .45f};
    // The dust picture is 80 pixels wide, so size / 80 brings it to the explosion's size; each
    // cloud ends at .5 to .75 of that.
    const float wide = size / 80 * rng(.5f, .75f) * cue.scale, turn = rng(0, 360);
    m.parts.push_back({{dust_},
                       {{cue.time, below.at, turn, V2{wide, wide} * .3f, 0, "sineOut"},
                        {cue.time + .12f, below.at + far * .7f, turn, V2{wide, wide} * .7f, 140, "sineOut"},
                        {cue.time + length, below.at + far + V2{0, size * .06f * cue.scale}, turn, {wide, wide}, 0}}});
  }
  m.parts.push_back(shine(shine_, below, .8f * charge_.fire, 2.6f * charge_.shine, 225));
  for (int i = 0; i < (charge_.earth ? 24 : 9); ++i)
    m.parts.push_back(thrown(debris_[i % debris_.size()], cue, towards(rng(20, 160), size * rng(3, 5)),
                             length * rng(.55f, .8f), rng(.5f, 1.1f), rng(500, 1100)));
  const V2 turned{rng.chance(.5f) ? -cue.scale : cue.scale, cue.scale};  // so that explosions side by side differ
  m.parts.push_back(
      shownOnce(ball_, length, length * .28f, {cue.time, cue.at + V2{0, size * .4f * cue.scale}, 0, turned}));
  for (int i = 0; i < (charge_.earth ? 0 : 16); ++i)
    m.parts.push_back(
        thrown(spark_, cue, towards(rng(-15, 195), size * rng(3.4f, 6.2f)), length * rng(.3f, .6f), rng(.55f, 1), 0));
  m.parts.push_back(fading(star_, cue, .16f, 1.15f, .8f, 255, true));
  m.parts.push_back(fading(light_, cue, .3f * charge_.fire, 1.7f, 1, 190, true));
}
