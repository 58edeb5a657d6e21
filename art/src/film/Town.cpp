/*
 * Builds a shot of a burning street from back to front: sky, far houses, an explosion, the road,
 * then houses on both sides, with a tank crossing between the farther and the nearer ones, and
 * sparks before it all. `town` sets up eye, air and light; `BurningTown` draws its few fire, smoke
 * and glow pictures once and shows them many times. The order of calls decides what covers what,
 * and as they share one random generator, a new draw changes whatever comes after it.
 */
#include "film/Shots.h"

#include "drawing/Lights.h"
#include "film/Sets.h"
#include "fire/Flames.h"
#include "fire/Gunfire.h"
#include "fire/Smoke.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace shots {
namespace {
constexpr float kAside = 8.5f;   // from the street's middle to its houses
constexpr float kCrossing = 27;  // how far away the tank crosses the street

class BurningTown {
 public:
  BurningTown(Take& take, uint32_t seed) : take_(take), rng_(seed) {
    constexpr V2 kSizes[] = {{110, 180}, {160, 124}, {76, 180}};  // high, broad and narrow fires
    for (size_t kind = 0; kind < fires_.size(); ++kind) {
      // Drawn once for each kind: its sixteen frames share the seed and differ only in `i / 16`,
      // so they belong to one fire.
      const uint32_t own = rng_.next();
      for (int i = 0; i < 16; ++i)
        fires_[kind].push_back(take.effect.frame(blaze(int(kSizes[kind].x), int(kSizes[kind].y), i / 16.f, own)));
    }
    smoke_ = take.effect.frame(haze(200, 0x4c3a38, 4, .9f)), glow_ = take.effect.frame(softLight(256, 0xff7a24));
    spark_ = take.effect.frame(softLight(16, 0xffa040));
  }

  void standFarHouses() {
    for (float x : {-52, -24, 22, 60}) raiseSmoke({x, 100, 6}, rng_(32, 50));
    Solid far;
    far.add(prop("church", 3)->turned(90), {{4, 92, 0}, 0, 0, 0, 1.5f});
    for (int i = 0; i < 12; ++i)
      far.add(*prop("ruin", rng_.next()), {{-60 + i * 11.f, 88 + rng_(-5, 5), 0}, 0, 0, 0, 1.4f});
    for (int i = 0; i < 7; ++i) light({-48 + i * 15.f, 96, 5}, 26, 150);
    // What stands between 83 and 93 m goes into one flat picture, which moves as if all of it were
    // 90 m away.
    take_.stand(far, 90);
  }

  void standStreet() {
    const auto height = [](V2 p) { return .12f * cloud({p.x, p.y, 0}, 3, 3); };
    const auto cobbles = [](V3 p, V3) {
      const int row = int(std::floor(p.y / .3f));
      const float stone = lattice(int(std::floor(p.x / .3f + row * .5f)), row, 0, 5);
      // `remainder` gives the distance to the nearest multiple of .3, so a point at y = .31 is .01
      // from a joint and dark. Along x, `row * .15f` shifts each row by half a stone.
      const float joint = ramp(0, .08f, std::fabs(std::remainder(p.y, .3f))) *
                          ramp(0, .08f, std::fabs(std::remainder(p.x + row * .15f, .3f)));
      return rgb(0x7c706c) * ((.5f + .5f * stone) * (.4f + .6f * joint) * (.5f + cloud(p * .4f, 6, 3)));
    };
    Solid road = ground({-60, 2}, {60, 80}, 1, height, cobbles);
    for (int i = 0; i < 12; ++i) {
      const float side = i % 2 ? 1 : -1;
      road.add(scenery::rubble(rng_(1.2f, 2.6f), 0x8c6c58, rng_.next()), {{side * rng_(5.5f, 8.5f), 8 + i * 3.4f, 0}});
    }
    take_.stand(road, 16);
  }

