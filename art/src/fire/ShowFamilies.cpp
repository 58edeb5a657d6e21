// Little films across the whole screen: before a battle, and before a saturation attack. Their shots and hits keep time
// with the sounds that play beside them.
#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Words.h"
#include "fire/Gunfire.h"
#include "machines/Aircraft.h"
#include "machines/Tank.h"

namespace {
constexpr float kOpens = .14f, kCloses = .2f;  // seconds
constexpr float kWide = 1920, kHigh = 400;     // the band in which a show plays: wider than any screen
constexpr float kMiddle = 60;                  // of the band; a show stands that far below the screen's middle

// A picture of a solid that faces right, with its origin in the middle.
struct Actor {
  std::string frame;
  V2 muzzle{};
  float aim = 0;  // degrees
};

DrawOptions eveningLight() {
  DrawOptions o;
  o.skyLights = 16, o.keyLights = 6, o.exposure = .62f;
  o.extra = {{{.8f, .5f, .35f}, {2.6f, 1.3f, .5f}, false}};
  return o;
}

Actor tankActor(EffectFile& effect, TankDesign design) {
  constexpr float kYaw = -14;
  design.sign = std::max(design.sign, 1000);  // a number would be seen mirrored
  const Tank tank = buildTank(design);
  const V2 middle{290, 200};
  const Camera camera = Camera::slanted(11, 50, middle);
  DrawOptions o = eveningLight();
  o.shadow = true;
  const Pose turned{{}, kYaw};
  const V2 mouth = camera.project(turned(tank.muzzle)), ahead = camera.project(turned(tank.muzzle + tank.gunDir));
  return {effect.frame(Canvas(draw(tank.solid.turned(kYaw), camera, int(middle.x * 2), int(middle.y * 2), o))),
          {mouth.x - middle.x, middle.y - mouth.y},
          std::atan2(mouth.y - ahead.y, ahead.x - mouth.x) * 180 / kPi};
}

// A plain under a burning sky, at half the size at which it is shown.
Canvas horizon(uint32_t high, uint32_t low, uint32_t seed) {
  Canvas c(int(kWide / 2), int(kHigh / 2));
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float down = float(y) / c.h(), sun = std::exp(-std::pow((x - c.w() * .62f) / 210, 2.f));
    Rgb k = mix(rgb(high), rgb(low) * (.5f + .6f * sun), std::pow(clamp01(down / .6f), 2.2f));
    const V3 sky{x * .008f, y * .05f, 0};
    const float clouds = cloud(sky, seed, 5), lit = clamp01(.3f + 5 * (clouds - cloud(sky + V3{0, .2f, 0}, seed, 5)));
    k = mix(k, mix(rgb(high) * .5f, rgb(low) * .7f, lit * (.25f + down)), .8f * ramp(.48f, .62f, clouds));
    for (int ridge = 0; ridge < 3; ++ridge) {
      const float top = .52f + .045f * ridge -
                        (cloud({x * .006f * (1 + ridge), ridge * 9.f, 0}, seed, 5) - .5f) * .26f / (1 + ridge * ridge);
      const float clods = ridge == 2 ? .5f + cloud({x * .03f, y * .3f, 0}, seed, 4) : 1;
      const Rgb land = mix(rgb(0x2a2420), rgb(low), (.26f - .085f * ridge) * (.5f + sun) * ramp(1.15f, .5f, down));
      k = mix(k, land * clods, ramp(top - .005f, top + .005f, down));
    }
    p = {toScreen(k.x), toScreen(k.y), toScreen(k.z), 1};
  });
  for (double y : {0., c.h() - 3.}) {
    setFade(c, {0, float(y)}, {0, float(y + 3)}, {{0, 0xffe9a8}, {1, 0x7a5420}});
    cairo_rectangle(c, 0, y, c.w(), 3), cairo_fill(c);
  }
  return c;
}

// The attack of the left side; the right side's is its mirror image.
class Show {
 public:
  Show(const Recipe& r, float length) : effect(r.file), m{length, false, {}} {
    const std::string band = effect.frame(horizon(r.colour("sky", "2c2838"), r.colour("glow", "f09040"), r.seed()));
    m.parts.push_back({{band},
                       {{0, {0, kMiddle}, 0, {2, 0}, 255, "sineOut"},
                        {kOpens, {0, kMiddle}, 0, {2, 2}},
                        {length - kCloses, {0, kMiddle}, 0, {2, 2}, 255, "sineIn"},
                        {length, {0, kMiddle}, 0, {2, 2}, 0}}});
  }

