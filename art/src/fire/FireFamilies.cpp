// Shots, hits, and what burns.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "fire/Billows.h"
#include "fire/Flames.h"
#include "fire/Gunfire.h"

namespace {
void muzzle(const Recipe& r, Output& out) {  // the flash points right; the gun's mouth is the effect's middle
  const Gunshot::Gun gun{r.number("reach", 90), r.number("fat", 1), r.whole("brake") > 0, r.number("length", .5f)};
  EffectFile effect(r.file);
  const Gunshot shot(effect, gun, r.seed());
  Movement m{gun.length, false, {}};
  shot.fire(m, {.scale = r.number("scale", 1)});
  effect.add(m);
  effect.write(out);
}

// Movement 0 is for a hit on the left side, 1 for one on the right. With `shell`, movements 2 and 3 are the same, but
// nothing is seen until a shell has had the time to fly in.
void burst(const Recipe& r, Output& out) {
  const Explosion::Charge charge{r.number("size", 150),       r.number("fire", 1), r.number("length", 1),
                                 r.colour("smoke", "4a443e"), r.whole("jets", 5),  r.number("shine", 1)};
  EffectFile effect(r.file);
  const Explosion explosion(effect, charge, r.seed());
  const auto after = [&](float strikes) {
    Movement m{strikes + charge.length, false, {}};
    explosion.setOff(m, {strikes, {}, r.number("scale", 1)});
    return m;
  };
  effect.add(after(0)), effect.add(mirrored(after(0)));
  if (r.whole("shell")) {
    constexpr float kStrikes = .2f;  // seconds for which the game's shells fly
    effect.add(after(kStrikes)), effect.add(mirrored(after(kStrikes)));
  }
  effect.write(out);
}

// A lump of smoke, that many seconds after it came up.
Canvas lump(int size, float age, float small, V2 large, float density, uint32_t colour, uint32_t seed, Rng& rng) {
  std::vector<Puff> puffs;
  for (int i = 0; i < 9; ++i) {
    Puff& puff = puffs.emplace_back();
    puff.from = towards(40.f * i, i ? 15 : 0), puff.life = 2, puff.rise = 0, puff.density = density;
    puff.small = small, puff.large = rng(large.x, large.y);
  }
  return billowsAt(age, puffs, size, size, {size / 2.f, size / 2.f}, colour, seed);
}

// A wreck burns, and its smoke leans with the wind. Each lump of smoke moves to where the next one was, so that
// nobody sees the movement begin anew.
void pyre(const Recipe& r, Output& out) {
  constexpr float kStep = 1.2f;  // seconds; twice as long as the flames' film
  constexpr int kLumps = 8;
  Rng rng(r.seed());
  EffectFile effect(r.file);
  const std::string smoke = effect.frame(lump(96, .7f, 15, {20, 26}, 1, r.colour("smoke", "3c3632"), r.seed(), rng));
  const std::string glow = effect.frame(softLight(90, 0xff7a20));
  const auto flames = effect.film(kStep / 2, [&](float t) { return blaze(76, 68, t * 2 / kStep, r.seed()); });
  // Movement 0 blazes, 1 smoulders, 2 has nearly burnt out.
  for (float fire : {1.f, .55f, .25f}) {
    Movement m{kStep, true, {}};
    const auto rising = [&](float t, float risen) {
      const float wide = (.34f + .11f * risen) * mix(.7f, 1, fire);
      const float thick = mix(.5f, 1, fire) * ramp(0, 1, risen) * ramp(kLumps, 2, risen);
      return Key{t, {1.1f * risen * risen, 10 + 17 * risen}, 9 * risen, {wide, wide}, 225 * thick};
    };
    for (int i = kLumps - 1; i >= 0; --i) m.parts.push_back({{smoke}, {rising(0, float(i)), rising(kStep, i + 1.f)}});
    const auto flicker = [&](float t, float light) { return Key{t, {0, 8}, 0, {1, .7f}, light * fire}; };
    m.parts.push_back({{glow}, {flicker(0, 120), flicker(.5f, 170), flicker(kStep, 120)}, true});
    m.parts.push_back({flames, {{0, {0, 24 * fire}, 0, {fire, fire * .85f}}}, false, kStep / 2 / flames.size()});
    effect.add(m);
  }
  effect.write(out);
}

// A wisp of smoke that drifts away and grows thinner. Its age runs from 0 to 1.
struct Wisp {
  V2 from, way;
  float turn, opacity;

