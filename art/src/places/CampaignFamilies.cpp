// The campaign's landscapes: the country of a chapter from above, and the view of a checkpoint from the ground.
#include <sstream>

#include "Family.h"
#include "drawing/Brush.h"
#include "fire/Smoke.h"
#include "places/Places.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
// ---- What both are told

// "church 4 12 90, tree -3 8": names, each with two coordinates and, if it likes, a turn in degrees.
struct Placed {
  std::string name;
  V2 at;
  float yaw = 0;
};

std::vector<Placed> placedIn(const Recipe& r, const char* word) {
  std::vector<Placed> all;
  std::istringstream list(r.text(word));
  for (std::string entry; std::getline(list, entry, ',');) {
    Placed one;
    std::istringstream words(entry);
    if (!(words >> one.name >> one.at.x >> one.at.y)) r.fault("'" + entry + "' lacks its place");
    words >> one.yaw;
    all.push_back(one);
  }
  return all;
}

struct Season {
  uint32_t grass[2], crops[3], leaves[2], earth, water;
  bool snow = false;
};

Season seasonOf(const Recipe& r) {
  constexpr Season seasons[] = {
      {{0x6c9040, 0x90a850}, {0xb0bc58, 0xd8c858, 0x907450}, {0x508030, 0x709838}, 0xc0ac84, 0x38748c},
      {{0x788c40, 0xa0a458}, {0xd8b860, 0xc09c50, 0x8c9c48}, {0x48702c, 0x688034}, 0xc8b088, 0x386c84},
      {{0x888448, 0xa89860}, {0x806044, 0xb89858, 0x988850}, {0xb87428, 0x98882c}, 0xb09870, 0x40647c},
      {{0xb09c60, 0xc8b078}, {0xd8b458, 0xa88850, 0x989050}, {0x687038, 0x808040}, 0xd8c498, 0x346884},
      {{0xc8d4e0, 0xecf0f4}, {0xd8e0e8, 0xbcc4cc, 0xe8e8e8}, {0x98908c, 0xb8bcc0}, 0x988c80, 0x3c607c, true},
  };
  return seasons[r.choice("season", {"spring", "summer", "autumn", "drought", "winter"}, 1)];
}

Solid propOf(const Recipe& r, const Season& season, const std::string& name, uint32_t seed) {
  const std::optional<Solid> thing = prop(name, seed);
  if (!thing) r.fault("there is no prop " + name);
  return season.snow && name != "ours" && name != "theirs" ? scenery::snowedOn(*thing) : *thing;
}

Solid treeOf(const Season& season, bool isFir, float height, Rng& rng) {
  const uint32_t needles = season.snow ? 0x48685c : 0x305838;
  return farTree(height, isFir, isFir ? needles : season.leaves[rng.pick(2)], rng.next());
}

float patches(V2 p, float size, uint32_t seed, int octaves = 3) {
  return cloud({p.x / size, p.y / size, .5f}, seed, octaves);
}
float distance(V2 a, V2 b) { return std::hypot(a.x - b.x, a.y - b.y); }

DrawOptions daylight() {
  DrawOptions o;
  o.samples = 2, o.exposure = .33f, o.skyLights = 8, o.keyLights = 3;
  o.key = {2.9f, 2.55f, 2.05f}, o.sky = {.56f, .66f, .84f}, o.keyFrom = {-.66f, -.4f, .6f},
  o.bounce = {.6f, .54f, .44f};
  return o;
}

void glow(Canvas& c, V2 at, float radius, float strength) {
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float light = strength * std::exp(-2.5f * distance({float(x), float(y)}, at) / radius);
    p.r = clamp01(p.r + light), p.g = clamp01(p.g + light * .5f), p.b = clamp01(p.b + light * .12f);
  });
}

// A fire at `at`, and its smoke, which leans with the wind.
void burn(Canvas& c, V2 at, float size, Rng& rng) {
  for (int i = 9; i >= 0; --i) {
    const float wide = size * (1 + .22f * i);
    c.paste(puff(int(wide), 0x302c2c + 0x050505 * i, rng.next()), at.x + size * .035f * i * i - wide / 2,
            at.y - size * (.3f + .36f * i) - wide / 2, 1, 1 - .08f * i);
  }
  for (int i = 0; i < 3; ++i) glow(c, at + V2{rng(-.2f, .2f), rng(-.25f, 0)} * size, size * .55f, .9f);
}