  // Drives in from the left to `stands`, creeps on by `speed`, and is thrown back by a shot at each of `shots`.
  void drive(const Actor& tank, const Cue& stands, float speed, const std::vector<float>& shots, const Gunshot& gun) {
    const V2 scale{stands.scale, stands.scale};
    auto at = [&](float t) { return stands.at + V2{speed * t, 0}; };
    Part part{{tank.frame},
              {{0, at(0) - V2{160, 0}, 0, scale, 0, "sineOut"}, {stands.time, at(stands.time), 0, scale}}};
    for (float t : shots) {
      part.keys.push_back({t, at(t), 0, scale});
      part.keys.push_back({t + .04f, at(t) - V2{13 * stands.scale, 0}, -1.5f, scale, 255, "sineOut"});
    }
    part.keys.push_back({m.length - kCloses, at(m.length - kCloses), 0, scale});
    part.keys.push_back({m.length, at(m.length), 0, scale, 0});
    m.parts.push_back(part);
    for (float t : shots) gun.fire(m, {t, at(t) + tank.muzzle * stands.scale, stands.scale}, tank.aim);
  }

  // Something that points the way it flies.
  void fly(const std::string& frame, const Cue& from, V2 to, float seconds) {
    const V2 way = to - from.at, scale{from.scale, from.scale};
    const float turn = -std::atan2(way.y, way.x) * 180 / kPi;
    m.parts.push_back({{frame},
                       {{from.time, from.at, turn, scale, 0},
                        {from.time + seconds * .1f, from.at + way * .1f, turn, scale},
                        {from.time + seconds * .9f, from.at + way * .9f, turn, scale},
                        {from.time + seconds, to, turn, scale, 0}}});
  }

  // Shells, bombs or rockets come down from the upper left, and burst.
  void strike(const std::string& frame, V2 from, float seconds, const std::vector<Cue>& hits, uint32_t seed) {
    const Explosion explosion(effect, {.size = 180, .length = m.length - hits.back().time}, seed);
    for (const Cue& hit : hits) {
      fly(frame, {hit.time - seconds, hit.at + from, 1}, hit.at, seconds);
      explosion.setOff(m, hit);
    }
  }

  void write(Output& out) {
    effect.add(m), effect.add(mirrored(m));
    effect.write(out);
  }

  EffectFile effect;
  Movement m;
};

void barrage(const Recipe& r, Output& out) {
  Show show(r, 2.3f);
  TankDesign design = someTank(TankKind::Artillery, 4, r.seed());
  design.top = TopShape::Mount;
  const Actor howitzer = tankActor(show.effect, design);
  const Gunshot gun(show.effect, {.reach = 150, .fat = 1.3f, .brake = true}, r.seed());
  const std::string shell = show.effect.frame(streak(150, 12));
  show.drive(howitzer, {.12f, {-10, 5}, .5f}, 0, {.14f, .52f}, gun);
  show.drive(howitzer, {.12f, {-170, -40}, .72f}, 0, {.26f, .64f}, gun);
  show.drive(howitzer, {.12f, {-380, -105}, 1}, 0, {.38f}, gun);
  show.strike(shell, {-230, 250}, .22f, {{1.05f, {200, 0}, .9f}, {1.27f, {430, -20}, 1.15f}, {1.49f, {300, -45}, 1.5f}},
              r.seed());
  show.write(out);
}

void airRaid(const Recipe& r, Output& out) {
  Show show(r, 2.5f);
  Solid banked;
  banked.add(bomber(true), {{}, -18, 0, 5});
  const std::string plane =
      show.effect.frame(Canvas(draw(banked, Camera::slanted(16, 34, {220, 150}), 440, 300, eveningLight())));
  Canvas bomb(44, 14);
  cairo_move_to(bomb, 0, 0), cairo_line_to(bomb, 12, 5), cairo_curve_to(bomb, 52, -9, 52, 23, 12, 9);
  cairo_line_to(bomb, 0, 14), setFade(bomb, {0, 0}, {0, 14}, {{0, 0xb0a888}, {.4, 0x3c4030}, {1, 0x14140e}});
  cairo_fill(bomb);
  show.fly(plane, {0, {-480, 215}, .5f}, {1000, 190}, 1.9f);
  show.strike(show.effect.frame(std::move(bomb)), {-220, 170}, .55f,
              {{1.35f, {-60, -20}, 1.1f}, {1.52f, {170, -45}, 1.3f}, {1.74f, {390, -50}, 1.5f}}, r.seed());
  show.fly(plane, {0, {-1050, 190}, .7f}, {800, 150}, 2.1f);
  show.fly(plane, {0, {-800, 130}, 1.05f}, {1000, 110}, 1.75f);
  show.write(out);
}

