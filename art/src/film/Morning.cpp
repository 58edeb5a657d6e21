/*
 * Draws a river at dawn from back to front: sky, hills, far bank, mist, bridge, boat, the sun's
 * light and birds, then writes the result. The water is painted before the first reflection, and
 * bank, bridge and boat are each mirrored before they are stood or shown themselves. One Rng goes
 * from the village to the mist and on to the birds, so one more draw in an earlier step changes
 * all the later ones.
 */
#include "film/Shots.h"

#include "drawing/Lights.h"
#include "film/Sets.h"
#include "fire/Smoke.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace shots {
namespace {
Solid hills(uint32_t seed) {
  const auto height = [&](V2 p) { return 34 * ramp(240, 330, p.y) * cloud({p.x / 110, p.y / 110, 0}, seed + 3, 4); };
  return ground({-420, 240}, {420, 400}, 8, height, [](V3, V3) { return rgb(0x4c6048); });
}

// The far bank with its village.
Solid village(Rng& rng) {
  // Climbs from 1 metre below the water to 2 above it, and the noise bends the shoreline so that
  // it isn't straight.
  const auto height = [](V2 p) { return -1 + 3 * ramp(128, 150, p.y + 14 * cloud({p.x / 20, 0, 0}, 5, 2)); };
  const auto grass = [](V3 p, V3) { return rgb(0x5c6c3c) * (.7f + .6f * cloud(p * .2f, 7, 3)); };
  Solid bank = ground({-190, 128}, {190, 180}, 4, height, grass);
  const auto place = [&](const char* name, V2 at, float yaw, float size) {
    bank.add(prop(name, rng.next())->turned(yaw), {{at.x, at.y, 1}, 0, 0, 0, size});
  };
  place("church", {-44, 152}, 20, 1.5f);
  for (int i = 0; i < 9; ++i)
    place("house", {-78 + i * 9.5f + rng(-2, 2), 158 + rng(-6, 10)}, rng(-40, 40), rng(.8f, 1.1f));
  for (int i = 0; i < 110; ++i) {
    const float x = rng(-190, 190);
    const bool isInVillage = x > -82 && x < 8;
    // The houses lie between x -80 and 0, so of the trees that fall from -82 to 8 only some 18 in
    // 100 are kept.
    if (!isInVillage || rng.chance(.18f)) bank.add(farTree(rng), {{x, rng(146, 176), 1.5f}});
  }
  return bank;
}

void hangMist(Take& take, Rng& rng) {
  const std::string mist = take.effect.frame(haze(256, 0xf4e4d4, 5, .5f));
  for (int i = 0; i < 14; ++i) {
    const V3 from{-70 + i * 11.f, rng(50, 120), rng(0, 2)};
    const float opacity = rng(60, 130), size = rng(30, 55);
    const V3 to = from + V3{rng(2, 5), 0, 0};
    take.show(mist, 256, [&](float t) {
      return Take::Look{mix(from, to, t / kLength), opacity, 0, {size, size * .3f}};
    });
  }
}

void moorBoat(Take& take) {
  Solid moored;
  moored.add(scenery::boat(0x6c4838).turned(24), {{-9.2f, 21, 0}});
  take.mirror(moored, 21);
  const Take::Photo boat = take.photograph(moored, 21, kLength / 2, 1.25f);
  take.show({boat.frame}, boat.pixels, {0, kLength, .15f}, [&](float t) {
    return Take::Look{boat.at + V3{0, 0, .04f * std::sin(t * 2.2f)}, 255, 1.2f * std::sin(t * 1.7f)};
  });
}

Canvas bird(float phase) {
  Canvas c(40, 24);
  // The wing tips lie at y 12 - lift: 3 at phase 0 and 21 at phase .5, both inside the canvas of
  // 24.
  const double lift = 9 * std::cos(phase * 2 * kPi);
  cairo_move_to(c, 2, 12 - lift), cairo_curve_to(c, 10, 8 - lift * .6, 16, 10, 20, 13);
  cairo_curve_to(c, 24, 10, 30, 8 - lift * .6, 38, 12 - lift), cairo_curve_to(c, 30, 11 - lift * .4, 25, 14, 20, 17);
  cairo_curve_to(c, 15, 14, 10, 11 - lift * .4, 2, 12 - lift);
  cairo_set_source_rgb(c, .16, .17, .22), cairo_fill(c);
  return c;
}

void flyBirds(Take& take, Rng& rng) {
  std::vector<std::string> wings;
  // Phase 1 would equal phase 0, so the eight frames stop at 7/8 and the beat closes without a
  // double.
  for (int i = 0; i < 8; ++i) wings.push_back(take.effect.frame(bird(i / 8.f)));
  for (int i = 0; i < 9; ++i) {
    // Odd birds go right of the leader and even ones left, each further off and lower: bird 3 is
    // 3.3 metres to the right, bird 4 is 4.4 to the left.
    const V3 at{-19 + (i % 2 ? i : -i) * 1.1f + rng(-.4f, .4f), 60 + i * 1.f, 13 + rng(-1, 1) - i * .25f};
    const float beat = rng(.05f, .07f);
    take.show(wings, 26, {0, kLength}, [&](float t) { return Take::Look{at + V3{2.4f, .6f, .5f} * t}; }).every = beat;
  }
}
}  // namespace

void morning(const Recipe& r, Output& out) {
  Take take(r.file, {{-.9f, 0, 4.2f}, {.9f, 1.5f, 4.2f}, 900, 0},
            {0x5c7c9c, 0xc4bcb8, 0xf4c894, 0xffc070, {-150, 46}, 1, .0026f, .003f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .6f, 40);
  Rng rng(r.seed());
  take.light.exposure = .34f, take.light.key = {3.2f, 2.2f, 1.4f}, take.light.sky = {.5f, .6f, .8f};
  take.light.keyFrom = {-.35f, .75f, .35f},
  take.light.extra = {{{-.9f, -.25f, .5f}, {.5f, .62f, .8f}, false}, {{-.35f, -.9f, .25f}, {.4f, .42f, .48f}, false}};

  take.stand(hills(r.seed()), 300);
  const Solid bank = village(rng);
  take.paintWater(0x24404c);
  take.mirror(bank, 150);
  take.stand(bank, 150);
  hangMist(take, rng);
  Solid bridge;
  bridge.add(sets::bridge(4, 26).turned(114), {{14.5f, 8, 0}});
  take.mirror(bridge, 34);
  take.stand(bridge, 34, 1.25f);
  moorBoat(take);
  // The sun's light shines over everything in front of it.
  const Key sun{0, take.sky.sun + V2{0, take.eye.horizon}, 0, {1, 1}, 75};
  take.movement.parts.push_back({{take.effect.frame(softLight(900, 0xffc080))}, {sun}, true});
  flyBirds(take, rng);
  take.write(out);
}
}  // namespace shots
