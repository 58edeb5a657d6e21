/*
 * Builds a shot in which a column of tanks drives towards the eye and its leader breaks through a
 * barrier. Solid things are turned into flat pictures, which are then moved, turned and scaled as
 * functions of the time t. What is added later covers what came earlier, so border adds the scene
 * from the back to the front and writes it out at the end. One generator serves the landscape and
 * the dust in turn, so the order of these calls also decides what a seed looks like.
 */
#include "film/Shots.h"

#include "drawing/Lights.h"
#include "film/Sets.h"
#include "fire/Smoke.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace shots {
namespace {
// The break has to fit the leading tank, which starts at y = 28 and drives 4.2 per unit of time.
// At 2.5 it is at 17.5, and its lamps, 2.9 further forward, are at 14.6, just past the pole at 15.
constexpr float kBreaks = 2.5f, kBarrier = 15;  // when the barrier breaks, and how far away it stands
constexpr float kRests[] = {-3.45f, 3.45f};     // where the forks stand in which its two halves lie

// Nearer than 70 and within 3 of the middle this is exactly 0, the height at which the leading
// tank drives. Bumps begin beside the road, and hills rise beyond 70.
float heightAt(V2 p) {
  return .25f * cloud({p.x / 4, p.y / 4, 0}, 4, 3) * ramp(3, 5, std::fabs(p.x)) +
         9 * ramp(70, 190, p.y) * cloud({p.x / 50, p.y / 50, 0}, 9, 3);
}
V3 onGround(V2 at) { return {at.x, at.y, heightAt(at)}; }

Rgb colourAt(V3 p, V3) {  // a rutted road with the prints of tracks, between meadows
  // Taking the absolute value twice gives two ruts, 1.1 to each side of a middle that wanders a
  // little with y. They are full within .1 of their centre line and gone at .35.
  const float ruts = ramp(.35f, .1f, std::fabs(std::fabs(p.x + .3f * noise({p.y * .2f, 0, 0}, 3)) - 1.1f));
  const float grit = cloud(p * 14, 11, 3),
              cleats = .8f + .2f * ramp(.2f, .5f, std::fabs(std::remainder(p.y, .16f)) / .08f);
  const Rgb road =
      rgb(0x8c7860) * ((.35f + .55f * cloud(p * 1.5f, 3, 4) + .75f * grit) * (1 - .4f * ruts) * mix(1, cleats, ruts));
  const Rgb grass =
      mix(rgb(0x50603c), rgb(0x7c7c50), ramp(.4f, .6f, cloud(p * .3f, 5, 3))) * (.45f + cloud(p * 3, 6, 4));
  // The noise moves the road's edge in and out; at a cloud value of .5 the two terms cancel.
  return mix(road, grass, ramp(2.4f, 3.4f, std::fabs(p.x) + 1.2f * cloud(p * .8f, 8, 2) - .6f));
}

// This ground starts at 110 and the meadows end at 114, so they overlap and leave no gap. Trees
// within 9 of the middle are dropped to keep the road open.
Solid woods(Rng& rng) {
  Solid far = ground({-260, 110}, {260, 200}, 5, heightAt, colourAt);
  for (int i = 0; i < 150; ++i) {
    const V2 at{rng(-200, 200), rng(115, 190)};
    if (std::fabs(at.x) > 9) far.add(farTree(rng), {onGround(at)});
  }
  return far;
}

// No grass is sown within 2.7 of the middle. The fences carry on the line of the barrier, in steps
// of 10 to each side.
Solid meadows(Rng& rng) {
  Solid near = ground({-130, 1.5f}, {130, 114}, 1.2f, heightAt, colourAt);
  const auto grass = [](V2 at) { return .45f * ramp(2.7f, 4, std::fabs(at.x)); };
  sow(near, 0x5c6c40, onGround, grass, rng);
  for (int i = 0; i < 9; ++i)
    for (float side : {-1, 1}) near.add(scenery::fence(10, rng.next()), {{side * (9.5f + 10 * i), kBarrier + 1, 0}});
  return near;
}

struct DrivingTank {
  V2 from;
  TankKind kind;
  V3 at(float t) const { return {from.x, from.y - 4.2f * t, 0}; }
};

// Tanks that drive towards the eye, with what they throw up and what their lamps light.
class Column {
 public:
  Column(Take& take, Rng& rng) : take_(take), rng_(rng) {}

