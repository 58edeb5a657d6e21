/*
 * Draws the player's tank on a road at sunset with the enemy's line before it, from far to near:
 * sky, hills, smoke, fields, enemy, a first strike, the player, a nearer strike and the gun's
 * fire. heightAt and colourAt serve both sheets of ground, so road and corn run on across their
 * seam. Tanks are photographed once, at kSeen, and the pictures are then moved about. One Rng is
 * drawn from by hills, fields and enemy in turn, so their order settles how each looks.
 */
#include "film/Shots.h"

#include "drawing/Lights.h"
#include "faces/People.h"
#include "faces/PeopleFamilies.h"
#include "fire/Gunfire.h"
#include "fire/Smoke.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace shots {
namespace {
constexpr float kShot = 3.7f, kSeen = 2.4f;     // when the player's gun fires, and when the tanks are photographed
constexpr Pose kPlayer{{-1.7f, 11.4f, 0}, 26};  // where the player's tank stands

// How far a place lies beside the road, which runs from the lower left into the far right.
float aside(V2 p) { return (p.x + 2.6f - .42f * (p.y - 10)) * .92f; }

// Nought within 2.6 metres of the road's middle, which is why the player's tank can stand at z 0;
// the hills only begin beyond y 90. The .92 in `aside` turns an offset along x into the distance
// square to the slanting road, as 1 / sqrt(1 + .42 * .42) is about .92.
float heightAt(V2 p) {
  return .5f * ramp(2.6f, 5, std::fabs(aside(p))) * cloud({p.x / 5, p.y / 5, 0}, 4, 3) +
         12 * ramp(90, 260, p.y) * cloud({p.x / 70, p.y / 70, 0}, 12, 3);
}
V3 onGround(V2 at) { return {at.x, at.y, heightAt(at)}; }

Rgb colourAt(V3 p, V3) {  // a rutted road between cornfields
  // The ruts run 1.1 metres to either side of the middle, and the noise makes them wander.
  const float off = std::fabs(aside({p.x, p.y})), rut = ramp(.4f, .1f, std::fabs(off - 1.1f - .2f * noise(p * .3f, 2)));
  const Rgb road = rgb(0x947c5c) * (.5f + .9f * cloud(p * 1.6f, 3, 4)) * (1 - .4f * rut);
  const Rgb corn = mix(rgb(0x8c7838), rgb(0x6c7040), ramp(.4f, .62f, cloud(p * .12f, 5, 3))) *
                   (.4f + 1.1f * cloud({p.x * 2, p.y * 5, 0}, 6, 4));
  return mix(road, corn, ramp(2.2f, 3.2f, off + cloud(p, 8, 2) - .5f));
}

Solid hills(Rng& rng) {
  Solid far = ground({-360, 130}, {360, 280}, 6, heightAt, colourAt);
  for (int i = 0; i < 60; ++i) {
    const V2 at{rng(-240, 240), rng(150, 240)};
    far.add(farTree(rng), {onGround(at)});
  }
  return far;
}

Solid fields(Rng& rng) {
  // Reaches to y 134 while the hills start at 130, so the two sheets overlap and leave no slit
  // between their grids of different size.
  Solid near = ground({-160, 1.5f}, {190, 134}, 1.3f, heightAt, colourAt);
  // Nought on the road, where sow then skips the tuft, and the full .6 from 3.4 metres outwards.
  const auto corn = [](V2 at) { return .6f * ramp(2.6f, 3.4f, std::fabs(aside(at))); };
  sow(near, 0xac8c40, onGround, corn, rng);
  for (int i = 0; i < 6; ++i) {
    const float y = 15 + 13.f * i;
    near.add(scenery::telegraphPole(0), {{-2.6f + .42f * (y - 10) + 4.2f, y, 0}, 60});
  }
  return near;
}

void raiseSmoke(Take& take, const std::string& smoke, float x) {
  // Goes from the top of the plume down, so the small dense puffs at its foot are shown after the
  // wide faint ones.
  for (int i = 18; i >= 0; --i) {
    const float up = i / 18.f, size = 5 + 20 * up;
    take.show(smoke, 200, [&](float t) {
      // Each puff climbs slowly from its own place, and the square below bends the plume further
      // left the higher it gets. Opacity goes by `up`, not `way`, so a puff keeps its own: 190 at
      // the foot, about 28 at the top.
      const float way = up + .03f * t;
      const V3 at{x - 20 * way * way, 130, 3 + 34 * way};
      return Take::Look{at, 190 * (1 - .85f * up), 70.f * i + t * 5, {size, size}};
    });
  }
}

// The enemy comes on in a wide line, and fires.
void advance(Take& take, const std::string& dust, const std::string& glow, Rng& rng) {
  // The one tank is built and photographed here; the nine in the line are that picture, moved by
  // from - first.
  const V3 first{30, 84, .4f};
  const Solid tank = buildTank(enemy(TankKind::Medium, 7)).solid.posed({first, -110});
  const Take::Photo photo = take.photograph(tank, first.y, kSeen);
  for (int i = 0; i < 9; ++i) {
    const V3 from{4 + i * 7.5f + rng(-2, 2), 84 + rng(-9, 9), .4f};
    for (int puff = 0; puff < 4; ++puff)
      take.show(dust, 160, [&](float t) {
        return Take::Look{from + V3{1 + puff * 1.1f - t, 3 - t, 1 + .5f * puff}, 150 - 25.f * puff, t * 9,
                          V2{1, .7f} * (4.f + 2 * puff)};
      });
    take.show(photo.frame, photo.pixels, [&](float t) {
      // The drive is counted from kSeen, so at that moment each picture is exactly at its tank's
      // place, earlier a little behind it and later ahead.
      return Take::Look{photo.at + from - first + V3{-.5f, -1.3f, 0} * (t - kSeen)};
    });
    const Take::Look flash{from + V3{-1, -4, 1.9f}, 255, 0, {4, 4}};
    // Two shots for each tank, one early and one late, whose ranges don't meet, so the flashes of
    // .12 can't overlap.
    for (float shot : {rng(.3f, 1.4f), rng(1.8f, 3.4f)})
      take.show({glow}, 200, {shot, shot + .12f, .06f}, [&](float) { return flash; }).glows = true;
  }
}

// Shows a part of the player's tank, which trembles and is thrown back when its gun fires.
void showRocking(Take& take, const std::string& frame, float pixels, V3 at) {
  take.show({frame}, pixels, {0, kLength, .05f}, [at](float t) {
    // Nothing before the shot, then a quick push that dies away: the ramp lets it grow over .05
    // instead of jumping, to about .25, and half a second after the shot under .03 is left. Tank
    // and commander both go through here, so they move as one.
    const float since = t - kShot, kick = since < 0 ? 0 : .32f * std::exp(-since * 5) * ramp(0, .05f, since);
    return Take::Look{at - V3{kick, 0, 0} + V3{0, 0, .008f * std::sin(t * 40)}, 255, -3 * kick};
  });
}

// The player's tank, with its commander, who looks out of the hatch.
void showPlayer(Take& take, const Tank& tank, const Recipe& r) {
  const Take::Photo photo = take.photograph(tank.solid.posed(kPlayer), kPlayer.at.y, kSeen, 1.5f);
  const Take::Look shade{kPlayer.at + V3{-.2f, -1.3f, 0}, 255, 0, {7.8f, 5.2f}};
  take.show(take.effect.frame(shadow()), 128, [&](float) { return shade; });
  Canvas commander = figure(personOf(r), {170, 210, 0xf09848, false}, 0, 0);
  commander.eachPixel([](int, int, Canvas::Px& p) { p.r *= .95f, p.g *= .76f, p.b *= .6f; });  // by the sunset
  // Given in the tank's own axes, so it has to be turned with the tank before its place is added.
  const V3 hatch = kPlayer.at + kPlayer.turn({-.21f, -.25f, tank.height});
  showRocking(take, take.effect.frame(std::move(commander)), 210, hatch + V3{0, 0, .4f});
  showRocking(take, photo.frame, photo.pixels, photo.at);
}

void fire(Take& take, V3 muzzle, const std::string& glow, uint32_t seed) {
  const Gunshot gun(take.effect, {.reach = 150, .fat = 1.1f, .length = .8f}, seed);
  // The gunshot wants a place in the picture, so the muzzle is looked up for the very moment of
  // firing, since the eye moves; the glows below take the place in the world.
  gun.fire(take.movement, {kShot, take.seen(muzzle, kShot), 1.8f}, 4);
  for (float size : {8, 20}) {
    // Full at kShot and about 94 after .2. Before kShot this would exceed 255, so the glow must
    // not be shown earlier.
    const auto fade = [&](float t) { return Take::Look{muzzle, 255 * std::exp(-(t - kShot) * 5), 0, {size, size}}; };
    take.show({glow}, 200, {kShot, kLength, .05f}, fade).glows = true;
  }
}
}  // namespace