// ---- A chapter's country

// A line through points that bends smoothly.
struct Course {
  std::vector<V2> points;

  explicit Course(std::vector<V2> through) : points(std::move(through)) {
    for (int pass = 0; pass < 2 && points.size() > 2; ++pass) {
      std::vector<V2> finer;
      const auto at = [&](int i) { return points[std::clamp(i, 0, int(points.size()) - 1)]; };
      for (int i = 0; i < std::ssize(points) - 1; ++i)
        finer.insert(finer.end(), {at(i), (at(i) + at(i + 1)) * (9 / 16.f) - (at(i - 1) + at(i + 2)) * (1 / 16.f)});
      finer.push_back(points.back());
      points = finer;
    }
  }

  float distanceTo(V2 p) const {
    float least = 1e8f;
    for (size_t i = 1; i < points.size(); ++i) {
      const V2 along = points[i] - points[i - 1], to = p - points[i - 1];
      const V2 off = to - along * clamp01((to.x * along.x + to.y * along.y) / (along.x * along.x + along.y * along.y));
      least = std::min(least, off.x * off.x + off.y * off.y);
    }
    return std::sqrt(least);
  }
};

// The recipe speaks in pixels of the window, the land in metres. The picture goes on on both sides for wider windows.
class Country {
 public:
  explicit Country(const Recipe& r)
      : r_(r),
        season_(seasonOf(r)),
        seed_(r.seed()),
        rng_(seed_),
        sites_(inMetres("route")),
        road_(roadThrough(sites_)),
        water_(courseOf("water")),
        shore_(r.number("shore", 10) / kScale),
        mountains_(r.number("mountains", 12)),
        woods_(r.number("woods", .4f)),
        firs_(r.number("firs", .3f)) {}

  Canvas picture() {
    const V2 corner = inMetres({(kWindow + r_.w) / 2 + 40, -60});
    land_ = ground(
        {-corner.x, -corner.y - 30}, corner, 1.6f, [this](V2 p) { return height(p); },
        [this](V3 p, V3 n) { return colour(p, n); });
    for (const Placed& site : sites_) settle(site);
    for (const Placed& thing : inMetres("props")) put(thing.name, thing.at, thing.yaw);
    bridgeTheWater();
    plant(corner);
    DrawOptions o = daylight();
    o.shadowMap = 1800;
    const Camera camera = Camera::slanted(kTilt, kScale, {r_.w / 2.f, r_.h / 2.f});
    Canvas c(draw(land_, camera, r_.w, r_.h, o));
    for (const V2 fire : fires_) burn(c, camera.project({fire.x, fire.y, 4}), 17, rng_);
    c.eachPixel([](int, int, Canvas::Px& p) {  // a little faded, for the points and arrows to stand out
      const float grey = luma({p.r, p.g, p.b});
      p = {mix(p.r, grey + .1f, .2f), mix(p.g, grey + .06f, .2f), mix(p.b, grey, .2f), 1};
    });
    darkenCorners(c, .4f);
    c.grain(.014f, seed_);
    return c;
  }

 private:
  static constexpr float kWindow = 1280, kScale = 3, kTilt = 45, kSiteRadius = 27;

  V2 inMetres(V2 pixel) const {
    return V2{pixel.x - kWindow / 2, (r_.h / 2.f - pixel.y) / std::sin(kTilt * kPi / 180)} * (1 / kScale);
  }
  std::vector<Placed> inMetres(const char* word) const {
    std::vector<Placed> all = placedIn(r_, word);
    for (Placed& one : all) one.at = inMetres(one.at);
    return all;
  }
  Course courseOf(const char* word) const {
    std::vector<V2> points;
    std::istringstream numbers(r_.text(word));
    for (V2 p; numbers >> p.x >> p.y;) points.push_back(inMetres(p));
    return Course(points);
  }
  Course roadThrough(const std::vector<Placed>& sites) const {
    std::vector<V2> points{{-r_.w / kScale * .6f, sites.front().at.y + 25}};
    for (const Placed& site : sites) points.push_back(site.at);
    return Course(points);
  }