  // Dust and the marks on the ground go behind the tank, whirls and lamps before it. The tank is
  // rendered only once, as it stands at the time `seen`.
  void drive(const DrivingTank& tank, bool leads) {
    throwUpDust(tank);
    lieBefore(tank, lamp_, 200, {5, 9}, 7.5f, leads ? 110 : 40).glows = true;
    lieBefore(tank, shade_, 128, {6.4f, 44}, 2.2f, 255);
    const float seen = leads ? 4 : 3;
    const Solid there = buildTank(enemy(tank.kind, 3)).solid.posed({tank.at(seen), -90});
    const Take::Photo photo = take_.photograph(there, tank.at(seen).y, seen);
    // At t = `seen` the picture lies where it was taken; at other times it is moved by the way
    // driven since. The start position enters the bobbing and rocking, so that the tanks don't
    // sway in step.
    take_.show({photo.frame}, photo.pixels, {0, kLength, .07f}, [&](float t) {
      return Take::Look{photo.at + tank.at(t) - tank.at(seen) + V3{0, 0, .035f * std::sin(t * 17 + tank.from.y)}, 255,
                        .5f * std::sin(t * 9 + tank.from.x)};
    });
    for (float side : {-1, 1}) whirlDust(tank, side), shineLamp(tank, side);
  }

  // Lays a thing's shadow on the ground before it, as the light comes low from behind.
  void shade(V2 foot, V2 size) {
    // Ground seen from the height eye.z looks flattened by that height over the distance; the 4
    // lengthens the shadow. With the eye at 1.7 and 14.7 away, a size of 1.4 becomes 1.4 * 4 * 1.7
    // / 14.7, about .65.
    take_.show(shade_, 128, [&](float t) {
      const V3 eye = take_.eyeAt(t);
      return Take::Look{{foot.x, foot.y, 0}, 255, 0, {size.x, size.y * 4 * eye.z / (foot.y - eye.y)}};
    });
  }

 private:
  void throwUpDust(const DrivingTank& tank) {
    for (int i = 0; i < 26; ++i) {
      // Births start at -1.6, so dust already hangs in the air when the shot begins. The random
      // values are drawn before the test below, so a skipped puff doesn't change the later ones.
      const float born = -1.6f + i * .23f, lives = rng_(1.4f, 2), side = i % 2 ? 1.3f : -1.3f, wind = rng_(.2f, 1.2f),
                  size = rng_(4, 7);
      if (born + lives < .1f) continue;
      take_.show({dust_}, 160, {std::max(0.f, born), std::min(kLength, born + lives)}, [&](float t) {
        // Age counts from the birth even if that was before the shot. A puff stays where the tank
        // was then, appears within a sixth of its life and fades to nothing.
        const float age = (t - born) / lives;
        return Take::Look{tank.at(born) + V3{side * (1 + age) + wind * age, 3.2f, .3f + 1.1f * age},
                          255 * std::min(1.f, age * 6) * (1 - age), 0, V2{1, .8f} * (size * (.3f + .7f * age))};
      });
    }
  }
  void whirlDust(const DrivingTank& tank, float side) {  // beside a track
    for (int puff : {0, 1, 2})
      take_.show(dust_, 160, [&](float t) {
        // Three puffs follow each other a third of a cycle apart. The sine makes them invisible at
        // both ends of the cycle, which hides the jump back to the start.
        const float whirl = t * 1.7f + puff / 3.f, age = whirl - std::floor(whirl);
        return Take::Look{tank.at(t) + V3{side * (2.1f + .9f * age), 1.5f, .15f + .5f * age}, 150 * std::sin(age * kPi),
                          0, V2{1, .5f} * (.8f + 1.6f * age)};
      });
  }
  void shineLamp(const DrivingTank& tank, float side) {
    const V3 lens{side * 1.2f, -2.9f, 1.3f};
    take_.show(lamp_, 200, [&](float t) { return Take::Look{tank.at(t) + lens, 130, 0, {1.9f, 1.9f}}; }).glows = true;
    take_.show(star_, 128, [&](float t) { return Take::Look{tank.at(t) + lens, 255, 0, {.8f, .8f}}; }).glows = true;
  }
  // Shows a flat thing on the ground `ahead` of the tank, seen as flat as the ground is there.
  Part& lieBefore(const DrivingTank& tank, const std::string& flat, float pixels, V2 size, float ahead, float opacity) {
    // Flattens as shade does, without the lengthening. The spot must lie beyond the eye, as the
    // distance is a divisor.
    return take_.show(flat, pixels, [&](float t) {
      const V3 there = tank.at(t) - V3{0, ahead, 0}, eye = take_.eyeAt(t);
      return Take::Look{there, opacity, 0, {size.x, size.y * eye.z / (there.y - eye.y)}};
    });
  }

