/*
 * Turns a world of metres into flat pictures whose keys tell where they lie on the screen, how
 * large and how opaque. Solids are drawn as the eye sees them, cut out, and set back into the
 * world at a chosen distance; `show` then follows a picture's course while the eye glides and
 * stores it as a part of `movement`. A shot sets `light` before it photographs, adds its pictures
 * from back to front, and calls `write` last, as that moves `movement` away.
 */
#include "film/Take.h"

#include <span>

namespace {
// What is painted of the film: the strip between its black bars, which is 530 high, and 15 more above and below. It is
// wide enough for windows of up to 1720 units; `kMiddle` is how far its middle lies above the screen's.
constexpr float kWide = 1720, kHigh = 560, kMiddle = 25;

// Leaves out keys that lie on a straight way between their neighbours.
std::vector<Key> thinned(const std::vector<Key>& keys) {
  const auto passes = [&](const Key& a, const Key& b, const Key& k) {
    const float w = (k.t - a.t) / (b.t - a.t);
    const auto off = [w](float from, float to, float value) { return std::fabs(mix(from, to, w) - value); };
    return off(a.at.x, b.at.x, k.at.x) < .5f && off(a.at.y, b.at.y, k.at.y) < .5f &&
           off(a.turn, b.turn, k.turn) < .1f && off(a.scale.x, b.scale.x, k.scale.x) < .004f &&
           off(a.scale.y, b.scale.y, k.scale.y) < .004f && off(a.opacity, b.opacity, k.opacity) < 8;
  };
  std::vector<Key> kept{keys.front()};
  // `from` is the last key kept. Key `to` is kept when a straight way from there to the key after
  // it would miss any key in between; testing them all, not just `to`, stops small errors from
  // adding up along a slow curve.
  for (size_t from = 0, to = 1; to < keys.size(); ++to)
    if (const auto between = std::span(keys).subspan(from + 1, to - from);
        to + 1 == keys.size() ||
        !std::ranges::all_of(between, [&](const Key& k) { return passes(keys[from], keys[to + 1], k); }))
      kept.push_back(keys[to]), from = to;
  return kept;
}
}  // namespace

Rgb Sky::at(V2 p) const {
  const float up = p.y / kHigh, far = std::hypot(p.x - sun.x, (p.y - sun.y) * 1.5f) / kHigh;
  Rgb c = mix(mix(rgb(low), rgb(middle), ramp(0, .3f, up)), rgb(high), ramp(.15f, .9f, up));
  return c + rgb(light) * (glow * (1.1f * std::exp(-far * 11) + .45f * std::exp(-far * 3.2f)));
}

Take::Take(const std::string& name, const Eye& e, const Sky& s, uint32_t seed)
    : eye(e), sky(s), effect(name), movement{kLength, false, {}}, seed_(seed) {
  light.samples = 2, light.skyLights = 8, light.keyLights = 3, light.shadowMap = 900;
}

// With a lens of 1000 and the horizon at -40, a point 10 m ahead, 2 m to the right and 1 m above
// the eye has 100 units to the metre and lies at (200, 60).
V2 Take::seen(V3 p, float t) const {
  const V3 d = p - eyeAt(t);
  return V2{d.x, d.z} * near(p, t) + V2{0, eye.horizon};
}

Part& Take::show(const std::vector<std::string>& frames, float pixels, Span when, const Course& course) {
  Part part{frames, {}};
  // Rounded up, so that the last key falls on `when.to` itself: 4.5 s in steps of .25 make 18
  // steps and 19 keys.
  const int steps = std::max(1, int(std::ceil((when.to - when.from) / when.step)));
  for (int i = 0; i <= steps; ++i) {
    const float t = mix(when.from, when.to, float(i) / steps);
    const Look look = course(t);
    part.keys.push_back({t, seen(look.at, t), look.turn, look.scale * (near(look.at, t) / pixels), look.opacity});
  }
  part.keys = thinned(part.keys);
  // The doubled key, invisible and kAtOnce earlier, makes the picture leap into sight rather than
  // fade in over a whole step; the end does the same in reverse. A span that touches the shot's
  // own start or end needs neither.
  if (when.from > 0) {
    part.keys.insert(part.keys.begin(), part.keys.front());
    part.keys[0].opacity = 0, part.keys[1].t += kAtOnce;
  }
  if (when.to < kLength) {
    part.keys.push_back(part.keys.back());
    part.keys.back().opacity = 0, part.keys.back().t += kAtOnce;
  }
  movement.parts.push_back(part);
  return movement.parts.back();
}

Part& Take::show(const std::string& frame, float pixels, const Course& course) {
  return show({frame}, pixels, {0, kLength}, course);
}

Take::Photo Take::photograph(const Solid& solid, float distance, float moment, float fine) {
  return photograph(solid, distance, moment, fine, light, {});
}

