// Shields, rising signs and moving lights, as effects. Each recipe writes NAME.effect and its pictures; the name
// is the path by which the game asks, without the folder of the language.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "fire/Gunfire.h"

namespace {
// ---- small pictures of light

// A ring of light on the ground, as the battle's camera sees it; `marks` is the number of its gaps, or 0.
Canvas groundRing(int size, uint32_t colour, int marks) {
  return Canvas::painted(size, size * 5 / 8, [&](float u, float v) {
    const float out = std::hypot(u, v), turn = std::atan2(v, u) / (2 * kPi) * marks;
    const float gap = marks ? ramp(.1f, .16f, std::fabs(turn - std::round(turn))) : 1;
    const float line = std::exp(-std::pow((out - .84f) / .045f, 2.f)) * gap,
                inner = std::exp(-std::pow((out - .68f) / .016f, 2.f)) * .7f;
    const float veil = ramp(1, .8f, out) * ramp(.1f, .85f, out) * .28f;
    return Canvas::Px::of(colour, clamp01(line + inner + veil), .5f * std::pow(line, 6.f));
  });
}

Canvas column(int w, int h, uint32_t colour) {  // light that stands on the ground
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float aside = (x + .5f) / w * 2 - 1, down = (y + .5f) / h;
    const float ray = .65f + .7f * (noise({aside * 7, 0, 0}, 5) - .5f);
    const float foot = down > .8f ? std::sqrt(std::max(0.f, 1 - std::pow((down - .8f) / .2f, 2.f))) : 1;
    p = Canvas::Px::of(colour, clamp01(ramp(0, .9f, down) * ramp(foot, foot * .55f, std::fabs(aside)) * ray));
  });
  return c;
}

// A flat shape with a halo of its colour.
Canvas glowing(int size, uint32_t colour, const std::function<void(cairo_t*)>& shape) {
  Canvas halo(size, size), c(size, size);
  for (cairo_t* to : {static_cast<cairo_t*>(halo), static_cast<cairo_t*>(c)}) {
    cairo_scale(to, size / 100., size / 100.);
    shape(to);
  }
  fill(halo, blend(colour, 0x000000, .45f));
  halo.blur(std::max(1, size / 14));
  setFade(c, {0, 15}, {0, 85}, {{0, 0xffffff, 1}, {.8, colour, 1}}), cairo_fill(c);
  Canvas both(size, size);
  both.paste(halo, 0, 0), both.paste(halo, 0, 0), both.paste(c, 0, 0);
  return both;
}

void plus(cairo_t* c) {
  trace(c, {V2{40, 22}, V2{60, 22}, V2{60, 40}, V2{78, 40}, V2{78, 60}, V2{60, 60}, V2{60, 78}, V2{40, 78}, V2{40, 60},
            V2{22, 60}, V2{22, 40}, V2{40, 40}});
}

void chevron(cairo_t* c) { trace(c, {{50, 26}, {82, 58}, {82, 76}, {50, 46}, {18, 76}, {18, 58}}); }

void crosshair(cairo_t* c) {
  cairo_set_fill_rule(c, CAIRO_FILL_RULE_EVEN_ODD);
  cairo_arc(c, 50, 50, 34, 0, 2 * kPi), cairo_close_path(c), cairo_new_sub_path(c),
      cairo_arc(c, 50, 50, 28, 0, 2 * kPi), cairo_close_path(c);
  for (int i = 0; i < 4; ++i) {
    V2 out = towards(90.f * i, 1), side{-out.y * 2.6f, out.x * 2.6f}, from = V2{50, 50} + out * 10,
       to = V2{50, 50} + out * 24;
    trace(c, {from + side, to + side, to - side, from - side});
  }
}

// ---- what skills do to their own side. Their light covers the ground: added light couldn't be seen on snow.

// How far it is to the middle of the nearest hexagon; their middles lie 1 apart.
float toHexagon(V2 p) {
  constexpr float kRow = .866f;
  const int row = int(std::floor(p.y / kRow));
  float nearest = 9;
  for (int j = row - 1; j <= row + 2; ++j) {
    const float shift = j & 1 ? .5f : 0, column = std::round(p.x - shift);
    for (float i = column - 1; i <= column + 1; ++i)
      nearest = std::min(nearest, std::hypot(p.x - i - shift, p.y - j * kRow));
  }
  return nearest;
}

