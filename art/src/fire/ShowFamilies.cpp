// Little films across the whole screen: before a battle, and when a tank with full morale uses its combined skill.
// Their shots and hits keep time with the sounds that play beside them.
#include <optional>

#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Words.h"
#include "fire/Flames.h"
#include "fire/Gunfire.h"
#include "fire/Smoke.h"
#include "machines/Aircraft.h"
#include "machines/Tank.h"
#include "places/ViewFamilies.h"

namespace {
constexpr float kOpens = .14f, kCloses = .2f;  // seconds
constexpr float kMiddle = 60;                  // how far the film's middle lies above the place where the game plays it

// What one side fights with.
struct Army {
  uint32_t paint, blots;
  HullShape hull;
  Gear gear;
  Brake brake;
  int sign;  // never a number, which the right side would show mirrored

  TankDesign design(TankKind kind, int quality, uint32_t seed) const {
    TankDesign d = someTank(kind, quality, seed);
    d.hull = hull, d.gear = gear, d.brake = brake, d.sign = sign;
    d.pattern = Pattern::Blots, d.paint[0] = paint, d.paint[1] = blots, d.paint[2] = paint;
    d.quality = 2;  // worn, and without a bright pennant
    return d;
  }
  Livery livery() const { return {paint, blots, sign}; }
};

constexpr Army kArmies[] = {
    {0x5c6838, 0x444c30, HullShape::Cast, Gear::Bogies, Brake::None, TankDesign::Star},
    {0x6c7074, 0x4c5258, HullShape::Stepped, Gear::Overlapping, Brake::Baffles, TankDesign::Roundel}};

// A picture of a solid that faces right. Places are told from the solid's origin.
struct Actor {
  std::string frame;
  V2 middle{};  // of the picture
  V2 muzzle{};
  float aim = 0;   // degrees
  float size = 1;  // the scale in which the picture is drawn

  Part moving(std::vector<Key> keys) const {  // the keys tell how the solid's origin moves
    for (Key& key : keys) key.at = key.at + V2{middle.x * key.scale.x, middle.y * key.scale.y};
    return {{frame}, std::move(keys)};
  }
};

Actor tankActor(EffectFile& effect, const TankDesign& design, DrawOptions light, float size = 1) {
  constexpr float kYaw = -14;
  const Tank tank = buildTank(design);
  const V2 origin = V2{290, 200} * size;
  const Camera camera = Camera::slanted(11, 50 * size, origin);
  light.shadow = true;
  const Pose turned{{}, kYaw};
  const V2 mouth = camera.project(turned(tank.muzzle)), ahead = camera.project(turned(tank.muzzle + tank.gunDir));
  const auto [frame, middle] =
      effect.cutOut(Canvas(draw(tank.solid.turned(kYaw), camera, int(origin.x * 2.6f), int(origin.y * 2), light)));
  return {frame,
          {middle.x - origin.x, origin.y - middle.y},
          {mouth.x - origin.x, origin.y - mouth.y},
          heading(V2{ahead.x - mouth.x, mouth.y - ahead.y}),
          size};
}

// A film of an attack. Movement 0 shows that of the left side, movement 1 that of the right one, mirrored. Meanwhile
// the eye glides to the right, so that the land's lower edge passes by `glide` pixels.
class Show {
 public:
  DrawOptions light;
  EffectFile effect;

  Show(const Recipe& r, float length, float burns, float glide, int planes)
      : light(lightOfView(r)),
        effect(r.file),
        r_(r),
        m_{length, false, {}},
        passes_(glide / (r.h * (1 - r.number("horizon")))),
        explosion_(effect, {.size = 150, .length = burns, .shine = .6f}, r.seed()) {
    light.exposure *= 1.3f;
    // Tanks and planes are tinted with the sun's colour, as the land is.
    light.air = [tint = mix({1, 1, 1}, light.key * (1 / luma(light.key)), .45f) * .9f](Rgb seen, V3) {
      return seen * tint;
    };
    layGround(planes);
  }

  void play(Output& out, const std::function<void(const Army& own, const Army& foe)>& attack) {
    for (int side : {0, 1}) {
      m_.parts = ground_, settled_ = m_.parts.size();
      attack(kArmies[side], kArmies[1 - side]);
      effect.add(side ? mirrored(m_) : m_);
    }
    effect.write(out);
  }