void rockets(const Recipe& r, Output& out) {
  Show show(r, 2.4f);
  TankDesign design = someTank(TankKind::Artillery, 4, r.seed());
  design.top = TopShape::Rockets;
  const Actor launcher = tankActor(show.effect, design);
  const Gunshot gun(show.effect, {.reach = 110, .fat = 1.6f, .length = .7f}, r.seed());
  const std::string rocket = show.effect.frame(streak(220, 20));
  float first = .12f;
  for (const Cue& stands : {Cue{.1f, {-130, -30}, .7f}, Cue{.1f, {-330, -110}, 1.05f}}) {
    const std::vector<float> shots{first, first + .22f, first + .44f, first + .66f};
    show.drive(launcher, stands, 0, shots, gun);
    for (float t : shots) {
      const V2 from = stands.at + launcher.muzzle * stands.scale + towards(launcher.aim, 80);
      show.fly(rocket, {t, from, stands.scale}, from + towards(launcher.aim + 3 * std::sin(t * 20), 620), .36f);
    }
    first += .11f;
  }
  show.strike(rocket, {-300, 230}, .22f,
              {{1.25f, {460, 0}, .85f}, {1.38f, {170, -10}, 1}, {1.51f, {390, -45}, 1.2f}, {1.64f, {240, -55}, 1.35f}},
              r.seed());
  show.write(out);
}

void charge(const Recipe& r, Output& out) {
  Show show(r, 2.2f);
  const Actor medium = tankActor(show.effect, someTank(TankKind::Medium, 4, r.seed())),
              heavy = tankActor(show.effect, someTank(TankKind::Heavy, 5, r.seed()));
  const Gunshot gun(show.effect, {.reach = 170, .brake = true}, r.seed());
  show.drive(medium, {.2f, {-260, 5}, .5f}, 170, {.95f}, gun);
  show.drive(medium, {.2f, {-640, -20}, .62f}, 200, {1.3f}, gun);
  show.drive(medium, {.2f, {-330, -60}, .8f}, 260, {1.12f}, gun);
  show.drive(heavy, {.2f, {-620, -102}, 1.1f}, 310, {1.52f}, gun);
  show.write(out);
}

// One side's half of the screen before a battle; its slanted end is at the right.
Canvas banner(uint32_t colour, uint32_t seed) {
  Canvas c(500, 130);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float fromEnd = c.w() - 40 + (c.h() / 2.f - y) * .35f - x, fromEdge = float(std::min(y, c.h() - 1 - y));
    const float rush = cloud({x * .006f, y * .35f, 0}, seed, 3);
    Rgb k = rgb(colour) * (.12f + 1.5f * rush * ramp(480, 0, fromEnd));
    k = mix(rgb(0xf0d088), k, ramp(1, 2.2f, std::min(fromEdge, fromEnd)));
    p = {toScreen(k.x), toScreen(k.y), toScreen(k.z), .94f * ramp(-1, 0, fromEnd)};
  });
  return c;
}

// Two tanks rush at each other. The letters end where the header's own badge appears.
void duel(const Recipe& r, Output& out) {
  const float length = 1.5f, clash = .3f, parts = length - .25f;
  EffectFile effect(r.file);
  Movement m{length, false, {}};
  for (int side : {-1, 1}) {
    auto rush = [&](const std::string& frame, V2 at, V2 scale, float creeps) {
      const V2 away{side * 900.f, 0}, there = at - V2{side * creeps, 0};
      m.parts.push_back({{frame},
                         {{0, at + away, 0, scale, 255, "sineIn"},
                          {clash, at, 0, scale},
                          {parts, there, 0, scale, 255, "sineIn"},
                          {length, there + away, 0, scale, 0}}});
    };
    TankDesign design = someTank(TankKind::Heavy, 4, r.seed() + side);
    design.pattern = Pattern::Plain, design.paint[0] = side < 0 ? 0x56603a : 0x5c666c;
    design.sign = side < 0 ? 1000 : 1003;  // a star against a roundel
    rush(effect.frame(banner(side < 0 ? 0x2f74b0 : 0xb83424, r.seed())), {side * 424.f, 0}, {side * -2.f, side * -2.f},
         0);
    rush(tankActor(effect, design).frame, {side * 370.f, -85}, {side * -1.f, 1}, 25);
  }
  Explosion(effect, {.size = 170, .fire = 1.5f}, r.seed()).setOff(m, {clash, {0, -25}, 1.55f});
  const V2 badge{0, 10};
  m.parts.push_back({{effect.frame(headline(264, 174, "VS", *inkByName("alarm")))},
                     {{clash - .12f, badge, 0, {3, 3}, 0, "sineIn"},
                      {clash + .04f, badge, 0, {.9f, .9f}, 255, "sineOut"},
                      {clash + .16f, badge, 0, {1, 1}},
                      {parts, badge, 0, {1, 1}, 255, "sineIn"},
                      {length, badge, 0, {.5f, .5f}}}});
  effect.add(m);
  effect.write(out);
}
}  // namespace

FamilyGroup showFamilies() {
  return {{"barrage", nullptr, barrage},
          {"airraid", nullptr, airRaid},
          {"rockets", nullptr, rockets},
          {"charge", nullptr, charge},
          {"duel", nullptr, duel}};
}