  // A house on the left (-1) or right (1) side, whose front begins `from` metres away.
  void standHouse(float side, float from, int windows, int floors, uint32_t colour, uint32_t seed) {
    const float wide = windows * sets::kBay, distance = from + wide * .35f;
    light({side * (kAside + 4), from + wide / 2, floors * 1.6f}, 14, 170);
    const auto built = [&](const Solid& house) {
      // The turn lets the house's own x run away from the eye on the left and towards it on the
      // right, so the right one is placed by its far end. `wallAround` counts `along` backwards
      // there for the same reason.
      return house.posed({{side * kAside, side < 0 ? from : from + wide, 0}, -90 * side});
    };
    const auto wallAround = [&](float along, float reach) {  // the lower of its heights `reach` metres to each side
      const float x = side < 0 ? along : wide - along;
      return std::min(sets::wallLeft(x - reach, floors, seed), sets::wallLeft(x + reach, floors, seed));
    };
    const auto windowAt = [&](float inside, float up) {  // a window whose wall still stands
      const float along = (rng_.pick(windows) + .5f) * sets::kBay, wall = wallAround(along, 1) - .3f;
      // Falls floor by floor until it is under the broken edge: with floors 3 m high, a place at
      // 6.8 and `wall` at 5 come down to 3.8.
      float z = rng_.pick(floors) * sets::kFloor + up;
      while (z > wall) z -= sets::kFloor;
      return V3{side * (kAside + inside), from + along, z};
    };
    // The order gives the house its depth: embers, fire at the roof and flames inside come before
    // the burnt front, through whose holes they show; the flames under the lintels come after it.
    take_.stand(built(sets::embers(windows, floors)), distance, .5f);
    for (int i = 0; i < windows; ++i) {  // fire and smoke where the roof was
      const float along = (i + rng_(.2f, .8f)) * sets::kBay;
      // The foot lies 1.5 m under the lower edge of the wall nearby, which is added later and
      // hides it.
      const V3 beam{side * (kAside + 2), from + along, std::min(wallAround(along, 0), wallAround(along, 1.8f)) - 1.5f};
      // `burn` pins its place itself and must get the beam as it is; `raiseSmoke` and `light` do
      // not, so they get the pinned one.
      const Take::Pinned pin = take_.pinned(beam, distance);
      raiseSmoke(pin.at, 9 * pin.size, 6), burn(beam, rng_(2.5f, 4.5f), distance);
    }
    for (int i = 0; i < windows * floors; ++i) burn(windowAt(.35f, .8f), rng_(1.6f, 2.4f), distance);
    take_.stand(built(sets::burntHouse(windows, floors, colour, seed)), distance);
    for (int i = 0; i < windows; ++i) {  // fire comes out under the lintels and licks up the wall
      const V3 lintel = windowAt(-.05f, 2.1f);
      light(take_.pinned(lintel + V3{0, 0, .6f}, distance).at, 5 * take_.pinned(lintel, distance).size, 100);
      burn(lintel - kUp, rng_(1.9f, 2.7f), distance, rng_(.45f, .65f), 190).glows = true;
    }
  }

  void driveTank() {
    constexpr float kSeen = 2.2f, kYaw = -12;
    const auto at = [](float t) { return V3{-12 + 4.6f * t, kCrossing, 0}; };
    const Tank tank = buildTank(enemy(TankKind::Heavy, 5));
    // One picture serves the whole drive. It is taken at 2.2 s, when the tank is at x = -1.88 and
    // almost straight ahead, and is only shifted from there.
    const Take::Photo photo = take_.photograph(tank.solid.posed({at(kSeen), kYaw}), kCrossing, kSeen, 1.25f);
    light({-3, kCrossing + 5, 1.5f}, 13, 150);  // a fire behind the tank shows its outline
    take_.show(take_.effect.frame(shadow()), 128, [&](float t) {
      return Take::Look{at(t) + V3{0, -1.6f, 0}, 255, 0, {8.4f, 2.2f}};
    });
    // The shaking takes .42 s a turn, which keys .25 s apart would miss; .08 gives it about five.
    take_.show({photo.frame}, photo.pixels, {0, kLength, .08f}, [&](float t) {
      return Take::Look{photo.at + at(t) - at(kSeen) + V3{0, 0, .03f * std::sin(t * 15)}, 255, .4f * std::sin(t * 8)};
    });
    const std::string tracer = take_.effect.frame(streak(90, 7));
    for (float burst : {1.1f, 3.2f})
      for (int i = 0; i < 5; ++i) {
        const float born = burst + .12f * i;
        const V3 muzzle = Pose{at(born), kYaw}(tank.muzzle);
        const auto fly = [&](float t) {  // the tracer grows out of the flash
          // At 40 pixels to the metre, a streak of 90 pixels is 2.25 m long. At birth .6 m have
          // gone, so `size` is .27 and the streak reaches from the muzzle to .6 m; after .05 s it
          // has its full 1.5.
          const float gone = .6f + 55 * (t - born), size = std::min(1.5f, gone / 2.25f);
          return Take::Look{muzzle + V3{gone - 1.1f * size, 0, (.5f + i * .5f) * (t - born)}, 255, -1, {size, 1}};
        };
        take_.show({tracer}, 40, {born, std::min(kLength, born + .5f), .03f}, fly).glows = true;
        const Take::Look flash{muzzle, 255, 0, {1.6f, 1.6f}};
        take_.show({glow_}, 256, {born, born + .06f, .06f}, [&](float) { return flash; }).glows = true;
      }
  }

  void flySparks() {
    for (int i = 0; i < 70; ++i) {
      const V3 from{rng_(-9, 9), rng_(6, 26), rng_(-1, 6)};
      const float own = rng_(0, 9), rise = rng_(.5f, 1.6f);
      const auto fly = [&](float t) {
        const V3 flown{t * .7f + .5f * std::sin(t * 2 + own), 0, rise * t};
        return Take::Look{from + flown, 150 + 100 * std::sin(t * 7 + own), 0, {.11f, .11f}};
      };
      take_.show({spark_}, 16, {0, kLength, .3f}, fly).glows = true;
    }
  }