  // Lets all parts added since the last call pass by like the ground at that place; without a place they stand still.
  void settle(std::optional<V2> ground) {
    const float way = ground ? (horizon_ - ground->y) * passes_ : 0;
    for (; settled_ < m_.parts.size(); ++settled_)
      for (Key& key : m_.parts[settled_].keys) key.at.x += way * (.5f - key.t / m_.length);
  }

  // Where a thing drawn at `scale` stands on the ground, if the recipe says eye=4.4 horizon=.3625.
  static Cue stands(float time, float x, float scale) { return {time, {x, 115 - 220 * scale}, scale}; }

  // The dust that a tank's tracks throw up behind it at this speed.
  void raiseDust(const Cue& stands, float speed) {
    Rng rng(uint32_t(m_.parts.size()));
    for (float born = 0; born < m_.length - .5f; born += .07f) {
      const V2 at = stands.at + V2{speed * born - 135 * stands.scale, rng(4, 22) * stands.scale};
      const float size = stands.scale * rng(.7f, 1), turn = rng(0, 360);
      m_.parts.push_back({{dust_},
                          {{born, at, turn, {size * .3f, size * .2f}, 0},
                           {born + .1f, at, turn + 4, {size * .6f, size * .5f}, 220, "sineOut"},
                           {born + .7f, at + V2{-30, 26} * stands.scale, turn + 20, {size * 1.5f, size}, 0}}});
    }
  }

  // A tank drives in from the left to `stands`, creeps on by `speed`, and is thrown back by a shot at each of `shots`.
  void drive(const Actor& tank, const Cue& stands, float speed, const std::vector<float>& shots, const Gunshot& gun) {
    const float size = stands.scale / tank.size;
    const V2 scale{size, size};
    auto at = [&](float t) { return stands.at + V2{speed * t, 0}; };
    std::vector<Key> way{{0, at(0) - V2{160, 0}, 0, scale, 0, "sineOut"}, {stands.time, at(stands.time), 0, scale}};
    for (float t : shots) {
      way.push_back({t, at(t), 0, scale});
      way.push_back({t + .04f, at(t) - V2{13 * stands.scale, 0}, -1.5f, scale, 255, "sineOut"});
    }
    way.push_back({m_.length - kCloses, at(m_.length - kCloses), 0, scale});
    way.push_back({m_.length, at(m_.length), 0, scale, 0});
    if (speed > 0) raiseDust(stands, speed);
    m_.parts.push_back(tank.moving(way));
    for (float t : shots) gun.fire(m_, {t, at(t) + tank.muzzle * size, stands.scale}, tank.aim);
    settle(stands.at);
  }

  // Something that flies, and points the way it flies. With `ground` it also passes by as the ground at that place
  // does.
  void fly(const std::string& frame, const Cue& from, V2 to, float seconds, std::optional<V2> ground = {}) {
    const V2 way = to - from.at, scale{from.scale, from.scale};
    const float turn = -heading(way);
    m_.parts.push_back({{frame},
                        {{from.time, from.at, turn, scale, 0},
                         {from.time + seconds * .1f, from.at + way * .1f, turn, scale},
                         {from.time + seconds * .9f, from.at + way * .9f, turn, scale},
                         {from.time + seconds, to, turn, scale, 0}}});
    settle(ground);
  }

  // Enemies who come from the right until they are hit, and what is left of them.
  void suffer(TankDesign foe, float size, float speed, const std::vector<Cue>& hits) {
    const Actor whole = tankActor(effect, foe, light, size);
    foe.wreck = true;
    const Actor wreck = tankActor(effect, foe, light, size);
    for (const Cue& hit : hits) {
      const V2 scale = V2{-1, 1} * (hit.scale / size), way{speed * hit.scale, 0};
      m_.parts.push_back(whole.moving({{0, hit.at + way * hit.time, 0, scale, 0},
                                       {kOpens, hit.at + way * (hit.time - kOpens), 0, scale},
                                       {hit.time + .04f, hit.at, 0, scale},
                                       {hit.time + .05f, hit.at, 0, scale, 0}}));
      m_.parts.push_back(wreck.moving({{hit.time + .03f, hit.at, 0, scale, 0},
                                       {hit.time + .04f, hit.at, 4, scale, 255, "sineOut"},
                                       {hit.time + .12f, hit.at + V2{0, 9 * hit.scale}, -5, scale, 255, "sineIn"},
                                       {hit.time + .24f, hit.at, 0, scale},
                                       {m_.length - kCloses, hit.at, 0, scale},
                                       {m_.length, hit.at, 0, scale, 0}}));
      const V2 deck = hit.at + V2{10, 125} * hit.scale, large = V2{1.7f, 1.7f} * hit.scale;
      m_.parts.push_back({flames_,
                          {{hit.time + .1f, deck, 0, large, 0},
                           {hit.time + .3f, deck, 0, large},
                           {m_.length - kCloses, deck, 0, large},
                           {m_.length, deck, 0, large, 0}},
                          false,
                          .05f});
      settle(hit.at);
    }
  }