  // take_ must stay declared before the pictures below, since their initialisers use it and
  // members are set up in the order of declaration.
  Take& take_;
  Rng& rng_;
  const std::string dust_ = take_.effect.frame(haze(160, 0xbc9884, 3, 1)),
                    lamp_ = take_.effect.frame(softLight(200, 0xffe0a0)),
                    star_ = take_.effect.frame(glint(128, 0xfff0c8)), shade_ = take_.effect.frame(shadow());
};

// The barrier's pole breaks in the middle, and its halves fly to both sides.
void breakPole(Take& take) {
  for (float side : {-1, 1}) {
    const Solid pole = sets::pole(side < 0 ? -3.6f : 0, side < 0 ? 0 : 3.6f).posed({{0, kBarrier, 1.15f}});
    const Take::Photo half = take.photograph(pole, kBarrier, kBreaks, 1.25f);
    take.show({half.frame}, half.pixels, {0, kLength, .1f}, [&](float t) {
      // Stays 0 until the break, so the two halves look like one pole. Then each rises by 3.4t -
      // 4.9t², peaks after about .35 and spins away to its own side.
      const float flown = std::max(0.f, t - kBreaks);
      return Take::Look{half.at + V3{side * 2.6f * flown, -3.5f * flown, 3.4f * flown - 4.9f * flown * flown}, 255,
                        side * 190 * flown};
    });
  }
}
}  // namespace

void border(const Recipe& r, Output& out) {
  Take take(r.file, {{-.3f, 0, 1.75f}, {.3f, 0, 1.6f}, 900, -30},
            {0x16223c, 0x46527c, 0x9c7c8c, 0xff8c44, {170, -6}, 1.1f, .0045f, .005f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .7f, 30);
  Rng rng(r.seed());
  take.light.exposure = .36f, take.light.sky = {.38f, .46f, .72f}, take.light.key = {2.6f, 1.5f, .9f};
  take.light.keyFrom = {.4f, .8f, .22f}, take.light.bounce = {.1f, .1f, .12f};
  take.light.extra = {{{-.3f, -.8f, .5f}, {.42f, .5f, .72f}, false}};
  take.stand(woods(rng), 140);
  take.stand(meadows(rng), 22);

  Column column(take, rng);
  using enum TankKind;
  // Listed from the farthest to the nearest, so that nearer tanks cover the others. All drive at
  // one speed, so this order holds throughout.
  for (const DrivingTank& tank :
       {DrivingTank{{-15, 67}, Medium}, DrivingTank{{9, 62}, Medium}, DrivingTank{{-2, 56}, Medium},
        DrivingTank{{-9.5f, 47}, Heavy}, DrivingTank{{6, 38}, Medium}})
    column.drive(tank, false);
  // The first tank hides the barrier's two forks; the others drive behind them.
  Solid rests;
  // The shadows are shown at once, but the forks only after the loop, so they stand over their
  // shadows.
  for (float x : kRests)
    rests.add(sets::poleRest(1.15f), {{x, kBarrier, 0}}), column.shade({x - .1f, kBarrier - .3f}, {.9f, 1.4f});
  take.stand(rests, kBarrier, 1.25f);
  column.drive({{-.9f, 28}, Heavy}, true);
  column.shade({4.4f, kBarrier - .7f}, {2.5f, 2.6f});
  take.stand(sets::sentryBox().posed({{4.6f, kBarrier, 0}}), kBarrier, 1.25f);
  // Comes last because the halves fly towards the eye, in front of the tank that breaks them.
  breakPole(take);
  take.write(out);
}
}  // namespace shots
