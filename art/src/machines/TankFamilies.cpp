// One recipe makes everything that the game shows of one tank:
//   tank/img/img_tN.png         in the garage, three quarters from the front
//   tank/icon/icon_tN.png       the same view, smaller, for cells in lists
//   tank/little_icon/N.png      a side view for long lists
//   tank/card/card_tN.jpg       the same view as in the garage, before a sky
//   tank/avatar/tN              battle frames: hull, barrel at rest and in recoil, wreck, for both sides
//   data/tank_res.json, row N   where effects and bars belong around the battle frames
#include <cstdio>
#include <sstream>

#include "Family.h"
#include "drawing/Lighting.h"
#include "drawing/Palette.h"
#include "fire/Smoke.h"
#include "machines/Tank.h"
#include "machines/TankRecipe.h"
#include "places/Hangar.h"

namespace {
constexpr float kMarch = 31.6f;  // the direction on the ground in which the tanks of the left side drive, in degrees

struct Side {
  const char* letter;
  float yaw;
  float near;  // the track that faces the viewer: 1 left, -1 right
};
constexpr Side kSides[2] = {{"a", kMarch, -1}, {"b", kMarch + 180, 1}};

struct Bounds {
  V2 lo{1e9f, 1e9f}, hi{-1e9f, -1e9f};
};
Bounds boundsOf(const Solid& solid, const Camera& camera, float highest = 99) {
  Bounds seen;
  for (const Tri& t : solid.tris)
    for (V3 p : t.p) {
      if (p.z > highest) continue;
      const V2 pixel = camera.project(p);
      seen.lo = least(seen.lo, pixel), seen.hi = most(seen.hi, pixel);
    }
  return seen;
}

// The picture's part around the bounds, scaled to fit w x h, but by `largest` at most.
Canvas cut(const Canvas& from, const Bounds& b, int w, int h, float largest) {
  Canvas c(w, h);
  const float scale = std::min({w / (b.hi.x - b.lo.x), h / (b.hi.y - b.lo.y), largest});
  c.paste(from, w * .5f - (b.lo.x + b.hi.x) * .5f * scale, h * .5f - (b.lo.y + b.hi.y) * .5f * scale, scale);
  return c;
}

DrawOptions studioLight() {
  DrawOptions o;
  o.samples = 3, o.shadow = true, o.exposure = .64f;
  o.shadowMap = 840;  // wheels cast crisp shadows on the hull close behind them
  o.sky = o.sky * .82f, o.key = o.key * 1.16f;
  o.extra = {{{.75f, .55f, .30f}, {.85f, 1.0f, 1.25f}, false},   // a cool rim light from behind
             {{.55f, -.80f, .30f}, {.26f, .27f, .30f}, false}};  // a light from the right that brightens shadows
  return o;
}

// What stands on the horizon, 0..1 of its height: hills, a forest, or what is left of a town.
float horizon(float x, uint32_t seed) {
  float hills = .25f + .75f * cloud({x * 2.2f, 0, 0}, seed, 3);
  if (seed % 3 == 0) return hills * .8f;
  if (seed % 3 == 1) {
    float tree = std::fabs(std::fmod(x * 34 + 3 * noise({x * 9, 0, 0}, seed), 1.f) - .5f) * 2;
    return hills * .45f + (1 - tree) * (.25f + .35f * noise({x * 21, 0, 1}, seed));
  }
  float house = lattice(int(x * 26), 0, 0, seed), broken = noise({x * 130, 0, 2}, seed);
  return house < .3f ? .12f + .08f * broken : .2f + .75f * house - (house > .55f ? .35f * broken : .05f * broken);
}

// A field at dusk under a sky in the quality's colour; the best tanks get rays of light.
Canvas cardGround(int w, int h, int quality, uint32_t seed) {
  constexpr float kGround = .60f;  // where the ground begins, from the top
  const Rgb tint = mix(rgb(kQuality[quality]), rgb(0x7a745c), quality < 3 ? .6f : .30f),
            glow = mix(tint, Rgb{1, .86f, .6f}, .6f);
  const V2 sun{w * .30f, h * .44f};
  const auto sky = [&](float u, float v, V2 fromSun, float light) {
    const float clouds = cloud({u * 3.2f, v * 9, 0}, seed, 5);
    const Rgb c = mix(tint * .16f, tint * .62f, ramp(0, kGround, v)) * (.55f + .9f * clouds) +
                  glow * light * (.55f + .5f * clouds);
    if (quality < 5) return c;
    const float rays = ramp(.46f, .62f, noise({std::atan2(fromSun.y, fromSun.x) * 5.5f, 0, 0}, seed + 3));
    return c + glow * (.22f * std::exp(-std::hypot(fromSun.x, fromSun.y * 1.3f) * 1.4f) * rays);
  };
  const auto field = [&](float u, float v, float light) {
    const float near = (v - kGround) / (1 - kGround),
                lumps = cloud({(u - .5f) * 14 / (near + .25f), 6 / (near + .18f), 0}, seed + 7, 4);
    return mix(rgb(0x6e5d44) * .9f + glow * .16f, rgb(0x1e1a14), ramp(0, 1.f, near)) * (.45f + 1.0f * lumps) +
           glow * (.22f * std::exp(-near * 7) * light);
  };
  Canvas card(w, h);
  card.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float u = x / float(w), v = y / float(h);
    const V2 fromSun{(x - sun.x) / h, (y - sun.y) / h};
    const float light = std::exp(-std::hypot(fromSun.x, fromSun.y * 1.3f) * 3.2f);
    Rgb c = v > kGround ? field(u, v, light) : sky(u, v, fromSun, light);
    const bool isHorizon = v <= kGround && v > kGround - .16f * horizon(u, seed);
    if (isHorizon) c = mix(tint * .12f, c, .30f + .35f * light);
    c = c * (1 - .55f * ramp(.50f, .95f, std::hypot(u - .5f, (v - .5f) * .8f) * 1.25f));
    p = Canvas::Px::of(c, 1);
  });
  return card;
}

