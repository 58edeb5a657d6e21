// Dust, shields, rising signs and moving lights, as effects. Each recipe writes NAME.effect and its pictures; the name
// is the path by which the game asks, without the folder of the language.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "fire/Fire.h"
#include "fire/Gunfire.h"

namespace {
// ---- small pictures of light

// A ring of light on the ground, as the battle's camera sees it; `marks` is the number of its gaps, or 0.
Canvas groundRing(int size, uint32_t colour, int marks) {
  return Canvas::painted(size, size * 5 / 8, [&](float u, float v) {
    const float d = std::hypot(u, v), turn = std::atan2(v, u) / (2 * kPi) * marks;
    float gap = marks ? ramp(.10f, .16f, std::fabs(turn - std::round(turn))) : 1;
    float line = std::exp(-std::pow((d - .84f) / .045f, 2.f)) * gap,
          inner = std::exp(-std::pow((d - .68f) / .016f, 2.f)) * .7f;
    float veil = ramp(1.f, .80f, d) * ramp(.1f, .85f, d) * .28f, k = clamp01(line + inner + veil),
          w = .5f * std::pow(line, 6.f);
    return Canvas::Px::of(colour, k, w);
  });
}

Canvas column(int w, int h, uint32_t colour) {  // light that stands on the ground
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = (x + .5f) / w * 2 - 1, v = (y + .5f) / h, ray = .65f + .7f * (noise({u * 7, 0, 0}, 5) - .5f);
    float foot = v > .8f ? std::sqrt(std::max(0.f, 1 - std::pow((v - .8f) / .2f, 2.f))) : 1;
    float k = ramp(0, .9f, v) * ramp(foot, foot * .55f, std::fabs(u)) * ray;
    p = Canvas::Px::of(colour, clamp01(k));
  });
  return c;
}

// A flat shape with a halo of its colour.
Canvas glowing(int size, uint32_t colour, const std::function<void(cairo_t*)>& trace) {
  Canvas halo(size, size), c(size, size);
  for (cairo_t* to : {static_cast<cairo_t*>(halo), static_cast<cairo_t*>(c)}) {
    cairo_scale(to, size / 100., size / 100.);
    trace(to);
  }
  setColour(halo, blend(colour, 0x000000, .45f)), cairo_fill(halo);
  halo.blur(std::max(1, size / 14));
  setFade(c, {0, 15}, {0, 85}, {{0, 0xffffff, 1}, {.8, colour, 1}}), cairo_fill(c);
  Canvas both(size, size);
  both.paste(halo, 0, 0), both.paste(halo, 0, 0), both.paste(c, 0, 0);
  return both;
}

void plus(cairo_t* c) {
  for (auto [x, y] : {V2{40, 22}, V2{60, 22}, V2{60, 40}, V2{78, 40}, V2{78, 60}, V2{60, 60}, V2{60, 78}, V2{40, 78},
                      V2{40, 60}, V2{22, 60}, V2{22, 40}, V2{40, 40}})
    cairo_line_to(c, x, y);
  cairo_close_path(c);
}

void chevron(cairo_t* c) {
  for (auto [x, y] : {V2{50, 26}, V2{82, 58}, V2{82, 76}, V2{50, 46}, V2{18, 76}, V2{18, 58}}) cairo_line_to(c, x, y);
  cairo_close_path(c);
}

void crosshair(cairo_t* c) {
  cairo_set_fill_rule(c, CAIRO_FILL_RULE_EVEN_ODD);
  cairo_arc(c, 50, 50, 34, 0, 2 * kPi), cairo_close_path(c), cairo_new_sub_path(c),
      cairo_arc(c, 50, 50, 28, 0, 2 * kPi), cairo_close_path(c);
  for (int i = 0; i < 4; ++i) {
    V2 out = towards(90.f * i, 1), side{-out.y * 2.6f, out.x * 2.6f}, from = V2{50, 50} + out * 10,
       to = V2{50, 50} + out * 24;
    cairo_new_sub_path(c);
    for (V2 p : {from + side, to + side, to - side, from - side}) cairo_line_to(c, p.x, p.y);
    cairo_close_path(c);
  }
}