// A dome of light, made of hexagons. A gleam runs over it while `phase` runs from 0 to 1.
Canvas dome(int w, int h, uint32_t colour, float phase) {
  constexpr float kFoot = .28f;  // how far the dome's front reaches below its middle
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float u = (x + .5f) / w * 2 - 1, v = 1 - (y + .5f) / h * 1.28f;  // v from the ground up
    const float out = std::hypot(u, v > 0 ? v : v / kFoot);
    if (out > 1) return;
    const float depth = std::sqrt(std::max(0.f, 1 - out * out)) + .55f;
    const float joint = ramp(.43f, .56f, toHexagon({u / depth * 3.1f, v / depth * 3.1f})), rim = std::pow(out, 7.f);
    const float gleam = std::exp(-std::pow((u + .5f * v - 3.2f * phase + 1.6f) / .2f, 2.f));
    const float covers = clamp01(.1f + .26f * joint + .62f * rim + gleam * (.16f + .55f * joint));
    p = Canvas::Px::of(colour, covers * ramp(1, .965f, out), clamp01(.35f * joint + .6f * gleam));
  });
  return c;
}

void shield(const Recipe& r, Output& out) {
  constexpr float kLength = 1.5f;
  EffectFile effect(r.file);
  const auto film =
      effect.film(kLength, [&](float t) { return dome(r.w, r.h, r.colour("colour", "3c98f0"), t / kLength); });
  const Movement standing{kLength, true, {{film, {{0, {0, r.h * .16f}}}}}};
  effect.add(standing), effect.add(standing);
  effect.write(out);
}

// Signs that rise one after the other over the tank.
void addRising(Movement& m, const std::string& sign, Rng& rng, int count, float width, float height) {
  for (int i = 0; i < count; ++i) {
    const float born = m.length * .55f * i / count, x = width * ((i * .618f - std::floor(i * .618f)) - .5f),
                size = rng(.55f, 1), y = rng(-18, 4);
    const auto key = [&](float t, float risen, float grown, float opacity, const char* ease) {
      return Key{t, {x, y + risen}, 0, {size * grown, size * grown}, opacity, ease};
    };
    m.parts.push_back(
        {{sign},
         {key(0, 0, .3f, 0, "linear"), key(born, 0, .3f, 0, "sineOut"),
          key(born + .14f, height * .35f, 1, 255, "sineOut"), key(born + m.length * .42f, height, .8f, 0, "linear")}});
  }
}

// A ring of light spreads on the ground, and a column of it stands there.
void addGroundLight(Movement& m, const std::string& ring, const std::string& beam, float bright, float fading) {
  m.parts.push_back({{ring},
                     {{0, {}, 0, {.3f, .3f}, 0, "sineOut"},
                      {.18f, {}, 0, {.95f, .95f}},
                      {m.length * .7f, {}, 0, {1.02f, 1.02f}, 220},
                      {m.length, {}, 0, {1.2f, 1.2f}, 0}}});
  m.parts.push_back({{beam},
                     {{0, {0, 52}, 0, {1, .2f}, 0, "sineOut"},
                      {.22f, {0, 52}, 0, {1, 1}, bright},
                      {m.length * .65f, {0, 52}, 0, {1, 1}, fading},
                      {m.length, {0, 52}, 0, {.8f, 1.15f}, 0}}});
}

// A crosshair closes in on the tank, then strikes.
void addClosingIn(Movement& m, const std::string& crosshair) {
  constexpr V2 kAt{0, 12};
  m.parts.push_back({{crosshair},
                     {{0, kAt, -60, {2.1f, 2.1f}, 0, "sineOut"},
                      {.4f, kAt, 0, {.8f, .8f}},
                      {.55f, kAt},
                      {.75f, kAt, 0, {1, 1}, 230},
                      {m.length, kAt, 0, {1.5f, 1.5f}, 0}}});
}

struct Sign {
  const char* name;
  void (*trace)(cairo_t* c);
};
constexpr Sign kSigns[] = {{"plus", plus}, {"chevron", chevron}, {"crosshair", crosshair}};

// Movement 0 lies behind the tank, 1 before it. The recipe says `cast` if the game plays only one of the two: then both
// are the same and show everything.
void support(const Recipe& r, Output& out) {
  constexpr float kWide = 170;
  const auto shape = chosen(r, "sign", kSigns).trace;
  const bool isCast = r.whole("cast") > 0, isAim = shape == crosshair;
  const uint32_t colour = r.colour("colour", "6ee06a");
  Rng rng(r.seed());
  EffectFile effect(r.file);
  const std::string ring = effect.frame(groundRing(200, colour, 12)), beam = effect.frame(column(150, 130, colour)),
                    spark = effect.frame(glint(36, colour)),
                    sign = effect.frame(glowing(isAim ? 110 : 60, colour, shape));
  Movement behind{isCast ? .9f : 1.1f, false, {}}, before = behind;
  addGroundLight(isCast ? before : behind, ring, beam, isCast ? 110 : 170, isCast ? 80 : 130);
  if (isAim)
    addClosingIn(before, sign);
  else
    addRising(before, sign, rng, isCast ? 5 : 8, kWide * .75f, 74);
  addRising(before, spark, rng, 7, kWide, 60);
  effect.add(isCast ? before : behind), effect.add(before);
  effect.write(out);
}