void stand(const Recipe& r, Output& out) {
  // The eye glides by so that the commander passes before the sun.
  Take take(r.file, {{-1, 1.4f, 1.05f}, {.1f, 2.4f, 1}, 950, -95},
            {0x2c3c5c, 0xb07860, 0xf4a458, 0xffb050, {-140, 165}, 1.5f, .0035f, .003f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .65f, 50);
  Rng rng(r.seed());
  take.light.exposure = .36f, take.light.sky = {.42f, .46f, .62f}, take.light.key = {6.5f, 3.7f, 1.7f};
  take.light.keyFrom = {.1f, .8f, .42f}, take.light.bounce = {.2f, .15f, .1f};
  take.light.extra = {{{-.5f, -.8f, .45f}, {.4f, .4f, .46f}, false}};
  take.stand(hills(rng), 180);
  const std::string dust = take.effect.frame(haze(160, 0xc89c70, 3, .9f)),
                    glow = take.effect.frame(softLight(200, 0xffb060)),
                    smoke = take.effect.frame(haze(200, 0x483c3c, 4, .9f));
  for (float x : {20, 64, -70}) raiseSmoke(take, smoke, x);
  take.stand(fields(rng), 18);
  advance(take, dust, glow, rng);

  const Explosion strike(take.effect, {.size = 140, .fire = .5f, .length = 1.3f, .smoke = 0x4a3a2c, .earth = true},
                         r.seed());
  // Both times must agree, as the moving eye sees the same spot elsewhere at another moment.
  strike.setOff(take.movement, {1.4f, take.seen({-9.5f, 17, 0}, 1.4f), 1.6f});

  const Tank tank = buildTank({.quality = 3,
                               .seed = 25,
                               .hull = HullShape::Sloped,
                               .gear = Gear::Large,
                               .top = TopShape::Egg,
                               .barrel = 3.3f,
                               .calibre = .085f,
                               .paint = {0x5c6c38, 0x5c6c38, 0x4a5430},
                               .sign = TankDesign::Star});
  showPlayer(take, tank, r);
  // This strike lies at y 8.2, nearer than the player's tank at 11.4, so it comes after
  // showPlayer; the first, at y 17, came before it.
  strike.setOff(take.movement, {2.6f, take.seen({3.6f, 8.2f, 0}, 2.6f), 1.9f});
  fire(take, kPlayer(tank.muzzle), glow, r.seed());
  take.write(out);
}
}  // namespace shots