Take::Photo Take::photograph(const Solid& solid, float distance, float moment, float fine, DrawOptions options,
                             const Develop& develop) {
  const V3 from = eyeAt(moment);
  // As the eye moves on, it sees more to each side, above and below: the picture must reach that far.
  const V3 way = eye.to - eye.from;
  const float metre = eye.lens / distance, shrinks = 1 + std::fabs(way.y) / distance;
  const int w = int((kWide * shrinks + std::fabs(way.x) * metre) * fine),
            h = int((kHigh * shrinks + std::fabs(way.z) * metre) * fine);
  // The picture's middle is kMiddle above the screen's, and pixels count downwards: a horizon at
  // -70 lies 95 units below the picture's middle.
  const V2 horizon{w * .5f, h * .5f + (kMiddle - eye.horizon) * fine};
  options.air = [&](Rgb seen, V3 at) {
    const V3 ray = at - from;
    // With .0042 of haze and .0012 of mist, a point on the ground 100 m off gets .54, and 1 -
    // exp(-.54) makes its colour 42% air.
    const float haze = length(ray) * (sky.haze + sky.mist * std::exp(-.35f * std::max(0.f, at.z)));
    Sky air = sky;
    air.glow *= ramp(15, 130, length(ray));  // only air that reaches far back glows so brightly around the sun
    return mix(seen, air.at({ray.x / ray.y * eye.lens, 4}), 1 - std::exp(-haze));
  };
  Canvas all(draw(solid, Camera::lens(from, from + V3{0, 1, 0}, eye.lens * fine, horizon), w, h, options));
  if (develop) develop(all, horizon);
  const auto [frame, middle] = effect.cutOut(all);
  const V2 at = V2{middle.x - horizon.x, horizon.y - middle.y} * (1 / fine);
  // The place lies on the plane `distance` ahead of the eye. There `show` finds the scale metre /
  // (metre * fine) = 1 / fine at `moment`, so the picture covers just what the camera saw.
  return {frame, metre * fine, from + V3{at.x / metre, distance, at.y / metre}};
}

// Taken in the middle of the shot, so that the eye strays from where the picture is right by no
// more than half its way.
void Take::stand(const Solid& solid, float distance, float fine) {
  const Photo photo = photograph(solid, distance, kLength / 2, fine);
  show(photo.frame, photo.pixels, [&](float) { return Look{photo.at}; });
}

// Slides the point along its line of sight, as seen at the moment when `stand` takes its picture:
// 10 m away and pinned at 12, it is shown 1.2 times as large. The point must lie before the eye.
Take::Pinned Take::pinned(V3 at, float distance) const {
  const V3 from = eyeAt(kLength / 2);
  const float size = distance / (at.y - from.y);
  return {from + (at - from) * size, size};
}

void Take::mirror(const Solid& solid, float distance) {
  Solid below = solid;  // of which only the shape is wanted
  below.paints = {[](V3, V3, float) { return Finish{}; }};
  for (Tri& t : below.tris) {
    t.paint = 0;
    for (int i = 0; i < 3; ++i) t.p[i].z *= -1, t.n[i].z *= -1;
  }
  DrawOptions dark = light;
  dark.skyLights = dark.keyLights = 0, dark.extra.clear();
  const Photo photo = photograph(below, distance, kLength / 2, 1, dark, [&](Canvas& c, V2 horizon) {
    // Each pixel reads from another place, so the reading needs a copy that is not being painted
    // over.
    const Canvas still = c.copy();
    const uint32_t* from = still.pixels();
    c.eachPixel([&](int x, int y, Canvas::Px& p) {
      const float down = y - horizon.y;
      if (down < 1) return void(p = {});
      // Where the line of sight meets the water: from 2 m above it with a lens of 1000, 40 units
      // below the horizon is 50 m away. Pixels count as units because `fine` is 1 here.
      const float far = eyeAt(0).z * eye.lens / down;
      const float wave = cloud({(x - horizon.x) * far / eye.lens * .5f, far * 1.6f, 0}, seed_ + 1, 3) - .5f;
      const int u = std::clamp(int(x + wave * (6 + down * .35f)), 0, c.w() - 1);
      const int v = std::clamp(int(y + wave * (4 + down * .5f)), 0, c.h() - 1);
      const float covers = (from[v * c.w() + u] >> 24) / 255.f;
      p = Canvas::Px::of(sky.at({x - horizon.x, down}) * .25f, covers * .62f);
    });
  });
  show(photo.frame, photo.pixels, [&](float) { return Look{photo.at}; });
}

// How far the water leans towards the eye at a point that lies `down` units below the horizon.
float Take::wave(float x, float down, uint32_t seed) const {
  const float far = eyeAt(0).z * eye.lens / down;
  return ramp(120, 25, far) * (cloud({x * far / eye.lens * .45f, far * 1.3f, 0}, seed, 4) - .5f);
}