// ---- light around things on the screens

void runner(const Recipe& r, Output& out) {  // lights that run once around a frame of the recipe's size
  constexpr float kLength = 1.6f;
  constexpr int kLinks = 24;  // of each light's tail
  const float w = float(r.w), h = float(r.h), girth = 2 * (w + h);
  const uint32_t colour = r.colour("colour", "ffd070");
  EffectFile effect(r.file);
  const std::string head = effect.frame(glint(64, colour)), tail = effect.frame(softLight(26, colour));
  const auto at = [&](float way) {  // clockwise from the upper left corner
    way = std::fmod(way + girth, girth);
    if (way < w) return V2{way - w / 2, h / 2};
    if (way < w + h) return V2{w / 2, h / 2 - (way - w)};
    if (way < 2 * w + h) return V2{w / 2 - (way - w - h), -h / 2};
    return V2{-w / 2, -h / 2 + (way - 2 * w - h)};
  };
  Movement m{kLength, false, {}};
  for (int side : {0, 1})  // two lights, opposite each other
    for (int i = kLinks; i >= 0; --i) {
      const float start = side * girth / 2 - i * 4.5f, size = i ? 1 - .75f * i / kLinks : 1;
      std::vector<float> ways{start, start + girth};  // where it turns
      for (float corner : {0.f, w, w + h, 2 * w + h})
        for (int round = -1; round <= 2; ++round)
          if (const float way = corner + round * girth; way > start && way < start + girth) ways.push_back(way);
      std::ranges::sort(ways);
      Part link{{i ? tail : head}, {}, true};
      for (float way : ways)
        link.keys.push_back({kLength * (way - start) / girth, at(way), 0, {size, size}, i ? 230 * size : 255});
      m.parts.push_back(link);
    }
  effect.add(m);
  effect.write(out);
}

// Turning rays and glints; with `thing`, a picture that shakes before them.
void radiance(const Recipe& r, Output& out) {
  constexpr float kLength = 2, kTilts[] = {0, -5, 5, -4, 4, -2, 0};
  const float size = r.number("size", 170);
  const uint32_t colour = r.colour("colour", "ffc860");
  const std::string thing = r.text("thing");
  Rng rng(r.seed());
  EffectFile effect(r.file);
  const std::string large = effect.frame(beams(int(size), colour, 3)),
                    small = effect.frame(beams(int(size * .9f), colour, 8)), spark = effect.frame(glint(44, 0xfff0c0));
  Movement m{kLength, true, {}};
  const auto addRays = [&](const std::string& rays, float halfTurn, float swollen, float opacity, float later) {
    m.parts.push_back({{rays},
                       {{0, {}, 0, {1, 1}, opacity},
                        {kLength / 2, {}, halfTurn / 2, {swollen, swollen}, later},
                        {kLength, {}, halfTurn, {1, 1}, opacity}},
                       true});
  };
  addRays(large, 180, 1.08f, 140, 180), addRays(small, -180, .94f, 130, 100);
  if (!thing.empty()) {
    Part shaken{{thing}, {}};
    for (size_t i = 0; i < std::size(kTilts); ++i) shaken.keys.push_back({.06f * i, {0, i % 2 ? 3.f : 0.f}, kTilts[i]});
    m.parts.push_back(shaken);
  }
  for (int i = 0; i < 6; ++i) {
    const V2 at = towards(i * 137.f, size * rng(.12f, .3f)), tiny{.1f, .1f};
    const float born = kLength * i / 6 * .85f;
    m.parts.push_back({{spark},
                       {{0, at, 0, tiny, 0},
                        {born, at, 0, tiny, 0, "sineOut"},
                        {born + .14f, at, 30, {1, 1}, 255, "sineIn"},
                        {born + .3f, at, 60, tiny, 0}},
                       true});
  }
  effect.add(m);
  effect.write(out);
}
}  // namespace

FamilyGroup movementFamilies() {
  return {{"shield", nullptr, shield},
          {"support", nullptr, support},
          {"runner", nullptr, runner},
          {"radiance", nullptr, radiance}};
}