 private:
  Part& burn(V3 foot, float high, float distance, float wide = 1, float opacity = 255) {
    // The picture is placed by its middle. 180 pixels are 1.5 m here, so `high` 2 gives about 3 m,
    // and the middle 1.2 m up lets the lower edge sink a little under the foot.
    const Take::Pinned pin = take_.pinned(foot + V3{0, 0, .6f * high}, distance);
    // A negative width mirrors the flame.
    const V2 size = V2{rng_.chance(.5f) ? wide : -wide, rng_(.9f, 1.25f)} * (high * pin.size);
    const float own = rng_(0, 9);
    std::vector<std::string>& fire = fires_[rng_.pick(3)];
    std::ranges::rotate(fire, fire.begin() + rng_.pick(int(fire.size())));  // no two flames burn alike
    Part& part = take_.show(fire, 120, {0, kLength, .3f}, [&](float t) {
      return Take::Look{pin.at, opacity, 6 * std::sin(t * 1.7f + own), size};
    });
    part.every = rng_(.05f, .07f);
    return part;
  }

  void light(V3 at, float size, float strength) {  // the flickering light of a fire
    // Takes each light along its own line through the noise, so that they do not flicker together.
    const float own = rng_(0, 9);
    const auto flicker = [&](float t) {
      return Take::Look{at, strength * (.7f + .3f * noise({t * 6, own, 0}, 3)), 0, {size, size}};
    };
    take_.show({glow_}, 256, {0, kLength, .2f}, flicker).glows = true;
  }

  void raiseSmoke(V3 foot, float high, int puffs = 20) {
    // From the top down, so that lower puffs cover higher ones: `puffs` + 1 pictures, from size
    // .66 of `high` and opacity 42 at the top to .16 and 210 at the foot. `puffs` must not be 0.
    for (int i = puffs; i >= 0; --i) {
      const float up = float(i) / puffs, size = high * (.16f + .5f * up), own = rng_(-.1f, .1f);
      take_.show(smoke_, 200, [&](float t) {
        // During the shot a puff climbs by .16 of `high`; the square below bends the column
        // further aside the higher it gets.
        const float way = up + t * .035f;
        const V3 drifted{high * (.5f * way * way + own * way), 0, high * way};
        return Take::Look{foot + drifted, 210 * (1 - .8f * up), 70.f * i + t * 5, {size, size}};
      });
    }
  }

  Take& take_;
  Rng rng_;
  std::array<std::vector<std::string>, 3> fires_;
  std::string smoke_, glow_, spark_;
};
}  // namespace

void town(const Recipe& r, Output& out) {
  Take take(r.file, {{-1.1f, 0, 2.1f}, {1.1f, 2.6f, 2.3f}, 800, -70},
            {0x0c0c18, 0x2c1820, 0xa04020, 0xff6c20, {30, 20}, .8f, .0042f, .0012f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .9f, 60);
  // Set before the first `stand`, as each photograph copies `light` as it is then.
  take.light.exposure = .2f, take.light.sky = {.26f, .26f, .42f}, take.light.key = {3.2f, 1.5f, .6f};
  take.light.keyFrom = {.1f, .85f, .4f}, take.light.bounce = {.4f, .18f, .08f};
  take.light.extra = {{{.9f, .1f, .25f}, {.5f, .24f, .1f}, false},
                      {{-.9f, .1f, .25f}, {.5f, .24f, .1f}, false},
                      {{0, -.9f, .2f}, {.4f, .22f, .15f}, false}};
  BurningTown town(take, r.seed());
  town.standFarHouses();
  const Explosion blast(take.effect, {.size = 115, .fire = 1.3f, .length = 1.2f, .smoke = 0x3c302c}, r.seed());
  // A fixed place on the screen, about (-151, -37), reckoned for the moment when it goes off. Its
  // turn in the order puts it before the far houses and behind the street.
  blast.setOff(take.movement, {2.2f, take.seen({-13, 70, 5}, 2.2f), 2.4f});
  town.standStreet();
  // The houses stand along the street, the farthest first; the tank comes out of a side street between them.
  town.standHouse(-1, 52, 5, 3, 0xa89888, 14), town.standHouse(1, 54, 5, 4, 0xb0a08c, 23);
  town.standHouse(-1, 33, 6, 4, 0x9c8c84, 1), town.standHouse(1, 33, 7, 3, 0xa88c74, 21);
  town.driveTank();
  town.standHouse(-1, 12, 5, 4, 0xa89078, 20), town.standHouse(1, 13, 5, 3, 0x98908c, 10);
  town.flySparks();
  take.write(out);
}
}  // namespace shots
