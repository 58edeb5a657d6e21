// The opening film's four shots, each an effect whose sky lies beside it as a picture.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Lights.h"
#include "drawing/Paints.h"
#include "faces/People.h"
#include "faces/PeopleFamilies.h"
#include "film/Sets.h"
#include "film/Take.h"
#include "fire/Flames.h"
#include "fire/Gunfire.h"
#include "fire/Smoke.h"
#include "machines/Tank.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
constexpr float kLength = 4.5f;  // seconds of each shot; CGView.cpp and the soundtrack count on this length, too

Canvas shadow() {  // on the ground
  Canvas c(128, 32);
  cairo_scale(c, 1, .25);
  setGlow(c, {64, 64}, 64, {{0, 0x100e10, .95}, {.6, 0x100e10, .72}, {1, 0x100e10, 0}});
  cairo_paint(c);
  return c;
}

Canvas bird(float phase) {
  Canvas c(40, 24);
  const double lift = 9 * std::cos(phase * 2 * kPi);
  cairo_move_to(c, 2, 12 - lift), cairo_curve_to(c, 10, 8 - lift * .6, 16, 10, 20, 13);
  cairo_curve_to(c, 24, 10, 30, 8 - lift * .6, 38, 12 - lift), cairo_curve_to(c, 30, 11 - lift * .4, 25, 14, 20, 17);
  cairo_curve_to(c, 15, 14, 10, 11 - lift * .4, 2, 12 - lift);
  cairo_set_source_rgb(c, .16, .17, .22), cairo_fill(c);
  return c;
}

void drift(Take& take, const std::string& puff, float pixels, V3 from, V3 to, float size, float opacity) {
  take.show(puff, pixels, [&](float t) {
    return Take::Look{mix(from, to, t / take.length), opacity, 0, {size, size * .3f}};
  });
}

Solid farWood(Rng& rng) {  // one of many trees far away
  const float high = rng(9, 15);
  return rng.chance(.3f) ? scenery::fir(high, rng.next(), .4f) : scenery::leafyTree(high, 0x486034, rng.next(), .4f);
}

// Grass or corn where `height` is above nought, the finer the nearer it stands.
void sow(Solid& field, uint32_t colour, const std::function<V3(V2)>& root, const std::function<float(V2)>& height,
         Rng& rng) {
  field.use(field.addPaint([k = rgb(colour)](V3, V3, float light) { return Finish{k * light, .05f}; }));
  for (int i = 0; i < 16000; ++i) {
    const float away = 3 * std::pow(14.f, rng());
    const V2 at{rng(-.8f, .8f) * (away + 2), away};
    const float high = height(at), half = std::max(.006f, .0006f * away);
    if (high <= 0) continue;
    const V3 foot = root(at);
    for (int blade = 0; blade < 6; ++blade) {
      const V3 lean{rng(-1, 1), rng(-1, 1), 0}, from = foot + lean * (.08f + .01f * away), side{half, 0, 0};
      const V3 low = unit(lean + V3{0, 0, .6f});
      field.triSmooth(from - side, from + side, from + lean * (.3f * high) + V3{0, 0, high * rng(.6f, 1.1f)}, low, low,
                      {0, 0, 1}, rng(.5f, 1.5f));
    }
  }
}

// The sun's light, which shines over everything in front of it.
void shine(Take& take, uint32_t colour, int size, V2 at, float opacity) {
  const Key key{0, at + V2{0, take.eye.horizon}, 0, {1, 1}, opacity};
  take.movement.parts.push_back({{take.effect.frame(softLight(size, colour))}, {key}, true});
}