// A dark line around a tank sets it off the ground. `bare` is the picture without its shadow.
Canvas outlined(const Canvas& whole, const Canvas& bare, float width) {
  Canvas ink(bare.w(), bare.h()), out(bare.w(), bare.h());
  for (int i = 0; i < 8; ++i) ink.paste(bare, width * std::cos(i * kPi / 4), width * std::sin(i * kPi / 4));
  ink.eachPixel([](int, int, Canvas::Px& p) { p = {.05f, .05f, .04f, p.a}; });
  out.paste(whole, 0, 0), out.paste(ink, 0, 0, 1, .8f), out.paste(bare, 0, 0);
  return out;
}

std::string jsonOf(V2 p) {
  char text[48];
  std::snprintf(text, sizeof text, "{\"x\": %d, \"y\": %d}", int(std::lround(p.x)), int(std::lround(p.y)));
  return text;
}

using Frames = std::vector<std::pair<std::string, Canvas>>;

class TankPictures {
 public:
  explicit TankPictures(const Recipe& r) : r_(r), name_(r.file), size_(r.number("size", 1)), design_(designOf(r)) {
    fine_ = buildTank(design_);
    design_.fine = false, design_.aerials = .45f;  // longer aerials would reach into the name above the tank
    tank_ = buildTank(design_);
    design_.wreck = true;
    wreck_ = buildTank(design_);
  }

  void garage(Output& out) const {
    const int w = 720, h = 440;
    // A long gun needs room before the tank. Small tanks stand a bit nearer.
    const V3 back{-std::max(0.f, fine_.muzzle.x - design_.length * .5f) * .42f, 0, 0};
    const Solid posed = fine_.solid.turned(216, back);
    Camera lens = garageLens({370, 268}, 1.22f * std::clamp(std::sqrt(6.6f / design_.length), .9f, 1.18f));
    const V2 middle = lens.centre;
    Bounds seen = boundsOf(posed, lens);
    lens.scale *= std::min({1.f, (middle.x - 10) / (middle.x - seen.lo.x), (w - 20 - middle.x) / (seen.hi.x - middle.x),
                            (middle.y - 6) / (middle.y - seen.lo.y)});
    seen = boundsOf(posed, lens, fine_.height + .4f);  // in the small pictures, aerials may be cut off
    seen.hi.x += 26;                                   // room for the shadow
    const DrawOptions o = studioLight();
    const Canvas large(draw(posed, lens, w, h, o, Lighting(tank_.solid.turned(216, back), lens, o)));
    out.picture("tank/img/img_t" + name_ + ".png", large);
    out.picture("tank/icon/icon_t" + name_ + ".png", cut(large, seen, 184, 108, .40f));

    Canvas card = cardGround(316, 180, design_.quality, design_.seed);
    const Bounds wide{{seen.lo.x - 14, seen.lo.y - 30}, {seen.hi.x, seen.hi.y + 14}};
    card.paste(cut(large, wide, 316, 180, .60f), 0, 0);
    card.grain(.025f, design_.seed);
    out.picture("tank/card/card_t" + name_ + ".jpg", card);
  }

