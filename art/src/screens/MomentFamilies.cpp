// Effects of one moment: each shows that something has happened on a screen, and ends. Only `triumph` goes on.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Emblem.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"
#include "screens/Flats.h"
#include "screens/Plates.h"

namespace {
// A point of light that flares up and dies.
Part flare(const std::string& light, float born, V2 at, float size) {
  // The first key keeps the spark invisible until `born`, and it is gone .34 seconds later, so a
  // caller must have that much of its length left. In `gleam` the last one is born at .02 + .03 *
  // 7 = .23 and dies at .57, within .6.
  return {{light},
          {{0, at, 0, {.1f, .1f}, 0},
           {born, at, 0, {.1f, .1f}, 0, "sineOut"},
           {born + .12f, at, 45, {size, size}, 255, "sineIn"},
           {born + .34f, at, 90, {.1f, .1f}, 0}},
          true};
}

void flagDown(const Recipe& r, Output& out) {  // a flag drops from above and rams its pole into the ground
  const float length = .9f, high = float(r.h);
  EffectFile effect(r.file);
  auto film = effect.film(length, [&](float t) {
    return wavingFlag(r.w, r.h, r.text("glyph"), r.colour("colour", "red"), t / length * 2);
  });
  // After the drop the flag is squashed and stretched about its middle, and each shift makes up
  // for that so the foot stays on the ground. At .88 of its height the foot would rise by .06 of
  // it, hence the move down by .06; at 1.06 it would sink by .03, hence the move up.
  effect
      .add({length,
            false,
            {{film,
              {{0, {0, 190}, 0, {1, 1}, 0, "sineIn"},
               {.10f, {0, 160}, 0, {1, 1}, 255, "sineIn"},
               {.30f, {0, 0}, 0, {1, 1}, 255, "sineOut"},
               {.37f, {0, -high * .06f}, -4, {1.08f, .88f}, 255, "sineOut"},
               {.47f, {0, high * .03f}, 3, {.97f, 1.06f}, 255},
               {.56f, {0, 0}, 0, {1, 1}, 255}}}}})
      .write(out);
}

void ringDrawn(const Recipe& r, Output& out) {  // a pencil draws the ring that the family `pencil` shows
  // The pencil is 72 long, so a margin of 84 holds it at any angle even when its tip is at the
  // ring's edge. The margin is equal on all sides, which keeps the ring in the middle of the
  // picture.
  const float length = .8f, reach = 84;
  const int w = r.w + int(reach) * 2, h = r.h + int(reach) * 2;  // the pencil reaches beyond the ring
  const uint32_t colour = r.colour("colour", "c03020");
  EffectFile effect(r.file);
  auto film = effect.film(length, [&](float t) {
    Canvas ring(r.w, r.h), c(w, h);
    // Each frame starts with an empty ring and draws the line from its beginning again. The ring
    // is complete at 88% of the time, .704 seconds, and the rest shows it whole.
    const V2 tip = pencilLine(ring, r.w, r.h, colour, r.seed(), std::min(1.f, t / (length * .88f)));
    c.paste(ring, reach, reach);
    cairo_translate(c, reach + tip.x, reach + tip.y), cairo_rotate(c, -.9);  // the pencil points down to the left
    // Draws the pencil between two distances from its tip, shaded across its width so that it
    // looks round. The lead comes after the wood because the two overlap between 4 and 5.
    auto piece = [&](float from, float to, float thinner, float thicker, uint32_t dark, uint32_t light) {
      trace(c, {{from, -thinner}, {to, -thicker}, {to, thicker}, {from, thinner}});
      setFade(c, {0, -thicker}, {0, thicker}, {{0, light}, {.5, blend(dark, light, .4f)}, {1, dark}});
      cairo_fill(c);
    };
    piece(4, 16, 1, 4.5f, 0xa87c4c, 0xe8c898);
    piece(0, 5, .2f, 1.6f, blend(colour, 0x000000, .4f), colour);
    piece(16, 66, 4.5f, 4.5f, 0x7a1c14, 0xe05a40);
    piece(66, 72, 4.5f, 4.5f, 0x8a6a30, 0xf0d890);
    return c;
  });
  effect.add({length, false, {{film, {{0, {r.number("x"), r.number("y")}}}}}}).write(out);
}

void unlocked(const Recipe& r, Output& out) {  // a padlock shakes, springs open and is gone
  const float length = 1.1f, opens = .45f;
  EffectFile effect(r.file);
  const std::string shut = effect.frame(emblem(r.w, r.h, "lock", tone::brass)),
                    open = effect.frame(emblem(r.w, r.h, "unlock", tone::brass)),
                    light = effect.frame(softLight(r.h * 3, 0xffc860)), spark = effect.frame(glint(44, 0xfff0c0));
  Part closed{{shut}, {}};
  // Six keys .075 seconds apart swing the lock from side to side. At `opens` it stands upright,
  // and within .01 seconds it vanishes while the open lock appears in its place, so the two seem
  // one thing.
  for (int i = 0; i < 6; ++i) closed.keys.push_back({opens * i / 6, {i % 2 ? 2.f : -2.f, 0}, i % 2 ? 9.f : -9.f});
  closed.keys.push_back({opens, {}, 0, {1.1f, 1.1f}});
  closed.keys.push_back({opens + .01f, {}, 0, {1.1f, 1.1f}, 0});
  Movement m{length, false, {}};
  m.parts.push_back({{light},
                     {{0, {}, 0, {.2f, .2f}, 0},
                      {opens, {}, 0, {.3f, .3f}, 0, "sineOut"},
                      {opens + .10f, {}, 0, {1, 1}, 230},
                      {opens + .45f, {}, 0, {1.2f, 1.2f}, 0}},
                     true});
  m.parts.push_back(closed);
  m.parts.push_back({{open},
                     {{0, {}, 0, {1.1f, 1.1f}, 0},
                      {opens, {}, 0, {1.1f, 1.1f}, 0},
                      {opens + .01f, {0, 2}, 0, {1.35f, 1.35f}, 255, "sineOut"},
                      {opens + .14f, {0, 0}, -6, {1.1f, 1.1f}, 255},
                      {opens + .35f, {0, 0}, -6, {1.1f, 1.1f}, 255, "sineIn"},
                      {length, {0, -46}, -24, {.9f, .9f}, 0}}});
  for (int i = 0; i < 5; ++i) {
    // 1.257 is a fifth of a full turn in radians, so the five sparks stand evenly round the lock.
    const float turn = i * 1.257f + .4f;
    m.parts.push_back(flare(spark, opens + .03f * i, {std::cos(turn) * r.w * .7f, std::sin(turn) * r.h * .6f}, .9f));
  }
  effect.add(m).write(out);
}

void stamped(const Recipe& r, Output& out) {  // a stamp comes down hard; its print stays
  const float length = .7f;
  const uint32_t colour = r.colour("colour", "c8402c");
  const float turn = r.number("turn", -6);
  for (const std::string language : {"en", "cn"}) {
    // Each language is written as an effect of its own, because the words are part of the picture.
    // The print already lies at `turn`; the 8 degrees in the first key come on top and are gone
    // when it lands at .18.
    EffectFile effect(r.file);
    const std::string print = effect.frame(stamp(r.w, r.h, r.in(language).words(), colour, turn));
    effect
        .add({length,
              false,
              {{{print},
                {{0, {}, 8, {2.6f, 2.6f}, 0, "sineIn"},
                 {.18f, {}, 0, {.94f, .94f}, 255, "sineOut"},
                 {.26f, {3, -2}, 0, {1.03f, 1.03f}, 255},
                 {.33f, {-2, 1}, 0, {1, 1}, 255},
                 {.40f, {}, 0, {1, 1}, 255}}}}})
        .write(out, language);
  }
}

// Trembles ever harder up to the time `breaks`.
Part trembling(const std::string& thing, float length, float breaks) {
  Part part{{thing}, {}};
  // `hard` grows from 0 to 1 at `breaks` and stays there. With the 1.3 and .6 of `outburst` the
  // keys are .093 seconds apart, and the seventh has a `hard` of .93.
  for (int i = 0; i < 14; ++i) {
    const float t = length * i / 14, hard = std::min(1.f, t / breaks), side = i % 2 ? 1.f : -1.f,
                grown = 1 + .12f * hard;
    part.keys.push_back({t, {side * 4 * hard, 5 * hard}, side * 5 * hard, {grown, grown}});
  }
  return part;
}

Canvas flatShadow(int w, int h) {
  Canvas c(w, h);
  cairo_scale(c, w, h);
  setGlow(c, {.5f, .5f}, .5, {{0, 0x0c0604, .95}, {.6, 0x0c0604, .8}, {1, 0x0c0604, 0}}), cairo_paint(c);
  return c;
}

void outburst(const Recipe& r, Output& out) {  // `thing` trembles until the light in it breaks out
  const float length = 1.3f, breaks = .6f, size = r.number("size", 300);
  EffectFile effect(r.file);
  const std::string warm = effect.frame(beams(int(size), 0xffd070, 3)),
                    cold = effect.frame(beams(int(size), 0x9fd8ff, 8)),
                    light = effect.frame(softLight(int(size), 0xfff0c0)), spark = effect.frame(glint(56, 0xffffff)),
                    shadow = effect.frame(flatShadow(int(size), int(size / 4)));
  // `way` is the angle reached at `breaks`; three times that at the end makes the rays spin faster
  // once the light breaks out. Opposite signs turn the warm and the cold rays against each other.
  const auto turning = [&](const std::string& rays, float way) {
    return Part{{rays},
                {{0, {}, 0, {.2f, .2f}, 0, "sineIn"},
                 {breaks, {}, way, {.7f, .7f}, 130, "sineIn"},
                 {length, {}, way * 3, {3, 3}, 255}},
                true};
  };
  Movement m{length, false, {turning(warm, 90), turning(cold, -90)}};
  m.parts.push_back({{shadow}, {{0, {0, -.26f * size}, 0, {.95f, .8f}}}});
  m.parts.push_back(trembling(r.text("thing"), length, breaks));
  m.parts.push_back({{light},
                     {{0, {0, 20}, 0, {.1f, .1f}, 0},
                      {breaks * .7f, {0, 20}, 0, {.2f, .2f}, 120, "sineIn"},
                      {length, {0, 20}, 0, {4, 4}, 255}},
                     true});
  Rng rng(r.seed());
  for (int i = 0; i < 12; ++i) {
    const float turn = rng(0, 2 * kPi), far = rng(.2f, .55f) * size;
    // The sparks lie in a flattened ring around the point, 20 above the middle, where the light
    // starts. The last is born at .85 and dies at 1.19, before the end at 1.3.
    const V2 at{std::cos(turn) * far, 20 + std::sin(turn) * far * .7f};
    m.parts.push_back(flare(spark, breaks * .5f + .05f * i, at, 1));
  }
  const V2 at{r.number("x"), r.number("y")};
  // Everything above is placed around the origin, so this shift has to come after the last part is
  // added; a part added later would stay behind.
  for (Part& part : m.parts)
    for (Key& key : part.keys) key.at = key.at + at;
  effect.add(m).write(out);
}

void gleam(const Recipe& r, Output& out) {  // a thing lights up, and sparks fly off it
  const float length = .6f, size = r.number("size", 150);
  EffectFile effect(r.file);
  const std::string rays = effect.frame(beams(int(size), 0xffd070, 3)),
                    light = effect.frame(softLight(int(size), 0xfff0c0)), spark = effect.frame(glint(44, 0xffffff));
  Movement m{length, false, {}};
  for (const std::string& glow : {rays, light})
    m.parts.push_back({{glow},
                       {{0, {}, 0, {.4f, .4f}, 0, "sineOut"},
                        {.12f, {}, 12, {1.1f, 1.1f}, 255, "sineOut"},
                        {length, {}, 50, {1.4f, 1.4f}, 0}},
                       true});
  for (int i = 0; i < 8; ++i)
    m.parts.push_back(flare(spark, .02f + .03f * i, V2{std::cos(i * 2.4f), std::sin(i * 2.4f)} * (size * .3f), 1));
  effect.add(m).write(out);
}

// Shafts of light all round. After half a turn the picture is the same again.
Canvas shafts(int size, uint32_t colour, uint32_t seed) {
  return Canvas::painted(size, size, [&](float u, float v) -> Canvas::Px {
    const float away = std::hypot(u, v), turn = std::atan2(v, u) / (2 * kPi) + .5f;
    if (away >= 1) return {};
    // Each factor of `turn` is twice the period given to the noise: 20 and 10, 60 and 30, 32 and
    // 16. So the pattern repeats after half a turn and has no seam where the angle jumps from 1 to
    // 0. `triumph` relies on this; change factor and period together.
    const float broad = ramp(.45f, .75f, noise({turn * 20, 0, 0}, seed, 10));
    const float fine = ramp(.5f, .8f, noise({turn * 60, 0, 0}, seed + 1, 30));
    const float reach = .55f + .45f * noise({turn * 32, 0, 0}, seed + 2, 16);
    const float light = (.75f * broad + .45f * fine) * std::pow(std::max(0.f, 1 - away / reach), 1.2f);
    return Canvas::Px::of(colour, clamp01(.8f * light), .5f * ramp(.5f, 1.1f, light));
  });
}

// The light behind a thing that the player has won: two wheels that turn against each other, a glow that breathes, and
// sparks that fly out.
void triumph(const Recipe& r, Output& out) {
  const float length = 9, size = r.number("size", 700);
  const uint32_t colour = r.colour("colour", "ffc860");
  Rng rng(r.seed());
  EffectFile effect(r.file);
  const std::string glow = effect.frame(softLight(256, colour)),
                    spark = effect.frame(glint(48, blend(colour, 0xffffff, .6f)));
  Movement m{length, true, {}};
  const auto breathing = [&](float wide, float high) {
    Part part{{glow}, {}, true};
    // Thirteen keys make six breaths of 1.5 seconds. The first and the last both have an even
    // number and so both get 120, which lets the loop start again without a jump.
    for (int i = 0; i <= 12; ++i)
      part.keys.push_back(
          {length * i / 12, {}, 0, V2{wide, high} * (size / 256), i % 2 ? 80.f : 120.f, i % 2 ? "sineIn" : "sineOut"});
    m.parts.push_back(part);
  };
  breathing(1.1f, .8f);
  // Half a turn is enough for a loop without a jump, as `shafts` looks the same after it. A `way`
  // of -1 also mirrors the wheel, and the seeds differ by one, so the two wheels don't match.
  for (float way : {1.f, -1.f})
    m.parts.push_back({{effect.frame(shafts(int(size), colour, r.seed() + (way > 0)))},
                       {{0, {}, 0, {way, 1}}, {length, {}, 180 * way, {way, 1}}},
                       true});
  for (int i = 0; i < 26; ++i) {
    // Births are spread over the first 85% of the loop: the last comes at about 7.36 and its spark
    // is gone at 8.66, before the 9 seconds are over.
    const float born = length * i / 26 * .85f, far = size * rng(.32f, .5f), turned = rng(0, 360), grown = rng(.4f, 1);
    const V2 way{std::cos(radians(turned)) * 1.2f, std::sin(radians(turned)) * .8f};
    m.parts.push_back({{spark},
                       {{0, way * (far * .55f), 0, {}, 0},
                        {born, way * (far * .55f), 0, {}, 0, "sineOut"},
                        {born + .4f, way * (far * .85f), 40, {grown, grown}, 255},
                        {born + 1.3f, way * far, 120, {}, 0}},
                       true});
  }
  effect.add(m).write(out);
}
}  // namespace

FamilyGroup momentFamilies() {
  // The second entry is null because these families write an effect to the output themselves
  // instead of returning a picture.
  return {{"triumph", nullptr, triumph},   {"flagdown", nullptr, flagDown}, {"ringdrawn", nullptr, ringDrawn},
          {"unlocked", nullptr, unlocked}, {"stamped", nullptr, stamped},   {"outburst", nullptr, outburst},
          {"gleam", nullptr, gleam}};
}