// ---- dust and smoke

void dust(const Recipe& r, Output& out) {  // a cloud that spreads over the ground and settles
  float size = r.number("size", 90), length = r.number("length", .8f), up = r.number("up", .3f);
  Rng rng(r.seed());
  int w = int(size * 1.5f), h = int(size * (.9f + up));
  V2 middle{w * .5f, h * .68f};
  std::vector<Puff> puffs;
  for (int i = 0; i < 22; ++i) {
    V2 away = towards(i * 360.f / 22 + rng(-8, 8), size * rng(.9f, 2.2f));
    puffs.push_back({{0, 0},
                     {away.x, away.y * .45f + size * up * rng(0, 1.2f)},
                     rng(0, .05f),
                     length * rng(.6f, 1),
                     size * .08f,
                     size * rng(.17f, .26f),
                     0,
                     1,
                     r.number("density", .95f),
                     size * up,
                     5});
  }
  EffectFile effect(r.file);
  auto film = effect.film(
      length, [&](float t) { return cloudAt(t + .03f, puffs, w, h, middle, r.colour("colour", "b7a27c"), r.seed()); });
  effect.add({length, false, {{film, {{0, {0, middle.y - h * .5f}}}}}});
  effect.write(out);
}

void trail(const Recipe& r, Output& out) {  // dust behind a track that drives to the upper right
  float size = r.number("size", 150), length = 1.f;
  Rng rng(r.seed());
  int w = int(size * 1.3f), h = int(size * .95f);
  V2 middle{w * .78f, h * .58f};
  std::vector<Puff> puffs;
  for (int i = 0; i < 20; ++i)
    puffs.push_back({towards(rng(0, 360), size * .05f), towards(200.7f + rng(-16, 16), size * rng(.8f, 1.7f)),
                     length * i / 20, length * rng(.6f, .95f), size * .06f, size * rng(.14f, .24f), 0, 1, .42f,
                     size * .22f, 2.2f});
  EffectFile effect(r.file);
  auto film = effect.film(
      length, [&](float t) { return cloudAt(t, puffs, w, h, middle, r.colour("colour", "b7a27c"), r.seed(), length); });
  effect.add({length, true, {{film, {{0, {w * .5f - middle.x, middle.y - h * .5f}}}}}});
  effect.write(out);
}

// ---- what skills do to their own side. Their light covers the ground: added light couldn't be seen on snow.

void shield(const Recipe& r, Output& out) {  // a dome of light, made of hexagons; a gleam runs over it
  int w = r.w, h = r.h;
  uint32_t colour = r.colour("colour", "3c98f0");
  const float length = 1.5f;
  EffectFile effect(r.file);
  auto film = effect.film(length, [&](float t) {
    Canvas c(w, h);
    c.eachPixel([&](int x, int y, Canvas::Px& p) {
      float u = (x + .5f) / w * 2 - 1, v = 1 - (y + .5f) / h * 1.28f, base = -.28f;  // v from the ground up
      float d = std::hypot(u, v > 0 ? v : v / -base * 1.f);
      if (d > 1) return;
      float depth = std::sqrt(std::max(0.f, 1 - d * d)), a = u / (depth + .55f) * 3.1f, b = v / (depth + .55f) * 3.1f;
      float row = b / .866f, near = 9;  // distance to the nearest hexagon's middle
      for (int j = int(std::floor(row)) - 1; j <= int(std::floor(row)) + 2; ++j) {
        float shift = j & 1 ? .5f : 0, i0 = std::round(a - shift);
        for (float i = i0 - 1; i <= i0 + 1; ++i) {
          float q = std::hypot(a - i - shift, b - j * .866f);
          if (q < near) near = q;
        }
      }
      float cell = ramp(.43f, .56f, near), rim = std::pow(d, 7.f),
            gleam = std::exp(-std::pow((u + .5f * v - 3.2f * (t / length) + 1.6f) / .20f, 2.f));
      float k = clamp01(.10f + .26f * cell + .62f * rim + gleam * (.16f + .55f * cell)) * ramp(1.f, .965f, d);
      float white = clamp01(.35f * cell + .6f * gleam);
      p = Canvas::Px::of(colour, k, white);
    });
    return c;
  });
  Movement standing{length, true, {{film, {{0, {0, h * .16f}}}}}};
  effect.add(standing), effect.add(standing);
  effect.write(out);
}