  void burst(const Cue& hit, float size) {
    explosion_.setOff(m_, {hit.time, hit.at, hit.scale * size}), settle(hit.at);
  }

  // Shells, bombs or rockets come down from the upper left, and burst.
  void strike(const std::string& frame, V2 from, float seconds, const std::vector<Cue>& hits, float size) {
    for (const Cue& hit : hits)
      fly(frame, {hit.time - seconds, hit.at + from, 1}, hit.at, seconds, hit.at), burst(hit, size);
  }

 private:
  V2 onBand(V2 pixel) const { return {pixel.x - r_.w * .5f, kMiddle + r_.h * .5f - pixel.y}; }

  // The film opens and closes like an eye.
  void lay(const std::string& frame, V2 at, std::optional<V2> ground, float lean = 0, V2 size = {1, 1}) {
    const V2 shut{at.x, kMiddle};
    m_.parts.push_back({{frame},
                        {{0, shut, 0, {size.x, 0}, 255, "sineOut", lean * .5f},
                         {kOpens, at, 0, size, 255, "linear", lean * (.5f - kOpens / m_.length)},
                         {m_.length - kCloses, at, 0, size, 255, "sineIn", lean * (kCloses / m_.length - .5f)},
                         {m_.length, at, 0, size, 0, "linear", lean * -.5f}}});
    settle(ground);
  }

  // The land passes the faster the nearer it lies, and so do the things on it.
  void layGround(int planes) {
    const MovingView view = movingView(r_, planes);
    const Canvas& land = view.planes[0].picture;
    const int horizon = int(r_.h * r_.number("horizon"));
    const V2 middle = onBand({r_.w * .5f, (horizon + r_.h) * .5f});
    Canvas sky(r_.w / 2, horizon / 2 + 1);  // soft enough at half its size
    sky.paste(land, 0, 0, .5f);
    const V2 above = onBand({r_.w * .5f, float(sky.h())});
    lay(effect.frame(std::move(sky)), above, {}, 0, {2, 2});
    Canvas ground(r_.w, r_.h - horizon);
    ground.paste(land, 0, float(-horizon));
    lay(effect.frame(std::move(ground)), middle, middle, -passes_);
    for (size_t i = 1; i < view.planes.size(); ++i) {
      const auto [frame, at] = effect.cutOut(view.planes[i].picture);
      lay(frame, onBand(at), onBand({0, view.planes[i].foot}));
    }
    Rng rng(r_.seed());
    for (const auto& fire : view.fires) burn(onBand(fire.at), fire.size, rng), settle(onBand({0, fire.foot}));
    Canvas gold(60, 6);
    setFade(gold, {0, 0}, {0, 6}, {{0, 0xffe9a8}, {1, 0x7a5420}}), cairo_paint(gold);
    const std::string edge = effect.frame(std::move(gold));
    for (float y : {3.f, r_.h - 3.f}) lay(edge, onBand({r_.w * .5f, y}), {}, 0, {r_.w / 50.f, 1});
    ground_ = std::move(m_.parts);
  }

  void burn(V2 foot, float size, Rng& rng) {
    const auto show = [&](const std::vector<std::string>& frames, V2 from, V2 to, V2 scale, float opacity) {
      m_.parts.push_back({frames,
                          {{0, foot + from, 0, scale, 0},
                           {kOpens, foot + from, 0, scale, opacity},
                           {m_.length - kCloses, foot + to, 0, scale, opacity},
                           {m_.length, foot + to, 0, scale, 0}},
                          false,
                          rng(.045f, .055f)});
    };
    for (int i = 8; i >= 0; --i) {  // the fire's smoke leans with the wind
      const auto at = [&](float risen) { return V2{.035f * risen * risen, .3f + .36f * risen} * size; };
      const float wide = size * (1 + .22f * i) / 110;
      show({smoke_}, at(float(i)), at(i + .8f), {i % 2 ? wide : -wide, wide}, 255 - 22.f * i);
    }
    const float wide = size * 1.3f / 104;
    show(flames_, {}, {}, {wide, wide}, 255);
  }