  Key at(float t, float age) const {
    const float wide = .3f + .75f * std::sqrt(age);
    return {t, from + way * age, turn + 50 * age, {wide, wide}, opacity * ramp(0, .15f, age) * (1 - age)};
  }
};

// Movement 0 is the smoke of a gun's shot, which hangs in the air for a while. Movement 1 is the smoke that pours out
// of a hit tank, and trails behind it to the left.
void wisps(const Recipe& r, Output& out) {
  constexpr int kWisps = 9;
  Rng rng(r.seed());
  EffectFile effect(r.file);
  const std::string pale = effect.frame(lump(88, 1, 13, {18, 25}, .2f, 0x9c968e, r.seed(), rng)),
                    dark = effect.frame(lump(88, 1, 13, {18, 25}, .4f, 0x332e2a, r.seed(), rng));
  Movement hangs{2.6f, false, {}}, pours{1.7f, true, {}};
  for (int i = 0; i < 6; ++i) {
    const Wisp wisp{{-10 + 20.f * i, rng(-4, 4)}, {rng(-6, 14), rng(14, 40)}, 60.f * i, 150};
    Part part{{pale}, {}};
    for (float age : {0.f, .15f, .5f, 1.f}) part.keys.push_back(wisp.at(age * hangs.length, age));
    hangs.parts.push_back(part);
  }
  for (int i = 0; i < kWisps; ++i) {  // the wisps rise one after the other, again and again
    const Wisp wisp{{rng(-7, 7), 4}, {rng(-125, -95), rng(40, 75)}, 40.f * i, 235};
    Part part{{dark}, {}};
    for (int step = 0; step <= kWisps; ++step) {
      const int age = (step - i + kWisps) % kWisps;
      const float t = pours.length * step / kWisps;
      if (age == 0 && step) part.keys.push_back(wisp.at(t - .004f, 1));
      part.keys.push_back(wisp.at(t, float(age) / kWisps));
    }
    pours.parts.push_back(part);
  }
  effect.add(hangs), effect.add(pours);
  effect.write(out);
}

void ejected(const Recipe& r, Output& out) {  // an empty shell case tumbles to the right and bounces
  const float w = float(r.w), h = float(r.h);
  Canvas brass(r.w, r.h);
  cairo_rectangle(brass, 0, 0, 2, h), cairo_rectangle(brass, 2, 1, w * .7, h - 2);
  cairo_rectangle(brass, w * .7, 2, w * .3, h - 4);
  setFade(brass, {0, 0}, {0, h}, {{0, 0x8a6420}, {.3, 0xfff0b0}, {.6, 0xc8983c}, {1, 0x4a3410}}), cairo_fill(brass);
  EffectFile effect(r.file);
  effect.add({.7f,
              false,
              {{{effect.frame(std::move(brass))},
                {{0, {}, 0, {1, 1}, 255, "sineOut"},
                 {.18f, {18, 30}, 200, {1, 1}, 255, "sineIn"},
                 {.44f, {40, -30}, 480, {1, 1}, 255, "sineOut"},
                 {.54f, {48, -21}, 620, {1, 1}, 255, "sineIn"},
                 {.7f, {56, -32}, 720, {1, 1}, 0}}}}});
  effect.write(out);
}

void flames(const Recipe& r, Output& out) {
  const float icon = r.number("size", 92), length = .9f;
  EffectFile effect(r.file);
  const auto film = effect.film(
      length, [&](float t) { return burningFrame(int(icon * 1.5f), int(icon * 1.8f), icon, t / length, r.seed()); });
  effect.add({length, true, {{film, {{}}}}});
  effect.write(out);
}
}  // namespace

FamilyGroup fireFamilies() {
  return {
      {"muzzle", nullptr, muzzle},
      {"burst", nullptr, burst},
      {"pyre", nullptr, pyre},
      {"wisps", nullptr, wisps},
      {"ejected", nullptr, ejected},
      {"flames", nullptr, flames},
      {"hearth", [](const Recipe& r) { return burningDisc(r.w, r.number("frame") / r.number("frames"), r.seed()); }}};
}