// Signs that rise one after the other over the tank.
void addRising(Movement& m, const std::string& sign, Rng& rng, int count, float width, float height) {
  for (int i = 0; i < count; ++i) {
    float born = m.length * .55f * i / count, x = width * ((i * .618f - std::floor(i * .618f)) - .5f), s = rng(.55f, 1),
          y = rng(-18, 4);
    m.parts.push_back({{sign},
                       {{0, {x, y}, 0, {s * .3f, s * .3f}, 0},
                        {born, {x, y}, 0, {s * .3f, s * .3f}, 0, "sineOut"},
                        {born + .14f, {x, y + height * .35f}, 0, {s, s}, 255, "sineOut"},
                        {born + m.length * .42f, {x, y + height}, 0, {s * .8f, s * .8f}, 0}}});
  }
}

// Movement 0 lies behind the tank, 1 before it. The recipe says `cast` if the game plays only one of the two: then both
// are the same and show everything.
void support(const Recipe& r, Output& out) {
  std::string what = r.text("sign", "plus");
  bool cast = r.whole("cast") > 0;
  uint32_t colour = r.colour("colour", "6ee06a");
  const float length = cast ? .9f : 1.1f, wide = 170;
  Rng rng(r.seed());
  EffectFile effect(r.file);
  std::string ring = effect.frame(groundRing(200, colour, 12)), beam = effect.frame(column(150, 130, colour)),
              spark = effect.frame(glint(36, colour));
  std::string sign = effect.frame(glowing(what == "crosshair" ? 110 : 60, colour,
                                          what == "plus"      ? plus
                                          : what == "chevron" ? chevron
                                                              : crosshair));
  Movement behind{length, false, {}}, before{length, false, {}};
  Movement& ground = cast ? before : behind;
  ground.parts.push_back({{ring},
                          {{0, {0, 0}, 0, {.3f, .3f}, 0, "sineOut"},
                           {.18f, {0, 0}, 0, {.95f, .95f}, 255},
                           {length * .7f, {0, 0}, 0, {1.02f, 1.02f}, 220},
                           {length, {0, 0}, 0, {1.2f, 1.2f}, 0}}});
  ground.parts.push_back({{beam},
                          {{0, {0, 52}, 0, {1, .2f}, 0, "sineOut"},
                           {.22f, {0, 52}, 0, {1, 1}, cast ? 110.f : 170.f},
                           {length * .65f, {0, 52}, 0, {1, 1}, cast ? 80.f : 130.f},
                           {length, {0, 52}, 0, {.8f, 1.15f}, 0}}});
  if (what == "crosshair")  // it closes in, then strikes
    before.parts.push_back({{sign},
                            {{0, {0, 12}, -60, {2.1f, 2.1f}, 0, "sineOut"},
                             {.40f, {0, 12}, 0, {.80f, .80f}, 255},
                             {.55f, {0, 12}, 0, {1, 1}, 255},
                             {.75f, {0, 12}, 0, {1, 1}, 230},
                             {length, {0, 12}, 0, {1.5f, 1.5f}, 0}}});
  else
    addRising(before, sign, rng, cast ? 5 : 8, wide * .75f, 74);
  addRising(before, spark, rng, 7, wide, 60);
  effect.add(cast ? before : behind), effect.add(before);
  effect.write(out);
}

// ---- light around things on the screens