  // Metres to the nearest of each; less than nought inside it.
  float toWater(V2 p) const {
    return water_.distanceTo(p) - shore_ - std::min(shore_ * 2.4f, 44.f) * (patches(p, 24, seed_, 4) - .5f);
  }
  float toRoad(V2 p) const {
    return road_.distanceTo(p + V2{patches(p, 22, seed_ + 1, 1) - .5f, patches(p, 22, seed_ + 2, 1) - .5f} * 9) - 2;
  }
  float toSite(V2 p) const {
    float least = 1e4f;
    for (const Placed& site : sites_) least = std::min(least, distance(p, site.at + V2{0, 6}));
    return least - kSiteRadius;
  }

  float wooded(V2 p) const { return patches(p, 46, seed_ + 3) - (.68f - .36f * woods_); }  // above nought in a wood

  // The route lies level, or the scenes' points would miss their places.
  float height(V2 p) const {
    const float wild = ramp(0, 48, std::min({toSite(p), toRoad(p) - 6, toWater(p) * 1.6f}));
    const float ridges = 1 - 2.6f * std::fabs(patches(p, 62, seed_ + 4, 5) - .5f);
    return mountains_ * wild * ridges * ridges - 1.2f * ramp(1.5f, -1.5f, toWater(p));
  }

  // Strips of field between hedges.
  Rgb farmed(V2 p, Rgb meadow) const {
    const V2 turned =
        V2{.9f * p.x + .44f * p.y, .9f * p.y - .44f * p.x} + V2{1, 1} * (14 * patches(p, 70, seed_ + 5, 1));
    const float row = std::floor(turned.y / 15), across = turned.y / 15 - row;
    const float x = turned.x / 24 + lattice(int(row), 0, 0, seed_), column = std::floor(x);
    const uint32_t crop = latticeHash(int(column), int(row), 1, seed_) % 5;
    if (crop >= 3) return meadow * (crop == 3 ? .9f : 1.06f);
    if (across < .06f || x - column < .04f) return meadow * .55f;
    return mix(meadow, rgb(season_.crops[crop]), .85f) * (1 + .1f * std::sin(4.2f * (crop == 1 ? turned.x : turned.y)));
  }

  Rgb colour(V3 at, V3 normal) const {
    const V2 p{at.x, at.y};
    const float water = toWater(p), grain = .85f + .3f * patches(p, 1.2f, seed_, 2);
    if (water < 0) {
      const Rgb deep = rgb(season_.water) * (.85f + .3f * patches({p.x * .3f, p.y}, 1.2f, seed_, 2));
      return mix(deep, season_.snow ? rgb(0xb8d0dc) : deep * 1.5f + rgb(0x305040),
                 ramp(-std::min(shore_ * .7f, 9.f), 0, water));
    }
    const Rgb earth = rgb(season_.earth);
    Rgb c = mix(rgb(season_.grass[0]), rgb(season_.grass[1]), ramp(.3f, .7f, patches(p, 19, seed_ + 6, 4)));
    c = mix(c, farmed(p, c), ramp(-.02f, -.05f, wooded(p)) * ramp(9, 5, at.z) * ramp(3, 7, water));
    c = c * (1 - .3f * ramp(-.02f, .05f, wooded(p)));
    c = mix(c, rgb(0x847c74) * (.6f + .8f * patches(p, 3, seed_, 3)),
            clamp01(ramp(.86f, .68f, normal.z) + (season_.snow ? 0 : ramp(16, 26, at.z))));
    c = mix(c, rgb(0xecf0f4), ramp(30, 35, at.z) * ramp(.55f, .75f, normal.z));
    c = mix(c, earth, .7f * ramp(0, -12, toSite(p) + 16 * (patches(p, 7, seed_ + 7) - .5f)));
    if (!season_.snow) c = mix(c, earth, ramp(2.4f, .6f, water));
    const float road = toRoad(p);
    return mix(c * (1 - .3f * ramp(1.2f, .2f, road)), earth * 1.2f, ramp(.3f, -.3f, road)) * grain;
  }

  void put(const std::string& name, V2 at, float yaw, float size = 1) {
    land_.add(propOf(r_, season_, name, rng_.next()).turned(yaw),
              {.at = {at.x, at.y, std::max(0.f, height(at))}, .size = size});
  }