// A river at dawn, with a bridge of steel and a village in the mist.
void morning(const Recipe& r, Output& out) {
  Take take(r.file, kLength, {{-.9f, 0, 4.2f}, {.9f, 1.5f, 4.2f}, 900, 0},
            {0x5c7c9c, 0xc4bcb8, 0xf4c894, 0xffc070, {-150, 46}, 1, .0026f, .003f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .6f, 40);
  Rng rng(r.seed());
  take.light.exposure = .34f, take.light.key = {3.2f, 2.2f, 1.4f}, take.light.sky = {.5f, .6f, .8f};
  take.light.keyFrom = {-.35f, .75f, .35f},
  take.light.extra = {{{-.9f, -.25f, .5f}, {.5f, .62f, .8f}, false}, {{-.35f, -.9f, .25f}, {.4f, .42f, .48f}, false}};

  Solid hills = ground(
      {-420, 240}, {420, 400}, 8,
      [&](V2 p) {
        return 34 * ramp(240, 330, p.y) * cloud({p.x / 110, p.y / 110, 0}, r.seed() + 3, 4);
      },
      [](V3, V3) { return rgb(0x4c6048); });
  take.stand(hills, 300);

  Solid bank = ground(
      {-190, 128}, {190, 180}, 4,
      [&](V2 p) {
        return -1 + 3 * ramp(128, 150, p.y + 14 * cloud({p.x / 20, 0, 0}, 5, 2));
      },
      [](V3 p, V3) { return rgb(0x5c6c3c) * (.7f + .6f * cloud(p * .2f, 7, 3)); });
  const auto place = [&](const char* name, V2 at, float yaw, float size) {
    bank.add(prop(name, rng.next())->turned(yaw), {{at.x, at.y, 1}, 0, 0, 0, size});
  };
  place("church", {-44, 152}, 20, 1.5f);
  for (int i = 0; i < 9; ++i)
    place("house", {-78 + i * 9.5f + rng(-2, 2), 158 + rng(-6, 10)}, rng(-40, 40), rng(.8f, 1.1f));
  for (int i = 0; i < 110; ++i) {
    const float x = rng(-190, 190);
    if (x > -82 && x < 8 && !rng.chance(.18f)) continue;
    bank.add(farWood(rng), {{x, rng(146, 176), 1.5f}});
  }
  take.paintWater(0x24404c);
  take.mirror(bank, 150);
  take.stand(bank, 150);

  const std::string mist = take.effect.frame(haze(256, 0xf4e4d4, 5, .5f));
  for (int i = 0; i < 14; ++i) {
    const V3 at{-70 + i * 11.f, rng(50, 120), rng(0, 2)};
    drift(take, mist, 256, at, at + V3{rng(2, 5), 0, 0}, rng(30, 55), rng(60, 130));
  }
  const Solid bridge = sets::bridge(4, 26).turned(114);
  Solid there;
  there.add(bridge, {{14.5f, 8, 0}});
  take.mirror(there, 34);
  take.stand(there, 34, 1.25f);
  const Solid skiff = scenery::boat(0x6c4838).turned(24, {0, 0, 0});
  Solid moored;
  moored.add(skiff, {{-9.2f, 21, 0}});
  take.mirror(moored, 21);
  const Take::Photo boat = take.photograph(moored, 21, kLength / 2, 1.25f);
  take.show({boat.frame}, boat.pixels, {0, kLength, .15f}, [&](float t) {
    return Take::Look{boat.at + V3{0, 0, .04f * std::sin(t * 2.2f)}, 255, 1.2f * std::sin(t * 1.7f)};
  });
  shine(take, 0xffc080, 900, take.sky.sun, 75);
  std::vector<std::string> wings;
  for (int i = 0; i < 8; ++i) wings.push_back(take.effect.frame(bird(i / 8.f)));
  for (int i = 0; i < 9; ++i) {
    const V3 at{-19 + (i % 2 ? i : -i) * 1.1f + rng(-.4f, .4f), 60 + i * 1.f, 13 + rng(-1, 1) - i * .25f};
    const float beat = rng(.05f, .07f);
    take.show(wings, 26, {0, kLength}, [&](float t) { return Take::Look{at + V3{2.4f, .6f, .5f} * t}; }).every = beat;
  }
  take.write(out);
}

TankDesign theirs(TankKind kind, uint32_t seed) {
  const bool heavy = kind == TankKind::Heavy;
  return {.kind = kind,
          .quality = 3,
          .seed = seed,
          .hull = HullShape::Stepped,
          .gear = heavy ? Gear::Overlapping : Gear::Rollers,
          .top = heavy ? TopShape::Horseshoe : TopShape::Plates,
          .length = heavy ? 6.6f : 5.6f,
          .width = heavy ? 3.4f : 2.9f,
          .barrel = heavy ? 3.4f : 2.4f,
          .brake = Brake::Baffles,
          .paint = {0x646c74, 0x646c74, 0x50565c}};
}

// Before sunrise tanks come over the border, towards the eye, and through its barrier.
void border(const Recipe& r, Output& out) {
  constexpr float kBreaks = 2.5f, kBarrier = 15, kSpeed = 4.2f;
  Take take(r.file, kLength, {{-.3f, 0, 1.75f}, {.3f, 0, 1.6f}, 900, -30},
            {0x16223c, 0x46527c, 0x9c7c8c, 0xff8c44, {170, -6}, 1.1f, .0045f, .005f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .7f, 30);
  Rng rng(r.seed());
  take.light.exposure = .36f, take.light.sky = {.38f, .46f, .72f}, take.light.key = {2.6f, 1.5f, .9f};
  take.light.keyFrom = {.4f, .8f, .22f}, take.light.bounce = {.1f, .1f, .12f};
  take.light.extra = {{{-.3f, -.8f, .5f}, {.42f, .5f, .72f}, false}};

  const auto height = [&](V2 p) {
    return .25f * cloud({p.x / 4, p.y / 4, 0}, 4, 3) * ramp(3, 5, std::fabs(p.x)) +
           9 * ramp(70, 190, p.y) * cloud({p.x / 50, p.y / 50, 0}, 9, 3);
  };
  const auto colour = [&](V3 p, V3) {
    const float ruts = ramp(.35f, .1f, std::fabs(std::fabs(p.x + .3f * noise({p.y * .2f, 0, 0}, 3)) - 1.1f));
    const float grit = cloud(p * 14, 11, 3),
                cleats = .8f + .2f * ramp(.2f, .5f, std::fabs(std::remainder(p.y, .16f)) / .08f);
    const Rgb road =
        rgb(0x8c7860) * ((.35f + .55f * cloud(p * 1.5f, 3, 4) + .75f * grit) * (1 - .4f * ruts) * mix(1, cleats, ruts));
    const Rgb grass =
        mix(rgb(0x50603c), rgb(0x7c7c50), ramp(.4f, .6f, cloud(p * .3f, 5, 3))) * (.45f + cloud(p * 3, 6, 4));
    return mix(road, grass, ramp(2.4f, 3.4f, std::fabs(p.x) + 1.2f * cloud(p * .8f, 8, 2) - .6f));
  };
  Solid woods = ground({-260, 110}, {260, 200}, 5, height, colour);
  for (int i = 0; i < 150; ++i) {
    const V2 at{rng(-200, 200), rng(115, 190)};
    if (std::fabs(at.x) > 9) woods.add(farWood(rng), {{at.x, at.y, height(at)}});
  }
  take.stand(woods, 140);
  Solid field = ground({-130, 1.5f}, {130, 114}, 1.2f, height, colour);
  const auto onGround = [&](V2 at) { return V3{at.x, at.y, height(at)}; };
  sow(
      field, 0x5c6c40, onGround, [](V2 at) { return .45f * ramp(2.7f, 4, std::fabs(at.x)); }, rng);
  for (int i = 0; i < 9; ++i)
    for (float side : {-1.f, 1.f})
      field.add(scenery::fence(10, rng.next()), {{side * (9.5f + 10 * i), kBarrier + 1, 0}});
  take.stand(field, 22);

  const std::string dust = take.effect.frame(haze(160, 0xbc9884, 3, 1)),
                    lamp = take.effect.frame(softLight(200, 0xffe0a0)), star = take.effect.frame(glint(128, 0xfff0c8));
  const std::string shade = take.effect.frame(shadow());

  struct Driver {
    V2 from;
    TankKind kind;
  };
  using enum TankKind;
  const Driver column[] = {{{-15, 67}, Medium},  {{9, 62}, Medium}, {{-2, 56}, Medium},
                           {{-9.5f, 47}, Heavy}, {{6, 38}, Medium}, {{-.9f, 28}, Heavy}};
  // Lays a thing's shadow on the ground before it, as the light comes low from behind.
  const auto weigh = [&](V2 foot, V2 size) {
    take.show(shade, 128, [=, &take](float t) {
      const float away = foot.y - take.eyeAt(t).y;
      return Take::Look{{foot.x, foot.y, 0}, 255, 0, {size.x, size.y * 4 * take.eyeAt(t).z / away}};
    });
  };
  Solid rests;
  for (float x : {-3.45f, 3.45f}) rests.add(sets::poleRest(1.15f), {{x, kBarrier, 0}});
  for (const Driver& d : column) {
    const auto at = [&](float t) { return V3{d.from.x, d.from.y - kSpeed * t, 0}; };
    const bool leads = &d == std::end(column) - 1;
    if (leads) {  // the first tank hides the barrier's two forks; the others drive behind them
      for (float x : {-3.45f, 3.45f}) weigh({x - .1f, kBarrier - .3f}, {.9f, 1.4f});
      take.stand(rests, kBarrier, 1.25f);
    }
    for (int i = 0; i < 26; ++i) {  // dust that the tracks throw up
      const float born = -1.6f + i * .23f, lives = rng(1.4f, 2), side = i % 2 ? 1.3f : -1.3f, wind = rng(.2f, 1.2f),
                  size = rng(4, 7);
      if (born + lives < .1f) continue;
      take.show({dust}, 160, {std::max(0.f, born), std::min(kLength, born + lives)}, [&](float t) {
        const float age = (t - born) / lives;
        return Take::Look{at(born) + V3{side * (1 + age) + wind * age, 3.2f, .3f + 1.1f * age},
                          255 * std::min(1.f, age * 6) * (1 - age), 0, V2{1, .8f} * (size * (.3f + .7f * age))};
      });
    }
    const auto lieBefore = [&](const std::string& flat, float pixels, V2 size, float ahead, float opacity) -> Part& {
      return take.show(flat, pixels, [=, &take](float t) {  // seen as flat as the ground is there
        const V3 there = at(t) - V3{0, ahead, 0};
        return Take::Look{there, opacity, 0, {size.x, size.y * take.eyeAt(t).z / (there.y - take.eyeAt(t).y)}};
      });
    };
    lieBefore(lamp, 200, {5, 9}, 7.5f, leads ? 110 : 40).glows = true;
    lieBefore(shade, 128, {6.4f, 44}, 2.2f, 255);
    const float seen = leads ? 4 : 3;
    const Solid there = buildTank(theirs(d.kind, 3)).solid.posed({at(seen), -90});
    const Take::Photo photo = take.photograph(there, at(seen).y, seen);
    take.show({photo.frame}, photo.pixels, {0, kLength, .07f}, [&](float t) {
      return Take::Look{photo.at + at(t) - at(seen) + V3{0, 0, .035f * std::sin(t * 17 + d.from.y)}, 255,
                        .5f * std::sin(t * 9 + d.from.x)};
    });
    for (float side : {-1.f, 1.f}) {
      for (int puff : {0, 1, 2})  // dust whirls beside the tank's tracks
        take.show(dust, 160, [=](float t) {
          const float whirl = t * 1.7f + puff / 3.f, age = whirl - std::floor(whirl);
          return Take::Look{at(t) + V3{side * (2.1f + .9f * age), 1.5f, .15f + .5f * age}, 150 * std::sin(age * kPi), 0,
                            V2{1, .5f} * (.8f + 1.6f * age)};
        });
      const V3 lens{side * 1.2f, -2.9f, 1.3f};
      take.show(lamp, 200, [&](float t) { return Take::Look{at(t) + lens, 130, 0, {1.9f, 1.9f}}; }).glows = true;
      take.show(star, 128, [&](float t) { return Take::Look{at(t) + lens, 255, 0, {.8f, .8f}}; }).glows = true;
    }
  }
  weigh({4.4f, kBarrier - .7f}, {2.5f, 2.6f});
  take.stand(sets::sentryBox().turned(0, {4.6f, kBarrier, 0}), kBarrier, 1.25f);
  for (float side : {-1.f, 1.f}) {
    const Take::Photo half =
        take.photograph(sets::pole(side < 0 ? -3.6f : 0, side < 0 ? 0 : 3.6f).turned(0, {0, kBarrier, 1.15f}), kBarrier,
                        kBreaks, 1.25f);
    take.show({half.frame}, half.pixels, {0, kLength, .1f}, [&](float t) {
      const float flown = std::max(0.f, t - kBreaks);
      return Take::Look{half.at + V3{side * 2.6f * flown, -3.5f * flown, 3.4f * flown - 4.9f * flown * flown}, 255,
                        side * 190 * flown};
    });
  }
  take.write(out);
}

// A town in flames at night; a tank crosses its street.
void town(const Recipe& r, Output& out) {
  Take take(r.file, kLength, {{-1.1f, 0, 2.1f}, {1.1f, 2.6f, 2.3f}, 800, -70},
            {0x0c0c18, 0x2c1820, 0xa04020, 0xff6c20, {30, 20}, .8f, .0042f, .0012f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .9f, 60);
  Rng rng(r.seed());
  take.light.exposure = .2f, take.light.sky = {.26f, .26f, .42f}, take.light.key = {3.2f, 1.5f, .6f};
  take.light.keyFrom = {.1f, .85f, .4f}, take.light.bounce = {.4f, .18f, .08f};
  take.light.extra = {{{.9f, .1f, .25f}, {.5f, .24f, .1f}, false},
                      {{-.9f, .1f, .25f}, {.5f, .24f, .1f}, false},
                      {{0, -.9f, .2f}, {.4f, .22f, .15f}, false}};

  std::array<std::vector<std::string>, 3> fires;  // high, broad and narrow ones
  for (size_t kind = 0; kind < fires.size(); ++kind) {
    constexpr V2 kSizes[] = {{110, 180}, {160, 124}, {76, 180}};
    const uint32_t seed = rng.next();
    for (int i = 0; i < 16; ++i)
      fires[kind].push_back(take.effect.frame(blaze(int(kSizes[kind].x), int(kSizes[kind].y), i / 16.f, seed)));
  }
  const std::string smoke = take.effect.frame(haze(200, 0x4c3a38, 4, .9f)),
                    glow = take.effect.frame(softLight(256, 0xff7a24)),
                    spark = take.effect.frame(softLight(16, 0xffa040));
  const auto burn = [&](V3 foot, float high, float distance, float wide = 1, float opacity = 255) -> Part& {
    const Take::Pinned pin = take.pinned(foot + V3{0, 0, .6f * high}, distance);
    const V2 size = V2{rng.chance(.5f) ? wide : -wide, rng(.9f, 1.25f)} * (high * pin.size);
    const float own = rng(0, 9);
    std::vector<std::string>& fire = fires[rng.pick(3)];
    std::ranges::rotate(fire, fire.begin() + rng.pick(int(fire.size())));  // no two flames burn alike
    Part& part = take.show(fire, 120, {0, kLength, .3f}, [&](float t) {
      return Take::Look{pin.at, opacity, 6 * std::sin(t * 1.7f + own), size};
    });
    part.every = rng(.05f, .07f);
    return part;
  };
  const auto light = [&](V3 at, float size, float strength) {  // it flickers
    const float own = rng(0, 9);
    take.show({glow}, 256, {0, kLength, .2f},
              [&](float t) {
                return Take::Look{at, strength * (.7f + .3f * noise({t * 6, own, 0}, 3)), 0, {size, size}};
              })
        .glows = true;
  };
  const auto column = [&](V3 foot, float high, int puffs = 20) {
    for (int i = puffs; i >= 0; --i) {
      const float u = float(i) / puffs, size = high * (.16f + .5f * u), own = rng(-.1f, .1f);
      take.show(smoke, 200, [&](float t) {
        const float way = u + t * .035f;
        return Take::Look{foot + V3{high * (.5f * way * way + own * way), 0, high * way},
                          210 * (1 - .8f * u),
                          70.f * i + t * 5,
                          {size, size}};
      });
    }
  };

  for (float x : {-52.f, -24.f, 22.f, 60.f}) column({x, 100, 6}, rng(32, 50));
  Solid far;
  far.add(prop("church", 3)->turned(90), {{4, 92, 0}, 0, 0, 0, 1.5f});
  for (int i = 0; i < 12; ++i)
    far.add(*prop("ruin", rng.next()), {{-60 + i * 11.f, 88 + rng(-5, 5), 0}, 0, 0, 0, 1.4f});
  for (int i = 0; i < 7; ++i) light({-48 + i * 15.f, 96, 5}, 26, 150);
  take.stand(far, 90);

  const Explosion blast(take.effect, {.size = 115, .fire = 1.3f, .length = 1.2f, .smoke = 0x3c302c}, r.seed());
  blast.setOff(take.movement, {2.2f, take.seen({-13, 70, 5}, 2.2f), 2.4f});

  Solid street = ground(
      {-60, 2}, {60, 80}, 1,
      [](V2 p) {
        return .12f * cloud({p.x, p.y, 0}, 3, 3);
      },
      [&](V3 p, V3) {
        const int row = int(std::floor(p.y / .3f));
        const float stone = lattice(int(std::floor(p.x / .3f + row * .5f)), row, 0, 5);
        const float joint = ramp(0, .08f, std::fabs(std::remainder(p.y, .3f))) *
                            ramp(0, .08f, std::fabs(std::remainder(p.x + row * .15f, .3f)));
        return rgb(0x7c706c) * ((.5f + .5f * stone) * (.4f + .6f * joint) * (.5f + cloud(p * .4f, 6, 3)));
      });
  for (int i = 0; i < 12; ++i) {
    const float side = i % 2 ? 1 : -1;
    street.add(scenery::rubble(rng(1.2f, 2.6f), 0x8c6c58, rng.next()), {{side * rng(5.5f, 8.5f), 8 + i * 3.4f, 0}});
  }
  take.stand(street, 16);

  // The houses stand along the street, the farthest first; the tank comes out of a side street between them.
  constexpr float kAside = 8.5f, kCrossing = 27;
  const auto house = [&](float side, float from, int windows, int floors, uint32_t colour, uint32_t seed) {
    const float wide = windows * sets::kBay, distance = from + wide * .35f;
    light({side * (kAside + 4), from + wide / 2, floors * 1.6f}, 14, 170);
    const auto built = [&](const Solid& house) {
      return house.turned(-90 * side).turned(0, {side * kAside, side < 0 ? from : from + wide, 0});
    };
    const auto wallAround = [&](float along, float reach) {  // the lower of its heights `reach` metres to each side
      const float x = side < 0 ? along : wide - along;
      return std::min(sets::wallLeft(x - reach, floors, seed), sets::wallLeft(x + reach, floors, seed));
    };
    const auto windowAt = [&](float inside, float up) {  // a window whose wall still stands
      const float along = (rng.pick(windows) + .5f) * sets::kBay, wall = wallAround(along, 1) - .3f;
      float z = rng.pick(floors) * sets::kFloor + up;
      while (z > wall) z -= sets::kFloor;
      return V3{side * (kAside + inside), from + along, z};
    };
    take.stand(built(sets::embers(windows, floors)), distance, .5f);
    for (int i = 0; i < windows; ++i) {  // fire and smoke where the roof was
      const float along = (i + rng(.2f, .8f)) * sets::kBay;
      const V3 beam{side * (kAside + 2), from + along, std::min(wallAround(along, 0), wallAround(along, 1.8f)) - 1.5f};
      const Take::Pinned pin = take.pinned(beam, distance);
      column(pin.at, 9 * pin.size, 6), burn(beam, rng(2.5f, 4.5f), distance);
    }
    for (int i = 0; i < windows * floors; ++i) burn(windowAt(.35f, .8f), rng(1.6f, 2.4f), distance);
    take.stand(built(sets::burntHouse(windows, floors, colour, seed)), distance);
    for (int i = 0; i < windows; ++i) {  // fire comes out under the lintels and licks up the wall
      const V3 lintel = windowAt(-.05f, 2.1f);
      light(take.pinned(lintel + V3{0, 0, .6f}, distance).at, 5 * take.pinned(lintel, distance).size, 100);
      burn(lintel - V3{0, 0, 1}, rng(1.9f, 2.7f), distance, rng(.45f, .65f), 190).glows = true;
    }
  };
  house(-1, 52, 5, 3, 0xa89888, 14), house(1, 54, 5, 4, 0xb0a08c, 23), house(-1, 33, 6, 4, 0x9c8c84, 1),
      house(1, 33, 7, 3, 0xa88c74, 21);

  constexpr float kSeen = 2.2f;
  const auto at = [&](float t) { return V3{-12 + 4.6f * t, kCrossing, 0}; };
  constexpr float kYaw = -12;
  const Tank crossing = buildTank(theirs(TankKind::Heavy, 5));
  const Solid there = crossing.solid.posed({at(kSeen), kYaw});
  const Take::Photo tank = take.photograph(there, kCrossing, kSeen, 1.25f);
  light({-3, kCrossing + 5, 1.5f}, 13, 150);  // a fire behind the tank shows its outline
  take.show(take.effect.frame(shadow()), 128, [&](float t) {
    return Take::Look{at(t) + V3{0, -1.6f, 0}, 255, 0, {8.4f, 2.2f}};
  });
  take.show({tank.frame}, tank.pixels, {0, kLength, .08f}, [&](float t) {
    return Take::Look{tank.at + at(t) - at(kSeen) + V3{0, 0, .03f * std::sin(t * 15)}, 255, .4f * std::sin(t * 8)};
  });
  const std::string tracer = take.effect.frame(streak(90, 7));
  for (float burst : {1.1f, 3.2f})
    for (int i = 0; i < 5; ++i) {
      const float born = burst + .12f * i;
      const V3 muzzle = Pose{at(born), kYaw}(crossing.muzzle);
      take.show(
              {tracer}, 40, {born, std::min(kLength, born + .5f), .03f},
              [&](float t) {  // the tracer grows out of the flash
                const float gone = .6f + 55 * (t - born), size = std::min(1.5f, gone / 2.25f);
                return Take::Look{muzzle + V3{gone - 1.1f * size, 0, (.5f + i * .5f) * (t - born)}, 255, -1, {size, 1}};
              })
          .glows = true;
      take.show({glow}, 256, {born, born + .06f, .06f},
                [&](float) {
                  return Take::Look{muzzle, 255, 0, {1.6f, 1.6f}};
                })
          .glows = true;
    }
  house(-1, 12, 5, 4, 0xa89078, 20), house(1, 13, 5, 3, 0x98908c, 10);
  for (int i = 0; i < 70; ++i) {  // sparks on the wind
    const V3 from{rng(-9, 9), rng(6, 26), rng(-1, 6)};
    const float own = rng(0, 9), rise = rng(.5f, 1.6f);
    take.show({spark}, 16, {0, kLength, .3f},
              [&](float t) {
                return Take::Look{from + V3{t * .7f + .5f * std::sin(t * 2 + own), 0, rise * t},
                                  150 + 100 * std::sin(t * 7 + own),
                                  0,
                                  {.11f, .11f}};
              })
        .glows = true;
  }
  take.write(out);
}

// The upper half of the commander, who looks out of the tank's hatch, in the sunset's colours.
Canvas commander(const Recipe& r) {
  Canvas c = figure(personOf(r), {170, 210, 0xf09848, false}, 0, 0);
  c.eachPixel([](int, int, Canvas::Px& p) { p.r *= .95f, p.g *= .76f, p.b *= .6f; });
  return c;
}

// The player's tank on a road at sunset, with all the enemy's tanks before it.
void stand(const Recipe& r, Output& out) {
  constexpr float kShot = 3.7f, kSeen = 2.4f;
  // The eye glides by so that the commander passes before the sun.
  Take take(r.file, kLength, {{-1, 1.4f, 1.05f}, {.1f, 2.4f, 1}, 950, -95},
            {0x2c3c5c, 0xb07860, 0xf4a458, 0xffb050, {-140, 165}, 1.5f, .0035f, .003f}, r.seed());
  take.paintSky(out, r.file + ".jpg", .65f, 50);
  Rng rng(r.seed());
  take.light.exposure = .36f, take.light.sky = {.42f, .46f, .62f}, take.light.key = {6.5f, 3.7f, 1.7f};
  take.light.keyFrom = {.1f, .8f, .42f}, take.light.bounce = {.2f, .15f, .1f};
  take.light.extra = {{{-.5f, -.8f, .45f}, {.4f, .4f, .46f}, false}};

  // The road runs from the lower left into the far right.
  const auto aside = [](V3 p) { return (p.x + 2.6f - .42f * (p.y - 10)) * .92f; };
  const auto height = [&](V2 p) {
    const float off = std::fabs(aside({p.x, p.y, 0}));
    return .5f * ramp(2.6f, 5, off) * cloud({p.x / 5, p.y / 5, 0}, 4, 3) +
           12 * ramp(90, 260, p.y) * cloud({p.x / 70, p.y / 70, 0}, 12, 3);
  };
  const auto colour = [&](V3 p, V3) {
    const float off = std::fabs(aside(p)), rut = ramp(.4f, .1f, std::fabs(off - 1.1f - .2f * noise(p * .3f, 2)));
    const Rgb road = rgb(0x947c5c) * (.5f + .9f * cloud(p * 1.6f, 3, 4)) * (1 - .4f * rut);
    const Rgb corn = mix(rgb(0x8c7838), rgb(0x6c7040), ramp(.4f, .62f, cloud(p * .12f, 5, 3))) *
                     (.4f + 1.1f * cloud({p.x * 2, p.y * 5, 0}, 6, 4));
    return mix(road, corn, ramp(2.2f, 3.2f, off + cloud(p, 8, 2) - .5f));
  };
  Solid hills = ground({-360, 130}, {360, 280}, 6, height, colour);
  for (int i = 0; i < 60; ++i) {
    const V2 at{rng(-240, 240), rng(150, 240)};
    hills.add(farWood(rng), {{at.x, at.y, height(at)}});
  }
  take.stand(hills, 180);

  const std::string dust = take.effect.frame(haze(160, 0xc89c70, 3, .9f)),
                    glow = take.effect.frame(softLight(200, 0xffb060)),
                    smoke = take.effect.frame(haze(200, 0x483c3c, 4, .9f));
  for (float x : {20.f, 64.f, -70.f})
    for (int i = 18; i >= 0; --i) {
      const float u = i / 18.f, size = 5 + 20 * u;
      take.show(smoke, 200, [&](float t) {
        const float way = u + .03f * t;
        return Take::Look{
            {x - 20 * way * way, 130, 3 + 34 * way}, 190 * (1 - .85f * u), 70.f * i + t * 5, {size, size}};
      });
    }
  Solid field = ground({-160, 1.5f}, {190, 134}, 1.3f, height, colour);
  const auto onGround = [&](V2 at) { return V3{at.x, at.y, height(at)}; };
  sow(
      field, 0xac8c40, onGround,
      [&](V2 at) {
        return .6f * ramp(2.6f, 3.4f, std::fabs(aside({at.x, at.y, 0})));
      },
      rng);
  for (int i = 0; i < 6; ++i) {
    const float y = 15 + 13.f * i;
    field.add(scenery::telegraphPole(0), {{-2.6f + .42f * (y - 10) + 4.2f, y, 0}, 60});
  }
  take.stand(field, 18);

  // The enemy comes on in a wide line.
  const V3 first{30, 84, .4f};
  const Solid foe = buildTank(theirs(TankKind::Medium, 7)).solid.posed({first, -110});
  const Take::Photo photographed = take.photograph(foe, first.y, kSeen);
  for (int i = 0; i < 9; ++i) {
    const V3 from{4 + i * 7.5f + rng(-2, 2), 84 + rng(-9, 9), .4f};
    for (int k = 0; k < 4; ++k)
      take.show(dust, 160, [&](float t) {
        return Take::Look{from + V3{1 + k * 1.1f - t, 3 - t, 1 + .5f * k}, 150 - 25.f * k, t * 9,
                          V2{1, .7f} * (4.f + 2 * k)};
      });
    take.show(photographed.frame, photographed.pixels, [&](float t) {
      return Take::Look{photographed.at + from - first + V3{-.5f, -1.3f, 0} * (t - kSeen)};
    });
    for (float shot : {rng(.3f, 1.4f), rng(1.8f, 3.4f)})
      take.show({glow}, 200, {shot, shot + .12f, .06f},
                [&](float) {
                  return Take::Look{from + V3{-1, -4, 1.9f}, 255, 0, {4, 4}};
                })
          .glows = true;
  }

  const Explosion strike(take.effect, {.size = 140, .fire = .5f, .length = 1.3f, .smoke = 0x4a3a2c, .earth = true},
                         r.seed());
  strike.setOff(take.movement, {1.4f, take.seen({-9.5f, 17, 0}, 1.4f), 1.6f});

  TankDesign design{.quality = 3,
                    .seed = 25,
                    .hull = HullShape::Sloped,
                    .gear = Gear::Large,
                    .top = TopShape::Egg,
                    .barrel = 3.3f,
                    .calibre = .085f,
                    .paint = {0x5c6c38, 0x5c6c38, 0x4a5430},
                    .sign = 1000};
  const Tank tank = buildTank(design);
  const V3 place{-1.7f, 11.4f, 0};
  constexpr float kYaw = 26;
  const Take::Photo photo = take.photograph(tank.solid.posed({place, kYaw}), place.y, kSeen, 1.5f);
  take.show(take.effect.frame(shadow()), 128, [&](float) {
    return Take::Look{place + V3{-.2f, -1.3f, 0}, 255, 0, {7.8f, 5.2f}};
  });
  const auto rocking = [](V3 at) {
    return [at](float t) {
      const float since = t - kShot, kick = since < 0 ? 0 : .32f * std::exp(-since * 5) * ramp(0, .05f, since);
      return Take::Look{at - V3{kick, 0, 0} + V3{0, 0, .008f * std::sin(t * 40)}, 255, -3 * kick};
    };
  };
  const V3 hatch = place + Pose{{}, kYaw}.turn({-.21f, -.25f, tank.height});
  take.show({take.effect.frame(commander(r))}, 210, {0, kLength, .05f}, rocking(hatch + V3{0, 0, .4f}));
  take.show({photo.frame}, photo.pixels, {0, kLength, .05f}, rocking(photo.at));
  strike.setOff(take.movement, {2.6f, take.seen({3.6f, 8.2f, 0}, 2.6f), 1.9f});

  const Gunshot gun(take.effect, {.reach = 150, .fat = 1.1f, .length = .8f}, r.seed());
  const V3 muzzle = Pose{place, kYaw}(tank.muzzle);
  gun.fire(take.movement, {kShot, take.seen(muzzle, kShot), 1.8f}, 4);
  for (float size : {8.f, 20.f})
    take.show({glow}, 200, {kShot, kLength, .05f},
              [&](float t) {
                return Take::Look{muzzle, 255 * std::exp(-(t - kShot) * 5), 0, {size, size}};
              })
        .glows = true;
  take.write(out);
}

void film(const Recipe& r, Output& out) {
  constexpr void (*shots[])(const Recipe&, Output&) = {morning, border, town, stand};
  shots[r.choice("scene", {"morning", "border", "town", "stand"})](r, out);
}
}  // namespace

FamilyGroup filmFamilies() { return {{"film", nullptr, film}}; }