  void sideView(Output& out) const {
    const int w = 76, h = 40;
    const Solid across = tank_.solid.turned(180);
    Camera beside = Camera::slanted(12, 1, {}, kUp);
    const Bounds seen = boundsOf(across, beside, tank_.height + .3f);
    beside.scale = std::min(w / (seen.hi.x - seen.lo.x), h / (seen.hi.y - seen.lo.y));
    beside.centre = V2{w * .5f, h * .5f} - (seen.lo + seen.hi) * (beside.scale * .5f);
    DrawOptions o = studioLight();
    o.samples = 4, o.shadow = false, o.shadowMap = 200, o.skyLights = 16, o.keyLights = 5;
    out.picture("tank/little_icon/" + name_ + ".png", Canvas(draw(across, beside, w, h, o)));
  }

  void battle(Output& out) const {
    Frames frames;
    Anchors anchors;
    for (const Side& side : kSides) battleFrames(side, frames, anchors);
    const int count = r_.whole("running");
    if (count > 0) {  // the right side's tank also runs on the spot; its frames follow the seven of the left side
      constexpr size_t kHull = 7, kBarrel = 8;
      for (int i = 1; i <= count; ++i)
        frames.emplace_back("t" + name_ + "_body_" + std::to_string(i) + ".png",
                            running(frames[kHull].second, anchors, i, count));
      Canvas barrel(frames[kBarrel].second.w(), frames[kBarrel].second.h());
      barrel.paste(frames[kBarrel].second, 0, 0);
      frames.emplace_back("t" + name_ + "_barrel_1.png", std::move(barrel));
    }
    out.sheet("tank/avatar/t" + name_, frames);
    out.row("tank_res", name_, row(anchors));
  }

 private:
  // Where effects and bars belong around the battle frames, in pixels right of and above a frame's middle.
  struct Anchors {
    std::string muzzles, angles, dust, bars, hit;
    V2 exhausts[2];
  };
  // The hull, the barrel at rest and in recoil, and the wreck, as they are seen on one side of the battlefield.
  void battleFrames(const Side& side, Frames& frames, Anchors& anchors) const {
    const Solid posed = tank_.solid.turned(side.yaw);
    Camera camera = Camera::slanted(38, 22 * size_, {0, 0}, {0, 0, .75f});
    const Bounds seen = boundsOf(posed, camera);
    const int w = 2 * int(std::max(-seen.lo.x, seen.hi.x) + 14), h = 2 * int(std::max(-seen.lo.y, seen.hi.y) + 14);
    camera.centre = {w * .5f, h * .5f};
    DrawOptions whole;
    whole.samples = 3, whole.shadow = true, whole.shadowMap = 256, whole.skyLights = 18, whole.keyLights = 7;
    whole.exposure = .76f;
    DrawOptions hull = whole, bareHull, barrel;
    hull.hidePart = 1;
    const Lighting light(posed, camera, hull);
    bareHull = hull, barrel = whole;
    bareHull.shadow = false, barrel.onlyPart = 1, barrel.shadow = false;

    const std::string name = "t" + name_ + "_" + side.letter;
    frames.emplace_back(name + ".png", outlined(Canvas(draw(posed, camera, w, h, hull, light)),
                                                Canvas(draw(posed, camera, w, h, bareHull, light)), 1.1f));
    int frame = 0;
    for (float recoil : {0.f, 1.f, .75f, .45f, .2f}) {
      Solid fired = posed;
      const V3 slide = Pose{{}, side.yaw}(tank_.gunDir) * (-.45f * recoil);
      for (Tri& t : fired.tris)
        if (t.part == 1)
          for (V3& p : t.p) p += slide;
      const Canvas gun(draw(fired, camera, w, h, barrel, light));
      frames.emplace_back(name + "_" + std::to_string(++frame) + ".png", outlined(gun, gun, 1.1f));
    }
    frames.emplace_back(name + "_die.png", draw(wreck_.solid.turned(side.yaw), camera, w, h, whole));

    const auto at = [&](V3 p) {
      const V2 pixel = camera.project(Pose{{}, side.yaw}(p));
      return V2{pixel.x - camera.centre.x, camera.centre.y - pixel.y};
    };
    const V2 muzzle = at(tank_.muzzle);
    V2 ahead = at(tank_.muzzle + tank_.gunDir) - muzzle;
    if (side.near > 0) ahead = ahead * -1;  // the game mirrors the flash on the right side
    const bool isFirst = anchors.muzzles.empty();
    const char* comma = isFirst ? "" : ", ";
    anchors.muzzles += comma + jsonOf(muzzle);
    anchors.angles += comma + std::to_string(int(std::lround(-heading(ahead))));
    const V3 track = tank_.rearTrack, pipe = tank_.exhaust;
    anchors.dust += comma + jsonOf(at({track.x, track.y * (side.near > 0 ? -1.f : 1.f), track.z}));
    anchors.exhausts[0] = at({pipe.x, -pipe.y, pipe.z}), anchors.exhausts[1] = at(pipe);
    if (isFirst) anchors.hit = jsonOf(at(tank_.hit)), anchors.bars = jsonOf({0, at({0, 0, tank_.height}).y + 25});
  }