  // A scene's place: a landmark, and a ring of lesser things that leaves the middle to the scene's point.
  void settle(const Placed& site) {
    static const std::map<std::string, std::vector<std::string>> kinds = {
        {"village", {"church", "cottage", "cottage", "hay", "cottage"}},
        {"hamlet", {"cabin", "cabin", "hay"}},
        {"town", {"church", "house", "house", "cottage"}},
        {"ruins", {"ruin", "ruin", "ruin", "house"}},
        {"camp", {"hut", "tent", "ours", "tent", "stores"}},
        {"works", {"factory", "house", "hut", "tower"}},
        {"line", {"bunker", "gun", "trap", "bunker", "bags"}},
        {"mine", {"pithead", "cabin", "rock", "wagon"}},
        {"battle", {"giant", "wreck", "stump", "theirs", "wreck"}},
        {"fort", {"keep", "house", "bunker", "gun"}},
        {"station", {"mast", "hut", "stores", "mast", "theirs"}}};
    if (!kinds.contains(site.name)) r_.fault("there is no site " + site.name);
    const std::vector<std::string>& things = kinds.at(site.name);
    const float side = site.at.x < 0 ? -1 : 1;
    const float size =
        site.name == "line" || site.name == "battle" || site.name == "camp" ? 1.7f : 1.15f;  // or they were specks
    put(things[0], site.at + V2{side * 24, 15}, side * -18, size * 1.1f);
    for (int i = 0; i < 15; ++i) {
      const V2 at = site.at + around(65 + 21.f * i + rng_(-4, 4), i % 2 ? 19 : 28, side);
      if (toRoad(at) > 3 && toWater(at) > 4)
        put(things[1 + i % (things.size() - 1)], at, 25 + 90 * rng_.pick(2) + rng_(-12, 12), size);
    }
    if (site.name == "ruins" || site.name == "battle") fires_.push_back(site.at + V2{side * -21, 12});
  }
  static V2 around(float degrees, float radius, float side) {
    return V2{side * std::cos(degrees * kPi / 180), std::sin(degrees * kPi / 180)} * radius + V2{0, 5};
  }

  void bridgeTheWater() {
    std::optional<V2> bank;
    for (size_t i = 1; i < road_.points.size(); ++i)
      for (float t = 0; t < 1; t += .05f) {
        const V2 p = road_.points[i - 1] * (1 - t) + road_.points[i] * t;
        if (toWater(p) < 0 && !bank) bank = p;
        if (toWater(p) < 0 || !bank) continue;
        const V2 span = p - *std::exchange(bank, std::nullopt);
        put("bridge", p - span * .5f, std::atan2(span.y, span.x) * 180 / kPi,
            std::clamp(distance(span, {}) / 17, .9f, 1.6f));
      }
  }

  void plant(V2 corner) {
    for (int i = 0; i < .245f * corner.x * corner.y; ++i) {
      const V2 p{rng_(-corner.x, corner.x), rng_(-corner.y, corner.y)};
      if (wooded(p) < 0 && !rng_.chance(.025f)) continue;
      if (toSite(p) < 5 || toRoad(p) < 4 || toWater(p) < 3 || height(p) > 20) continue;
      const bool isFir = patches(p, 30, seed_ + 8, 2) + rng_(-.15f, .15f) < .2f + .6f * firs_;
      land_.add(treeOf(season_, isFir, rng_(6, 9.5f), rng_), {{p.x, p.y, height(p)}});
    }
  }

  const Recipe& r_;
  const Season season_;
  const uint32_t seed_;
  Rng rng_;
  const std::vector<Placed> sites_;
  const Course road_, water_;
  const float shore_, mountains_, woods_, firs_;
  Solid land_;
  std::vector<V2> fires_;
};

// ---- A checkpoint's view: x runs to the right and y away; the eye stands 17 metres before the origin.

struct Sky {
  uint32_t top, horizon, clouds;
  Rgb sun;
  float exposure;
};

