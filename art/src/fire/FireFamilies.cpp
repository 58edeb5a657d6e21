// Shots, hits, and what burns.
#include "Family.h"
#include "drawing/Brush.h"
#include "fire/Flames.h"
#include "fire/Gunfire.h"

namespace {
void muzzle(const Recipe& r, Output& out) {  // points right; the gun's mouth is the middle
  const Gunshot::Gun gun{r.number("reach", 90), r.number("fat", 1), r.whole("brake") > 0, r.number("length", .5f)};
  EffectFile effect(r.file);
  const Gunshot shot(effect, gun, r.seed());
  Movement m{shot.lasts(), false, {}};
  shot.fire(m, {});
  effect.add(m);
  effect.write(out);
}

// Movement 0 on the left side, 1 on the right. Movements 2 and 3 leave a `shell` the time to come in.
void burst(const Recipe& r, Output& out) {
  const Explosion::Charge charge{r.number("size", 150), r.number("fire", 1), r.number("length", 1),
                                 r.colour("smoke", "4a443e"), r.whole("jets", 5)};
  EffectFile effect(r.file);
  const Explosion explosion(effect, charge, r.seed());
  const auto after = [&](float strikes) {
    Movement m{strikes + charge.length, false, {}};
    explosion.setOff(m, {strikes});
    return m;
  };
  effect.add(after(0)), effect.add(mirrored(after(0)));
  if (r.whole("shell")) {
    constexpr float kStrikes = .2f;  // as the game's shells do
    effect.add(after(kStrikes)), effect.add(mirrored(after(kStrikes)));
  }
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
      {"ejected", nullptr, ejected},
      {"flames", nullptr, flames},
      {"hearth", [](const Recipe& r) { return burningDisc(r.w, r.number("frame") / r.number("frames"), r.seed()); }}};
}