void Take::paintWater(uint32_t deep) {
  const int high = int(kHigh / 2 + eye.horizon - kMiddle);
  Canvas water{int(kWide), high};
  water.eachPixel([&](int x, int y, Canvas::Px& p) {
    // Row 0 counts as 1 below the horizon, as `wave` divides by `down`.
    const float down = y + 1.f, aside = x - kWide / 2, lean = wave(aside, down, seed_);
    const Rgb mirrored = sky.at({aside + lean * 90, std::max(0.f, down + lean * 420)});
    p = Canvas::Px::of(mix(mirrored * .86f, rgb(deep), clamp01(.2f + .5f * down / high - lean)), 1);
  });
  water.grain(.012f, seed_);
  const float middle = eye.horizon - high * .5f;
  movement.parts.push_back({{effect.frame(std::move(water))}, {{0, {0, middle}}}});
  for (int i = 0; i < 3; ++i) addGlitter(i, high, middle);
}

void Take::addGlitter(int i, int high, float middle) {  // of the sun on the waves; it comes and goes
  // The layers shift by up to 13.5 units to the side; 20 more on each side keep their edges out of
  // sight.
  Canvas glitter{int(kWide) + 40, high};
  glitter.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float down = y + 1.f, aside = x - glitter.w() * .5f;
    const float path = std::exp(-std::fabs(aside - sky.sun.x) / (60 + down * .9f));
    const float crest = ramp(.13f - .09f * path, .26f - .09f * path, wave(aside, down, seed_ + 20 + i));
    const float covers = crest * (.12f + .75f * path) * ramp(0, 12, down);
    p = Canvas::Px::of(mix(sky.at({aside, 30}), rgb(sky.light), path), covers);
  });
  Part part{{effect.frame(std::move(glitter))}, {}, true};
  for (int k = 0; k <= 18; ++k) {
    const float t = kLength * k / 18;
    // Opacity swings between 8 and 248, and the 2.1 between the three layers is a third of a turn,
    // so they shine one after another.
    part.keys.push_back({t, {(i - 1) * 3.f * t, middle}, 0, {1, 1}, 128 + 120 * std::sin(t * 2.6f + i * 2.1f)});
  }
  movement.parts.push_back(part);
}

void Take::paintSky(Output& out, const std::string& file, float cloudy, float drift) {
  Canvas air{int(kWide), int(kHigh)};
  const float horizon = eye.horizon - kMiddle;
  air.eachPixel([&](int x, int y, Canvas::Px& p) {
    p = Canvas::Px::of(sky.at({x - kWide / 2, kHigh / 2 - y - horizon}), 1);
  });
  air.grain(.012f, seed_);
  out.picture(file, air);
  movement.parts.push_back({{file}, {{0, {0, kMiddle}}}});

  constexpr float kCoarse = 2;  // clouds are soft enough to be drawn at half their size
  const float high = kHigh / 2 - horizon;
  // Wider by `drift`, so that no edge shows as the clouds move by half of it to each side.
  Canvas clouds{int((kWide + drift) / kCoarse), int(high / kCoarse)};
  clouds.eachPixel([&](int x, int y, Canvas::Px& p) {
    const V2 at = V2{x - clouds.w() * .5f, float(clouds.h() - y)} * kCoarse;
    const float u = at.x / kHigh, up = at.y / kHigh,
                flat = 1 / (up + .12f);  // clouds lie flat, and so look denser near the horizon
    const V3 q{u * (.9f + .25f * flat), flat * .9f, .3f};
    // `q.y` grows towards the horizon, so `below` is the cloud a little lower down; where it is
    // thinner there, this is an underside, which the low sun lights.
    const float n = cloud(q, seed_, 7), below = cloud(q + V3{0, .12f, 0}, seed_, 7);
    const float thick = ramp(.62f - .3f * cloudy, .9f - .3f * cloudy, n) * ramp(0, .1f, up);
    const float sun = std::exp(-std::hypot(at.x - sky.sun.x, at.y - sky.sun.y) / kHigh * 1.7f);
    const float lit = clamp01(.35f + 3 * (n - below));
    const Rgb c = mix(rgb(sky.high), rgb(sky.middle), .35f + .5f * sun) * .8f +
                  rgb(sky.light) * (lit * (.15f + .9f * sun) * sky.glow);
    p = Canvas::Px::of(c, .85f * thick);
  });
  const float y = eye.horizon + high / 2;
  const V2 scale{kCoarse, kCoarse};
  movement.parts.push_back(
      {{effect.frame(std::move(clouds))}, {{0, {-drift / 2, y}, 0, scale}, {kLength, {drift / 2, y}, 0, scale}}});
}

void Take::write(Output& out) {
  effect.add(std::move(movement));
  effect.write(out);
}