Canvas view(const Recipe& r) {
  constexpr Sky skies[] = {{0x4c84bc, 0xd0dce0, 0xfcf8f0, {2.9f, 2.6f, 2.1f}, .40f},
                           {0x546890, 0xfcc888, 0xf8d8b8, {3.4f, 2.3f, 1.3f}, .38f},
                           {0x68747c, 0xc4c8c4, 0x909498, {2, 2, 2}, .40f},
                           {0x0c1830, 0x40587c, 0x506080, {1.1f, 1.5f, 2.6f}, .20f},
                           {0x301c1c, 0xe07830, 0x483030, {3.4f, 1.7f, .8f}, .30f}};
  const Sky sky = skies[r.choice("sky", {"day", "dawn", "grey", "night", "fire"})];
  const Season season = seasonOf(r);
  const uint32_t seed = r.seed();
  enum { Meadow, Corn, Mud, Paved, Marsh };
  const int soil = r.choice("soil", {"meadow", "corn", "mud", "paved", "marsh"});
  const float river = r.number("river"), hills = r.number("hills", 7), firs = r.number("firs", .3f);
  const auto height = [&](V2 p) {
    return hills * ramp(22, 75, p.y) * 2 * patches(p, 26, seed, 4) -
           .5f * ramp(river + 1, river - 1, std::fabs(p.x + .25f * p.y - 3)) * (river > 0);
  };
  const auto colour = [&](V3 at, V3) {
    const V2 p{at.x, at.y};
    const float blotch = patches(p, 5, seed + 1, 4), grain = .7f + .6f * patches(p, .3f, seed, 2);
    if (at.z < -.3f || (soil == Marsh && p.y < 26 && blotch < .5f))
      return mix(rgb(season.water), rgb(sky.horizon), .45f * patches({p.x * .25f, p.y}, .5f, seed));
    Rgb c = mix(rgb(season.grass[0]), rgb(season.grass[1]), ramp(.35f, .65f, blotch));
    if (soil == Corn) c = mix(rgb(season.crops[0]), c, ramp(26, 32, p.y));
    if (soil == Mud) c = mix(rgb(0x6c5840), c, ramp(.45f, .7f, blotch));
    if (soil == Paved) return mix(rgb(0x88847c), rgb(0xa09480), blotch) * grain;
    const float aside = std::fabs(p.y - 1.1f * p.x) * .67f + blotch;  // a track, with its two ruts
    if (river == 0)
      c = mix(c, rgb(season.earth) * (.7f + .3f * ramp(.1f, .5f, std::fabs(aside - 1.7f))),
              .85f * ramp(3.2f, 2.6f, aside));
    return c * grain;
  };

  Rng rng(seed);
  Solid land = ground({-62, -12}, {62, 80}, 1, height, colour);
  const Solid kinds[] = {propOf(r, season, season.snow ? "stump" : "tree", seed), propOf(r, season, "fir", seed)};
  for (int i = r.whole("trees", 70); i > 0; --i) {
    const V2 p{rng(-55, 55), rng(34, 72)};
    land.add(kinds[rng.chance(firs)], {.at = {p.x, p.y, height(p)}, .yaw = rng(0, 360), .size = rng(.45f, .8f)});
  }
  for (const Placed& thing : placedIn(r, "props"))
    land.add(propOf(r, season, thing.name, rng.next()).posed({{thing.at.x, thing.at.y, height(thing.at)}, thing.yaw}),
             {});

  const Camera camera = Camera::lens({0, -17, 4.2f}, {0, 0, 2.7f}, r.w * 1.02f, {r.w / 2.f, r.h / 2.f});
  DrawOptions o = daylight();
  o.samples = 3, o.shadowMap = 900, o.key = sky.sun, o.exposure = sky.exposure;
  Canvas c(r.w, r.h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    Rgb k = mix(rgb(sky.top), rgb(sky.horizon), ramp(-.1f, .42f, float(y) / r.h));
    k = mix(k, rgb(sky.clouds), .8f * ramp(.48f, .7f, patches({float(x), y * 3.2f}, r.w * .25f, seed, 5)));
    p = {toScreen(k.x), toScreen(k.y), toScreen(k.z), 1};
  });
  c.paste(Canvas(draw(land, camera, r.w, r.h, o)), 0, 0);
  for (const Placed& fire : placedIn(r, "fires"))
    burn(c, camera.project({fire.at.x, fire.at.y, fire.name == "high" ? 5.f : 2.f}), r.w * 2.6f / (fire.at.y + 24),
         rng);
  darkenCorners(c, .35f);
  return c;
}
}  // namespace

FamilyGroup campaignFamilies() {
  return {{"country", [](const Recipe& r) { return Country(r).picture(); }}, {"view", view}};
}
