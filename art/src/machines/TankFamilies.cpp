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
#include "drawing/Palette.h"
#include "fire/Smoke.h"
#include "machines/Tank.h"
#include "machines/TankRecipe.h"
#include "places/Places.h"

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
Bounds boundsOf(const Solid& s, const Camera& c, float highest = 99) {
  Bounds b;
  for (const Tri& t : s.tris)
    for (V3 p : t.p) {
      if (p.z > highest) continue;
      V2 q = c.project(p);
      b.lo = {std::min(b.lo.x, q.x), std::min(b.lo.y, q.y)}, b.hi = {std::max(b.hi.x, q.x), std::max(b.hi.y, q.y)};
    }
  return b;
}

// The picture's part around the bounds, scaled to fit w x h, but by `largest` at most.
Canvas cut(const Canvas& from, const Bounds& b, int w, int h, float largest) {
  Canvas c(w, h);
  float k = std::min({w / (b.hi.x - b.lo.x), h / (b.hi.y - b.lo.y), largest});
  c.paste(from, w * .5f - (b.lo.x + b.hi.x) * .5f * k, h * .5f - (b.lo.y + b.hi.y) * .5f * k, k);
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
  Canvas card(w, h);
  Rgb tint = mix(rgb(kQuality[quality]), rgb(0x7a745c), quality < 3 ? .6f : .30f),
      glow = mix(tint, Rgb{1, .86f, .6f}, .6f);
  const V2 sun{w * .30f, h * .44f};
  const float ground = .60f;
  card.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = x / float(w), v = y / float(h), dx = (x - sun.x) / h, dy = (y - sun.y) / h,
          far = std::hypot(dx, dy * 1.3f);
    float clouds = cloud({u * 3.2f, v * 9, 0}, seed, 5), light = std::exp(-far * 3.2f);
    Rgb c = mix(tint * .16f, tint * .62f, ramp(0, ground, v)) * (.55f + .9f * clouds) +
            glow * light * (.55f + .5f * clouds);
    if (quality >= 5)
      c += glow * (.22f * std::exp(-far * 1.4f) * ramp(.46f, .62f, noise({std::atan2(dy, dx) * 5.5f, 0, 0}, seed + 3)));
    float skyline = ground - .16f * horizon(u, seed);
    if (v > skyline && v <= ground) c = mix(tint * .12f, c, .30f + .35f * light);
    if (v > ground) {
      float near = (v - ground) / (1 - ground),
            n = cloud({(u - .5f) * 14 / (near + .25f), 6 / (near + .18f), 0}, seed + 7, 4);
      c = mix(rgb(0x6e5d44) * .9f + glow * .16f, rgb(0x1e1a14), ramp(0, 1.f, near)) * (.45f + 1.0f * n) +
          glow * (.22f * std::exp(-near * 7) * light);
    }
    float rim = ramp(.50f, .95f, std::hypot(u - .5f, (v - .5f) * .8f) * 1.25f);
    c = c * (1 - .55f * rim);
    p = {toScreen(std::min(1.f, c.x)), toScreen(std::min(1.f, c.y)), toScreen(std::min(1.f, c.z)), 1};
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

// `plain` is the same tank without its smallest edges, which cast no shadows that one could see.
void showPieces(const Tank& t, const Tank& plain, const TankDesign& d, const std::string& n, Output& out) {
  const int w = 720, h = 440;
  V3 back{-std::max(0.f, t.muzzle.x - d.length * .5f) * .42f, 0, 0};  // a long gun needs room before the tank
  Solid posed = t.solid.turned(216, back);
  Camera lens = garageLens(
      {370, 268}, 1.22f * std::clamp(std::sqrt(6.6f / d.length), .9f, 1.18f));  // small tanks stand a bit nearer
  Bounds b = boundsOf(posed, lens);
  float fit =
      std::min({1.f, (lens.centre.x - 10) / (lens.centre.x - b.lo.x),
                (w - 20 - lens.centre.x) / (b.hi.x - lens.centre.x), (lens.centre.y - 6) / (lens.centre.y - b.lo.y)});
  lens.scale *= fit;
  b = boundsOf(posed, lens, t.height + .4f);  // in the small pictures, aerials may be cut off
  b.hi.x += 26;                               // room for the shadow
  const DrawOptions o = studioLight();
  Canvas big(draw(posed, lens, w, h, o, Lighting(plain.solid.turned(216, back), lens, o)));
  out.picture("tank/img/img_t" + n + ".png", big);
  out.picture("tank/icon/icon_t" + n + ".png", cut(big, b, 184, 108, .40f));

  Canvas card = cardGround(316, 180, d.quality, d.seed);
  Bounds wide{{b.lo.x - 14, b.lo.y - 30}, {b.hi.x, b.hi.y + 14}};
  card.paste(cut(big, wide, 316, 180, .60f), 0, 0);
  card.grain(.025f, d.seed);
  out.picture("tank/card/card_t" + n + ".jpg", card);
}

void sideView(const Tank& t, const std::string& n, Output& out) {
  const int w = 76, h = 40;
  const Solid across = t.solid.turned(180);
  Camera beside = Camera::slanted(12, 1, {}, {0, 0, 1});
  const Bounds b = boundsOf(across, beside, t.height + .3f);
  beside.scale = std::min(w / (b.hi.x - b.lo.x), h / (b.hi.y - b.lo.y));
  beside.centre = V2{w * .5f, h * .5f} - (b.lo + b.hi) * (beside.scale * .5f);
  DrawOptions o = studioLight();
  o.samples = 4, o.shadow = false, o.shadowMap = 200, o.skyLights = 16, o.keyLights = 5;
  out.picture("tank/little_icon/" + n + ".png", Canvas(draw(across, beside, w, h, o)));
}

void battlePieces(const Tank& t, const Tank& wreck, const TankDesign& d, const std::string& n, int role, float size,
                  int running, Output& out) {
  const float scale = 22 * size, middle = .75f;
  std::vector<std::pair<std::string, Canvas>> frames;
  V2 exhaust[2];
  std::string muzzle, angle, dust, bars, hit;
  auto point = [](V2 p) {
    char text[48];
    std::snprintf(text, sizeof text, "{\"x\": %d, \"y\": %d}", int(std::lround(p.x)), int(std::lround(p.y)));
    return std::string(text);
  };
  for (const Side& side : kSides) {
    Solid s = t.solid.turned(side.yaw), ruin = wreck.solid.turned(side.yaw);
    Camera c = Camera::slanted(38, scale, {0, 0}, {0, 0, middle});
    Bounds b = boundsOf(s, c);
    int w = 2 * int(std::max(-b.lo.x, b.hi.x) + 14), h = 2 * int(std::max(-b.lo.y, b.hi.y) + 14);
    c.centre = {w * .5f, h * .5f};
    DrawOptions o;
    o.samples = 3, o.shadow = true, o.shadowMap = 256, o.skyLights = 18, o.keyLights = 7, o.exposure = .76f,
    o.hidePart = 1;
    Lighting light(s, c, o);
    std::string name = "t" + n + "_" + side.letter;
    DrawOptions alone = o;
    alone.shadow = false;
    frames.emplace_back(name + ".png",
                        outlined(Canvas(draw(s, c, w, h, o, light)), Canvas(draw(s, c, w, h, alone, light)), 1.1f));
    const float recoil[5] = {0, 1, .75f, .45f, .2f};
    DrawOptions g = o;
    g.hidePart = -1, g.onlyPart = 1, g.shadow = false;
    for (int k = 0; k < 5; ++k) {
      Solid fired = s;
      V3 slide = Pose{{}, side.yaw}(t.gunDir) * (-.45f * recoil[k]);
      for (Tri& q : fired.tris)
        if (q.part == 1)
          for (V3& p : q.p) p += slide;
      const Canvas gun(draw(fired, c, w, h, g, light));
      frames.emplace_back(name + "_" + std::to_string(k + 1) + ".png", outlined(gun, gun, 1.1f));
    }
    o.hidePart = -1;
    frames.emplace_back(name + "_die.png", draw(ruin, c, w, h, o));

    auto at = [&](V3 p) {  // where a point of the tank appears, in pixels right of and above the frame's middle
      V2 q = c.project(Pose{{}, side.yaw}(p));
      return V2{q.x - c.centre.x, c.centre.y - q.y};
    };
    V2 m = at(t.muzzle), ahead = at(t.muzzle + t.gunDir) - m;
    if (side.near > 0) ahead = ahead * -1;  // the game mirrors the flash on the right side
    const char* comma = muzzle.empty() ? "" : ", ";
    muzzle += comma + point(m);
    angle += comma + std::to_string(int(std::lround(std::atan2(ahead.y, ahead.x) * -180 / kPi)));
    dust += comma + point(at({t.rearTrack.x, t.rearTrack.y * (side.near > 0 ? -1.f : 1.f), t.rearTrack.z}));
    for (int k = 0; k < 2; ++k) exhaust[k] = at({t.exhaust.x, t.exhaust.y * (k ? 1 : -1), t.exhaust.z});
    if (hit.empty()) hit = point(at(t.hit)), bars = point({0, at({0, 0, t.height}).y + 25});
  }
  for (int k = 1; k <= running; ++k) {  // the hull trembles, and its exhausts puff
    const Canvas& hull = frames[7].second;
    Canvas c(hull.w(), hull.h());
    for (float pipe : {-1.f, 1.f})
      for (int puffs = 0; puffs < 2; ++puffs) {
        float age = std::fmod(float(k) / running + puffs * .5f + (pipe > 0 ? .2f : 0), 1.f), grown = (.5f + age) * size;
        V2 from = exhaust[pipe > 0];
        c.paste(puff(40, 0x4a4540, uint32_t(puffs + 3), .8f * (1 - age)),
                hull.w() * .5f + from.x + 10 * age * size - 20 * grown,
                hull.h() * .5f - from.y - 26 * age * size - 20 * grown, grown);
      }
    c.paste(hull, 0, k % 2 ? 0.f : 1.f);
    frames.emplace_back("t" + n + "_body_" + std::to_string(k) + ".png", std::move(c));
  }
  if (running) {
    Canvas barrel(frames[8].second.w(), frames[8].second.h());
    barrel.paste(frames[8].second, 0, 0);
    frames.emplace_back("t" + n + "_barrel_1.png", std::move(barrel));
  }
  out.sheet("tank/avatar/t" + n, frames);
  bool lobs = d.kind == TankKind::Artillery;
  char row[600];
  std::snprintf(
      row, sizeof row,
      "{\"location\": %d, \"img\": [{\"x\": %d, \"y\": %d}], \"wheel_pos\": [%s], \"wheel_scale\": %.1f, \"buff_pos\": "
      "%s, "
      "\"att_id\": %d, \"att_anchor\": [%s], \"att_rotation\": [%s], \"att_scale\": %.2f, \"def_anchor\": [%s]}",
      role, 530, 374, dust.c_str(), d.width / 3, bars.c_str(),
      lobs               ? 11
      : d.calibre > .08f ? 10
                         : 1,
      muzzle.c_str(), angle.c_str(), std::clamp(.65f + d.calibre * 5, .85f, 1.4f), hit.c_str());
  out.row("tank_res", n, row);
}

void tankPictures(const Recipe& r, Output& out) {
  TankDesign design = designOf(r);
  const Tank fine = buildTank(design);
  design.fine = false, design.aerials = .45f;  // longer aerials would reach into the name above the tank
  const Tank tank = buildTank(design);
  design.wreck = true;
  const Tank wreck = buildTank(design);
  showPieces(fine, tank, design, r.file, out);
  sideView(tank, r.file, out);
  int role = r.choice("role", {"attack", "burst", "defence", "support", "control"}) + 1;
  battlePieces(tank, wreck, design, r.file, role, r.number("size", 1), r.whole("running"), out);
}
}  // namespace

FamilyGroup tankFamilies() { return {{"tank", nullptr, tankPictures}}; }