  const Recipe& r_;
  Movement m_;  // the one that is being made
  const float horizon_ = kMiddle + r_.h * (.5f - r_.number("horizon"));
  const float passes_;  // how far the ground passes by, for each pixel below the horizon
  size_t settled_ = 0;
  std::vector<Part> ground_;
  const std::string dust_ = effect.frame(haze(150, r_.colour("dust", "ccb484"), r_.seed())),
                    smoke_ = effect.frame(puff(120, 0x403a38, r_.seed()));
  const std::vector<std::string> flames_ =
      effect.film(.6f, [&](float t) { return blaze(104, 112, t / .6f, r_.seed()); });
  Explosion explosion_;
};

void barrage(const Recipe& r, Output& out) {
  Show show(r, 2.3f, .81f, 140, 4);
  const Gunshot gun(show.effect, {.reach = 150, .fat = 1.3f, .brake = true}, r.seed());
  const std::string shell = show.effect.frame(streak(150, 12));
  show.play(out, [&](const Army& own, const Army& foe) {
    TankDesign heavy = own.design(TankKind::Artillery, 4, r.seed()), light = own.design(TankKind::Destroyer, 3, 7);
    heavy.top = TopShape::Mount, heavy.barrel = 3.4f, heavy.calibre = .15f;
    light.top = TopShape::Open;
    const Actor howitzer = tankActor(show.effect, heavy, show.light),
                hunter = tankActor(show.effect, light, show.light, .72f);
    const std::vector<Cue> hits{Show::stands(1.05f, 280, .4f), Show::stands(1.27f, 500, .46f),
                                Show::stands(1.49f, 385, .58f)};
    show.suffer(foe.design(TankKind::Medium, 3, r.seed()), .6f, 60, hits);
    show.drive(hunter, Show::stands(.12f, 80, .5f), 0, {.14f, .52f}, gun);
    show.drive(hunter, Show::stands(.12f, -88, .72f), 0, {.26f, .64f}, gun);
    show.drive(howitzer, Show::stands(.12f, -390, 1), 0, {.38f}, gun);
    show.strike(shell, {-230, 250}, .22f, hits, 2.75f);
  });
}

void airRaid(const Recipe& r, Output& out) {
  Show show(r, 2.5f, .76f, 300, 8);
  Canvas bomb(44, 14);
  cairo_move_to(bomb, 0, 0), cairo_line_to(bomb, 12, 5), cairo_curve_to(bomb, 52, -9, 52, 23, 12, 9);
  cairo_line_to(bomb, 0, 14), setFade(bomb, {0, 0}, {0, 14}, {{0, 0xb0a888}, {.4, 0x3c4030}, {1, 0x14140e}});
  cairo_fill(bomb);
  const std::string falling = show.effect.frame(std::move(bomb));
  show.play(out, [&](const Army& own, const Army& foe) {
    const Camera camera = Camera::slanted(24, 30, {240, 140});
    DrawOptions light = show.light;
    light.samples = 4;
    const std::string plane = show.effect.cutOut(bomberInFlight(own.livery(), -24, camera, 480, 280, light)).first;
    TankDesign lorry = foe.design(TankKind::Light, 2, r.seed());
    lorry.hull = HullShape::Truck, lorry.top = TopShape::Canopy, lorry.length = 6.6f, lorry.width = 2.3f;
    constexpr float kRoad = -55, kLorry = .18f;
    const std::vector<Cue> hits{
        {1.35f, {-60, kRoad}, kLorry}, {1.52f, {170, kRoad}, kLorry}, {1.74f, {390, kRoad}, kLorry}};
    show.suffer(lorry, kLorry, 120, hits);
    show.fly(plane, {0, {-480, 215}, .5f}, {1000, 190}, 1.9f);
    show.strike(falling, {-260, 250}, .55f, hits, 5.75f);
    show.fly(plane, {0, {-1050, 190}, .7f}, {800, 150}, 2.1f);
    show.fly(plane, {0, {-800, 130}, 1.05f}, {1000, 110}, 1.75f);
  });
}

void rockets(const Recipe& r, Output& out) {
  Show show(r, 2.4f, .76f, 140, 4);
  const Gunshot gun(show.effect, {.reach = 110, .fat = 1.6f, .length = .7f}, r.seed());
  const std::string rocket = show.effect.frame(streak(210, 13));
  show.play(out, [&](const Army& own, const Army& foe) {
    TankDesign design = own.design(TankKind::Artillery, 4, r.seed());
    design.top = TopShape::Rockets;
    const Actor launcher = tankActor(show.effect, design, show.light);
    const std::vector<Cue> hits{Show::stands(1.25f, 430, .38f), Show::stands(1.38f, 220, .4f),
                                Show::stands(1.51f, 520, .5f), Show::stands(1.64f, 330, .56f)};
    show.suffer(foe.design(TankKind::Heavy, 3, r.seed()), .6f, 60, hits);
    float first = .12f;
    for (const Cue& stands : {Show::stands(.1f, -130, .7f), Show::stands(.1f, -330, 1)}) {
      const std::vector<float> shots{first, first + .22f, first + .44f, first + .66f};
      show.drive(launcher, stands, 0, shots, gun);
      for (float t : shots) {
        const V2 from = stands.at + launcher.muzzle * stands.scale + towards(launcher.aim, 80);
        show.fly(rocket, {t, from, stands.scale}, from + towards(launcher.aim + 3 * std::sin(t * 20), 620), .36f,
                 stands.at);
      }
      first += .11f;
    }
    show.strike(rocket, {-300, 230}, .22f, hits, 2.65f);
  });
}

void charge(const Recipe& r, Output& out) {
  Show show(r, 2.2f, .8f, 190, 4);
  const Gunshot gun(show.effect, {.reach = 170, .brake = true}, r.seed());
  show.play(out, [&](const Army& own, const Army& foe) {
    const Actor medium = tankActor(show.effect, own.design(TankKind::Medium, 4, r.seed()), show.light, .8f),
                heavy = tankActor(show.effect, own.design(TankKind::Heavy, 5, r.seed()), show.light);
    const std::vector<Cue> hits{Show::stands(1.12f, 330, .45f), Show::stands(1.52f, 490, .6f)};
    show.suffer(foe.design(TankKind::Medium, 3, r.seed()), .6f, 0, hits);
    for (const Cue& hit : hits) show.burst(hit, 2.15f);
    show.drive(medium, Show::stands(.2f, -260, .5f), 170, {.95f}, gun);
    show.drive(medium, Show::stands(.2f, -640, .62f), 200, {1.3f}, gun);
    show.drive(medium, Show::stands(.2f, -330, .8f), 260, {1.12f}, gun);
    show.drive(heavy, Show::stands(.2f, -620, 1.05f), 310, {1.52f}, gun);
  });
}

// One side's half of the screen before a battle, in the side's colour. The half's right end leans by `slant`.
Canvas banner(const Recipe& r, uint32_t colour, float slant) {
  Canvas c = viewFromGround(r);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float fromEnd = c.w() - 80 + (c.h() / 2.f - y) * slant - x, fromEdge = float(std::min(y, c.h() - 1 - y));
    const float rush = cloud({x * .003f, y * .17f, 0}, r.seed(), 3) * ramp(900, 0, fromEnd);
    const Rgb seen = p.light();
    const float light = luma(seen);
    Rgb tinted = mix(seen * 1.5f, rgb(colour) * (.05f + 5 * light), .6f) + rgb(colour) * (.9f * rush);
    tinted = mix(rgb(0xf0d088), tinted, ramp(2, 4.4f, std::min(fromEdge, fromEnd)));
    p = Canvas::Px::of(tinted, ramp(-2, 0, fromEnd));
  });
  return c;
}

// Two tanks rush at each other. The letters VS end where the battle's header then shows its own badge.
void duel(const Recipe& r, Output& out) {
  DrawOptions evening;
  evening.skyLights = 16, evening.keyLights = 6, evening.exposure = .62f;
  evening.extra = {{{.8f, .5f, .35f}, {2.6f, 1.3f, .5f}, false}};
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
    TankDesign design = kArmies[side > 0].design(TankKind::Heavy, 4, r.seed());
    design.top = side < 0 ? TopShape::Egg : TopShape::Drum, design.skirts = side < 0 ? Skirts::None : Skirts::Plates;
    rush(effect.frame(banner(r, side < 0 ? 0x3c6480 : 0x8c4430, side * -.35f)), {side * 424.f, 0}, {side * -1.f, 1}, 0);
    const Actor tank = tankActor(effect, design, evening);
    rush(tank.frame, {side * (370 - tank.middle.x), tank.middle.y - 85}, {side * -1.f, 1}, 25);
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