  // The hull trembles, and its exhausts puff.
  Canvas running(const Canvas& hull, const Anchors& anchors, int frame, int frames) const {
    Canvas c(hull.w(), hull.h());
    for (int pipe : {0, 1})
      for (int puffs = 0; puffs < 2; ++puffs) {
        const float age = std::fmod(float(frame) / frames + puffs * .5f + (pipe ? .2f : 0), 1.f),
                    grown = (.5f + age) * size_;
        const V2 from = anchors.exhausts[pipe];
        c.paste(puff(40, 0x4a4540, uint32_t(puffs + 3), .8f * (1 - age)),
                hull.w() * .5f + from.x + 10 * age * size_ - 20 * grown,
                hull.h() * .5f - from.y - 26 * age * size_ - 20 * grown, grown);
      }
    c.paste(hull, 0, frame % 2 ? 0.f : 1.f);
    return c;
  }

  std::string row(const Anchors& anchors) const {
    const int role = r_.choice("role", {"attack", "burst", "defence", "support", "control"}) + 1;
    const int shot = design_.kind == TankKind::Artillery ? 11 : design_.calibre > .08f ? 10 : 1;  // the effect's id
    const V2 inGarage{530, 374};  // where the garage shows the middle of the tank's picture
    char row[600];
    std::snprintf(
        row, sizeof row,
        "{\"location\": %d, \"img\": [%s], \"wheel_pos\": [%s], \"wheel_scale\": %.1f, "
        "\"buff_pos\": %s, \"att_id\": %d, \"att_anchor\": [%s], \"att_rotation\": [%s], \"att_scale\": %.2f, "
        "\"def_anchor\": [%s]}",
        role, jsonOf(inGarage).c_str(), anchors.dust.c_str(), design_.width / 3, anchors.bars.c_str(), shot,
        anchors.muzzles.c_str(), anchors.angles.c_str(), std::clamp(.65f + design_.calibre * 5, .85f, 1.4f),
        anchors.hit.c_str());
    return row;
  }

  const Recipe& r_;
  const std::string name_;
  const float size_;
  TankDesign design_;
  Tank fine_, tank_, wreck_;  // `tank_` lacks the smallest edges, which cast no shadows that one could see
};

void tankPictures(const Recipe& r, Output& out) {
  const TankPictures tank(r);
  tank.garage(out), tank.sideView(out), tank.battle(out);
}
}  // namespace

FamilyGroup tankFamilies() { return {{"tank", nullptr, tankPictures}}; }