void runner(const Recipe& r, Output& out) {  // lights that run once around a frame of the recipe's size
  const float w = float(r.w), h = float(r.h), length = 1.6f, around = 2 * (w + h);
  uint32_t colour = r.colour("colour", "ffd070");
  EffectFile effect(r.file);
  std::string head = effect.frame(glint(64, colour)), tail = effect.frame(softLight(26, colour));
  auto at = [&](float way) {  // clockwise from the upper left corner
    way = std::fmod(way + around, around);
    if (way < w) return V2{way - w / 2, h / 2};
    if (way < w + h) return V2{w / 2, h / 2 - (way - w)};
    if (way < 2 * w + h) return V2{w / 2 - (way - w - h), -h / 2};
    return V2{-w / 2, -h / 2 + (way - 2 * w - h)};
  };
  Movement m{length, false, {}};
  const int links = 24;
  for (int side : {0, 1})  // two lights, opposite each other
    for (int i = links; i >= 0; --i) {
      float lag = side * around / 2 - i * 4.5f, s = i ? 1 - .75f * i / links : 1;
      std::vector<float> ways{lag, lag + around};
      for (float corner : {0.f, w, w + h, 2 * w + h})
        for (int turn = -1; turn <= 2; ++turn)
          if (float way = corner + turn * around; way > lag && way < lag + around) ways.push_back(way);
      std::sort(ways.begin(), ways.end());
      Part p{{i ? tail : head}, {}, true};
      for (float way : ways) p.keys.push_back({length * (way - lag) / around, at(way), 0, {s, s}, i ? 230 * s : 255.f});
      m.parts.push_back(p);
    }
  effect.add(m);
  effect.write(out);
}

// Turning rays and glints; with `thing`, a picture that shakes before them.
void radiance(const Recipe& r, Output& out) {
  const float length = 2, size = r.number("size", 170);
  uint32_t colour = r.colour("colour", "ffc860");
  std::string thing = r.text("thing");
  Rng rng(r.seed());
  EffectFile effect(r.file);
  std::string one = effect.frame(beams(int(size), colour, 3)), two = effect.frame(beams(int(size * .9f), colour, 8)),
              spark = effect.frame(glint(44, 0xfff0c0));
  Movement m{length, true, {}};
  m.parts.push_back(
      {{one},
       {{0, {}, 0, {1, 1}, 140}, {length / 2, {}, 90, {1.08f, 1.08f}, 180}, {length, {}, 180, {1, 1}, 140}},
       true});
  m.parts.push_back(
      {{two},
       {{0, {}, 0, {1, 1}, 130}, {length / 2, {}, -90, {.94f, .94f}, 100}, {length, {}, -180, {1, 1}, 130}},
       true});
  if (!thing.empty()) {
    Part shaken{{thing}, {}, false};
    const float tilt[] = {0, -5, 5, -4, 4, -2, 0};
    for (int i = 0; i < 7; ++i) shaken.keys.push_back({.06f * i, {0, i % 2 ? 3.f : 0.f}, tilt[i], {1, 1}});
    m.parts.push_back(shaken);
  }
  for (int i = 0; i < 6; ++i) {
    V2 at = towards(i * 137.f, size * rng(.12f, .30f));
    float born = length * i / 6 * .85f;
    m.parts.push_back({{spark},
                       {{0, at, 0, {.1f, .1f}, 0},
                        {born, at, 0, {.1f, .1f}, 0, "sineOut"},
                        {born + .14f, at, 30, {1, 1}, 255, "sineIn"},
                        {born + .30f, at, 60, {.1f, .1f}, 0}},
                       true});
  }
  effect.add(m);
  effect.write(out);
}
}  // namespace

FamilyGroup movementFamilies() {
  return {{"dust", nullptr, dust},       {"trail", nullptr, trail},   {"shield", nullptr, shield},
          {"support", nullptr, support}, {"runner", nullptr, runner}, {"radiance", nullptr, radiance}};
}
