/*
 * Paints the pictures of the campaign: a country seen aslant from above, and a view from the
 * ground towards the horizon. A recipe's season and seed decide colours and noise, and shape,
 * colour and planting ask the same distance functions, so that water, roads and woods agree
 * between them. Country gathers ground, sites, props, bridges and trees in one solid, draws it,
 * then paints fires and fading on the canvas. View furnishes a new Landscape for each request and
 * gives it back as one picture or as planes for a moving scene. Both keep a reference to the
 * recipe, which has to outlive them.
 */
#include "places/CampaignFamilies.h"

#include <sstream>

#include "Family.h"
#include "drawing/Brush.h"
#include "drawing/Develop.h"
#include "fire/Flames.h"
#include "fire/Smoke.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "places/Scenery.h"

namespace {
// ---- What a chapter's country and a checkpoint's view have in common

struct Season {
  // The two grass colours are blended by noise, the crops are picked by the number of a field, and
  // the leaves by the seed of a tree.
  uint32_t grass[2], crops[3], leaves[2], earth, water, air;
  bool snow = false;
};

// The rows stand in the order of the names in the choice below, which gives an index into them.
Season seasonOf(const Recipe& r) {
  constexpr Season seasons[] = {
      {{0x6c9040, 0x90a850}, {0xb0bc58, 0xd8c858, 0x907450}, {0x508030, 0x709838}, 0xc0ac84, 0x38748c, 0x5c6848},
      {{0x788c40, 0xa0a458}, {0xd8b860, 0xc09c50, 0x8c9c48}, {0x48702c, 0x688034}, 0xc8b088, 0x386c84, 0x5c6844},
      {{0x888448, 0xa89860}, {0x806044, 0xb89858, 0x988850}, {0x94642c, 0x847c34}, 0xb09870, 0x40647c, 0x6c5c44},
      {{0xb09c60, 0xc8b078}, {0xd8b458, 0xa88850, 0x989050}, {0x687038, 0x808040}, 0xd8c498, 0x346884, 0x907c58},
      {{0xc8d4e0, 0xecf0f4}, {0xd8e0e8, 0xbcc4cc, 0xe8e8e8}, {0x98908c, 0xb8bcc0}, 0x988c80, 0x3c607c, 0x8c98a4, true},
  };
  return seasons[r.choice("season", {"spring", "summer", "autumn", "drought", "winter"}, 1)];
}

// The next line opens the optional, so the fault for an unknown name has to leave the function. In
// winter everything but the tanks, ours and theirs, is covered with snow.
Solid propOf(const Recipe& r, const Season& season, const std::string& name, uint32_t seed) {
  const std::optional<Solid> thing = prop(name, seed);
  if (!thing) r.fault("there is no prop " + name);
  return season.snow && name != "ours" && name != "theirs" ? scenery::snowedOn(*thing) : *thing;
}

// In winter the leaves are as grey as twigs: from afar the crowns look bare.
Solid treeOf(const Season& season, bool isFir, float height, float detail, uint32_t seed) {
  const Solid tree =
      isFir ? scenery::fir(height, seed, detail) : scenery::leafyTree(height, season.leaves[seed % 2], seed, detail);
  return season.snow ? scenery::snowedOn(tree) : tree;
}

float patches(V2 p, float size, uint32_t seed, int octaves = 3) {
  return cloud({p.x / size, p.y / size, .5f}, seed, octaves);
}
float distance(V2 a, V2 b) { return std::hypot(a.x - b.x, a.y - b.y); }

// Both kinds of picture start from this light and then set their own exposure; a view also changes
// the sun and the sky.
DrawOptions daylight() {
  DrawOptions o;
  o.samples = 2, o.exposure = .33f, o.skyLights = 8, o.keyLights = 3;
  o.key = {3.7f, 3.15f, 2.35f}, o.sky = {.5f, .62f, .86f}, o.keyFrom = {-.7f, -.42f, .46f},
  o.bounce = {.36f, .34f, .3f};
  return o;
}

// Strips of field between hedges.
struct Field {
  V2 at;          // within it, in metres
  float hedge;    // metres to the nearest one
  uint32_t crop;  // from 3 on it lies fallow
};

// Returns the field around a point, worked out from the point alone, so that nothing has to be
// stored and the colour, the hedges and the trees find the same borders.
Field fieldAt(V2 p, uint32_t seed) {
  constexpr float kWide = 30, kDeep = 19;
  // This turns the fields by about 26 degrees and hardly changes lengths, so metres stay metres.
  // The broad noise then bends the borders.
  const V2 turned = V2{.9f * p.x + .44f * p.y, .9f * p.y - .44f * p.x} + V2{1, 1} * (14 * patches(p, 70, seed + 5, 1));
  // Each row is shifted by an amount of its own, so that the cross hedges of neighbouring rows do
  // not line up. For turned = {40, 25} and a shift of .5, row is 1 and x is 1.83; the point lies
  // at {25, 6} in its field and 5 metres from the nearest hedge.
  const float row = std::floor(turned.y / kDeep), x = turned.x / kWide + lattice(int(row), 0, 0, seed);
  const V2 at{(x - std::floor(x)) * kWide, turned.y - row * kDeep};
  return {at, std::min({at.x, at.y, kWide - at.x, kDeep - at.y}),
          latticeHash(int(std::floor(x)), int(row), 1, seed) % 5};
}

Rgb farmed(const Season& season, V2 p, Rgb meadow, uint32_t seed) {
  const Field field = fieldAt(p, seed);
  const Rgb rim = meadow * .6f;
  // This must return before season.crops is read, which has only three entries. Of the five
  // numbers a field can have, 3 and 4 are fallow.
  if (field.crop >= 3) return mix(rim, meadow * (field.crop == 3 ? .9f : 1.06f), ramp(.2f, 1.2f, field.hedge));
  // Furrows are 1.5 metres apart (2 pi / 4.2), and those of crop 1 run across those of the others.
  const float furrow = std::sin(4.2f * (field.crop == 1 ? field.at.x : field.at.y));
  const float ripe = .8f + .4f * patches(p, 9, seed + 10);
  return mix(rim, mix(meadow, rgb(season.crops[field.crop]), .7f) * (ripe + .08f * furrow),
             ramp(.5f, 1.1f, field.hedge));
}

// Light is added and not mixed, red most and blue least. At `radius` it has fallen to e^-2.5,
// about 8 hundredths of its strength, but the whole canvas is visited.
void glow(Canvas& c, V2 at, float radius, float strength) {
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float light = strength * std::exp(-2.5f * distance({float(x), float(y)}, at) / radius);
    p.r = clamp01(p.r + light), p.g = clamp01(p.g + light * .5f), p.b = clamp01(p.b + light * .12f);
  });
}

// A fire at `at`, and its smoke, which leans with the wind.
void burn(Canvas& c, V2 at, float size, Rng& rng) {
  // Smoke is painted from the top down, so that the dark, dense puffs at the fire cover the thin
  // ones. The sideways shift grows with the square of i, to about 2.8 sizes at the top, which
  // bends the plume; its opacity falls there to .28.
  for (int i = 9; i >= 0; --i) {
    const float wide = size * (1 + .22f * i);
    c.paste(puff(int(wide), 0x302c2c + 0x050505 * i, rng.next()), at.x + size * .035f * i * i - wide / 2,
            at.y - size * (.3f + .36f * i) - wide / 2, 1, 1 - .08f * i);
  }
  // The glow comes after the smoke, to light it from below, and before the flames, whose own
  // colours it would wash out.
  glow(c, at, size * .8f, .6f);
  const Canvas flames = blaze(int(size * 1.1f), int(size * 1.5f), rng(), rng.next());
  c.paste(flames, at.x - flames.w() * .5f, at.y - flames.h() * .75f);
}

// ---- A chapter's country

// A line through points that bends smoothly.
struct Course {
  std::vector<V2> points;

  // Each pass keeps the points and sets a new one between each two, weighted 9/16 for the near
  // pair and -1/16 for the outer one: between 4 and 4, with 0 on both outer sides, it lies at 4.5,
  // so the line bulges as a bend does. Five points become 9 and then 17. Two points stay a
  // straight line.
  explicit Course(std::vector<V2> through) : points(std::move(through)) {
    for (int pass = 0; pass < 2 && points.size() > 2; ++pass) {
      std::vector<V2> finer;
      // Beyond either end the end point is used again, so that the first and last stretch have
      // their four points too.
      const auto at = [&](int i) { return points[std::clamp(i, 0, int(points.size()) - 1)]; };
      for (int i = 0; i < std::ssize(points) - 1; ++i)
        finer.insert(finer.end(), {at(i), (at(i) + at(i + 1)) * (9 / 16.f) - (at(i - 1) + at(i + 2)) * (1 / 16.f)});
      finer.push_back(points.back());
      points = finer;
    }
  }

  // Without at least two points the result is 10000 metres. So a country with no water counts as
  // far from it everywhere, and no caller needs a test for that.
  float distanceTo(V2 p) const {
    float least = 1e8f;
    for (size_t i = 1; i < points.size(); ++i) {
      const V2 along = points[i] - points[i - 1], to = p - points[i - 1];
      // The clamp keeps the nearest place within the stretch and off the endless line through it.
      // Squares are compared, and the root is taken once at the end.
      const V2 off = to - along * clamp01((to.x * along.x + to.y * along.y) / (along.x * along.x + along.y * along.y));
      least = std::min(least, off.x * off.x + off.y * off.y);
    }
    return std::sqrt(least);
  }
};

// The land on the map of a chapter or of the expedition. Its recipe tells places in pixels of a window 1280 wide; here
// they are metres. The picture goes on to both sides, for wider windows.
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
    // The upper right corner of the picture with a margin of 40 and 60 pixels, in metres; the
    // other sides mirror it. A picture of 1280 by 720 gives about {227, 198}. The ground goes 30
    // metres farther to the front.
    const V2 corner = inMetres({(kWindow + r_.w) / 2 + 40, -60});
    land_ = ground(
        {-corner.x, -corner.y - 30}, corner, 1.6f, [this](V2 p) { return height(p); },
        [this](V3 p, V3 n) { return colour(p, n); });
    // settle also fills fires_, which is used after the drawing. From here to plant, the steps
    // draw on rng_ in turn, so changing their order changes the whole country.
    for (const Placed& site : sites_) settle(site);
    for (const Placed& thing : inMetres("props")) put(thing.name, thing.at, thing.yaw, thing.size);
    bridgeTheWater();
    plant(corner);
    DrawOptions o = daylight();
    o.shadowMap = 1800, o.exposure = .38f;
    o.air = [this](Rgb seen, V3 at) {  // clouds throw their shadows
      const float shaded = ramp(.44f, .58f, patches({at.x, at.y * 1.4f}, 150, seed_ + 11, 4));
      return seen * mix(Rgb{1, 1, 1}, Rgb{.46f, .52f, .62f}, shaded);
    };
    // Tilt, scale and middle match inMetres. Only so does a site on level ground appear at the
    // pixel that its recipe names.
    const Camera camera = Camera::slanted(kTilt, kScale, {r_.w / 2.f, r_.h / 2.f});
    Canvas c(draw(land_, camera, r_.w, r_.h, o));
    for (const V2 fire : fires_) burn(c, camera.project({fire.x, fire.y, 4}), 17, rng_);
    const auto air = [&](int shift) { return (season_.air >> shift & 255) / 255.f; };
    c.eachPixel([&](int x, int y, Canvas::Px& p) {  // the land fades far from the road, which has to stand out
      // The picture may be wider than the window, so x is moved first: in one 1600 wide, the left
      // edge is x = -160 of the window.
      const V2 at = inMetres({x + (kWindow - r_.w) / 2.f, float(y)});
      // Nothing fades within 8 metres of the road, and the effect is full from 60 on. The grey is
      // taken before p changes, as the three channels share it.
      const float wild = ramp(8, 60, std::min(road_.distanceTo(at), toSite(at) + 16)), grey = luma({p.r, p.g, p.b});
      p = {mix(p.r, grey + .1f, .2f), mix(p.g, grey + .06f, .2f), mix(p.b, grey, .2f), 1};
      p = {mix(p.r, air(16), .4f * wild), mix(p.g, air(8), .4f * wild), mix(p.b, air(0), .4f * wild), 1};
    });
    darkenCorners(c, .4f);
    c.grain(.014f, seed_);
    return c;
  }

 private:
  static constexpr float kWindow = 1280, kScale = 3, kTilt = 45, kSiteRadius = 27;

  // Pixels count downwards and y goes away from the eye, hence the turned sign. Slanted ground
  // looks shorter by sin(45), which the division undoes: with a height of 720, pixel {940, 260}
  // becomes {100, 47}.
  V2 inMetres(V2 pixel) const {
    return V2{pixel.x - kWindow / 2, (r_.h / 2.f - pixel.y) / std::sin(radians(kTilt))} * (1 / kScale);
  }
  std::vector<Placed> inMetres(const char* word) const {
    std::vector<Placed> all = placedIn(r_, word);
    for (Placed& one : all) one.at = inMetres(one.at);
    return all;
  }
  // Reads pairs of numbers until they end; a last number without a partner is dropped.
  Course courseOf(const char* word) const {
    std::vector<V2> points;
    std::istringstream numbers(r_.text(word));
    for (V2 p; numbers >> p.x >> p.y;) points.push_back(inMetres(p));
    return Course(points);
  }
  Course roadThrough(const std::vector<Placed>& sites) const {
    if (sites.empty()) r_.fault("a country needs a route=");
    // The road comes in from beyond the left edge: for a width of 1280 it starts at -256 metres,
    // while the edge is at -213.
    std::vector<V2> points{{-r_.w / kScale * .6f, sites.front().at.y + 25}};
    for (const Placed& site : sites) points.push_back(site.at);
    return Course(points);
  }

  // Metres to the nearest water, road and site; less than nought inside them.
  float toWater(V2 p) const {
    // shore_ is half the width of the water. The noise moves the bank in or out by up to 1.2 times
    // that, but by no more than 22 metres.
    return water_.distanceTo(p) - shore_ - std::min(shore_ * 2.4f, 44.f) * (patches(p, 24, seed_, 4) - .5f);
  }
  float toRoad(V2 p) const {
    // The point is shifted before it is measured, by up to 4.5 metres each way, so the road strays
    // from its course and keeps its width of 4 metres.
    return road_.distanceTo(p + V2{patches(p, 22, seed_ + 1, 1) - .5f, patches(p, 22, seed_ + 2, 1) - .5f} * 9) - 2;
  }
  float toSite(V2 p) const {
    float least = 1e4f;
    for (const Placed& site : sites_) least = std::min(least, distance(p, site.at + V2{0, 6}));
    return least - kSiteRadius;
  }

  // More woods lower the threshold: woods=0 needs noise above .68, the usual .4 needs .536, and 1
  // needs .32.
  float wooded(V2 p) const { return patches(p, 46, seed_ + 3) - (.68f - .36f * woods_); }  // above nought in a wood

  // The land is level along the route, or its sites would not lie under the points that the game puts there.
  float height(V2 p) const {
    // 0 at a site, within 6 metres of the road's edge and at the water, and 1 from 48 metres on;
    // for water from 30, as its distance counts 1.6 times.
    const float wild = ramp(0, 48, std::min({toSite(p), toRoad(p) - 6, toWater(p) * 1.6f}));
    // The value peaks at 1 where the noise crosses .5, which draws long crests and no round hills.
    // Squaring it makes them sharper: at noise .7 it is .48, and .23 after squaring.
    const float ridges = 1 - 2.6f * std::fabs(patches(p, 62, seed_ + 4, 4) - .5f);
    return mountains_ * wild * ridges * ridges - 1.2f * ramp(1.5f, -1.5f, toWater(p));
  }

  bool isHedge(V2 p) const {
    return fieldAt(p, seed_).hedge < 1 && height(p) < 6 && patches(p, 40, seed_ + 9, 2) > .44f;
  }

  // The land is painted in layers: meadow, fields, the floor of woods, rock, snow on heights,
  // trodden earth, banks, and the road last, so that nothing hides it. Ramps multiplied together
  // act as conditions that must all hold.
  Rgb colour(V3 at, V3 normal) const {
    const V2 p{at.x, at.y};
    const float water = toWater(p), grain = .85f + .3f * patches(p, 1.2f, seed_, 2);
    if (water < 0) {
      const float waves = patches({p.x * .3f, p.y}, 1.2f, seed_, 2), wind = patches(p, 34, seed_ + 12, 4);
      const Rgb deep = mix(rgb(season_.water), rgb(0x2c4438), .55f) * (.5f + .35f * waves + .7f * ramp(.4f, .7f, wind));
      return mix(deep, season_.snow ? rgb(0xb8d0dc) : deep * 1.3f + rgb(0x303c28),
                 ramp(-std::min(shore_ * .5f, 7.f), 0, water));
    }
    const Rgb earth = rgb(season_.earth);
    Rgb c = mix(rgb(season_.grass[0]), rgb(season_.grass[1]), ramp(.3f, .7f, patches(p, 19, seed_ + 6, 4)));
    c = mix(c, Rgb{1, .95f, .8f} * luma(c), .25f);
    c = mix(c, farmed(season_, p, c, seed_), ramp(-.02f, -.05f, wooded(p)) * ramp(9, 5, at.z) * ramp(3, 7, water));
    c = c * (1 - .3f * ramp(-.02f, .05f, wooded(p)));
    // Rock shows where the slope is steeper than about 31 degrees, and fully from 47. Height alone
    // also bares it from 16 metres on, but not in winter, when the tops stay white.
    c = mix(c, rgb(0x8c8880) * (.65f + .7f * patches({p.x + at.z, p.y * .4f + 2 * at.z}, 7, seed_, 4)),
            clamp01(ramp(.86f, .68f, normal.z) + (season_.snow ? 0 : ramp(16, 26, at.z))));
    c = mix(c, rgb(0xecf0f4), ramp(22, 38, at.z) * ramp(.45f, .8f, normal.z));
    c = mix(c, earth, .7f * ramp(0, -12, toSite(p) + 16 * (patches(p, 7, seed_ + 7) - .5f)));
    if (!season_.snow) c = mix(c, earth, ramp(2.4f, .6f, water));
    // toRoad is -2 in the middle of the road, so a rut at -.9 lies 1.1 metres from it, on both
    // sides.
    const float road = toRoad(p), rut = ramp(.55f, .2f, std::fabs(road + .9f));
    c = mix(c * (1 - .35f * ramp(2, .3f, road)), earth * (1.1f - .3f * rut), ramp(.4f, -.3f, road));
    return c * grain * (.8f + .4f * patches(p, 5, seed_ + 13));
  }

  // max keeps things from sinking into the river's bed, which lies below nought; so a bridge
  // stands at the level of its banks.
  void put(const std::string& name, V2 at, float yaw, float size = 1) {
    land_.add(propOf(r_, season_, name, rng_.next()).turned(yaw),
              {.at = {at.x, at.y, std::max(0.f, height(at))}, .size = size});
  }

  // Builds a site of the route: a landmark, and a ring of lesser things. The game puts a point to tap in its middle.
  void settle(const Placed& site) {
    // The first thing of a kind is its landmark and the rest take turns around it. A kind needs at
    // least two, as the ring divides by the number of the rest.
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
    // Sites left of the middle are mirrored, which puts each landmark on the outer side and its
    // fire on the inner.
    const float side = site.at.x < 0 ? -1 : 1;
    // Small things are drawn larger, or one would see only specks.
    const float size = site.name == "line" || site.name == "battle" || site.name == "camp" ? 1.7f : 1.15f;
    put(things[0], site.at + V2{side * 24, 15}, side * -18, size * 1.1f);
    for (int i = 0; i < 15; ++i) {
      // Fifteen steps of 21 degrees from 65 end at 359, which leaves a gap where the landmark
      // stands. Odd steps lie nearer, at 19 metres. Spots on the road or at the water stay empty.
      const V2 at = site.at + around(65 + 21.f * i + rng_(-4, 4), i % 2 ? 19 : 28, side);
      if (toRoad(at) > 3 && toWater(at) > 4)
        put(things[1 + i % (things.size() - 1)], at, 25 + 90 * rng_.pick(2) + rng_(-12, 12), size);
    }
    if (site.name == "ruins" || site.name == "battle") fires_.push_back(site.at + V2{side * -21, 12});
  }
  static V2 around(float degrees, float radius, float side) {
    return V2{side * std::cos(radians(degrees)), std::sin(radians(degrees))} * radius + V2{0, 5};
  }

  // Walks along the road in twentieths of each stretch. The first wet point is kept as the bank;
  // the first dry one after it ends the span, and emptying `bank` makes ready for the next
  // crossing. A road that ends in water gets no bridge there.
  void bridgeTheWater() {
    std::optional<V2> bank;
    for (size_t i = 1; i < road_.points.size(); ++i)
      for (float t = 0; t < 1; t += .05f) {
        const V2 p = road_.points[i - 1] * (1 - t) + road_.points[i] * t;
        if (toWater(p) < 0 && !bank) bank = p;
        if (toWater(p) < 0 || !bank) continue;
        const V2 span = p - *std::exchange(bank, std::nullopt);
        // A span of 17 metres gives size 1, with limits at .9 and 1.6.
        put("bridge", p - span * .5f, std::atan2(span.y, span.x) * 180 / kPi,
            std::clamp(distance(span, {}) / 17, .9f, 1.6f));
      }
  }

  // Trees are smaller along the edges of woods, and in hedges.
  void plant(V2 corner) {
    constexpr int kKinds = 9;
    std::vector<Solid> leafy, firs;
    // Trees are made with height 1, so that the pose's size is their height in metres. The list
    // below points into these vectors, so they must not grow after this loop and must live until
    // the trees are added.
    for (uint32_t i = 0; i < kKinds; ++i)
      leafy.push_back(treeOf(season_, false, 1, .04f, seed_ + i)),
          firs.push_back(treeOf(season_, true, 1, .09f, seed_ + i));
    std::vector<std::pair<const Solid*, Pose>> trees;
    // The area planted is 4 * corner.x * corner.y, so this is one try for about 13 square metres,
    // most of which the tests below may turn down.
    for (int i = 0; i < .3f * corner.x * corner.y; ++i) {
      const V2 p{rng_(-corner.x, corner.x), rng_(-corner.y, corner.y)};
      const float within = wooded(p);
      const bool isBank = toWater(p) < 7;
      // Outside a wood a tree stands for certain in a hedge, with a chance of one in five by the
      // water, and of 12 in 1000 in the open.
      if (within < 0 && !rng_.chance(isHedge(p) ? 1 : isBank ? .2f : .012f)) continue;
      if (toSite(p) < 5 || toRoad(p) < 4 || toWater(p) < 3 || height(p) > 20) continue;
      // Broad noise sorts the firs into groves and the random part blurs their borders. With
      // firs=.3 the limit is .38.
      const bool isFir = patches(p, 30, seed_ + 8, 2) + rng_(-.15f, .15f) < .2f + .6f * firs_;
      const float tall = rng_(7, 11) * mix(.5f, 1.f, ramp(-.01f, .03f, within));
      trees.push_back({&(isFir ? firs : leafy)[rng_.pick(kKinds)], {{p.x, p.y, height(p)}, rng_(0, 360), 0, 0, tall}});
    }
    land_.add(trees);
  }

  // Members are set up in the order of these lines: road_ is built from sites_, and both use r_,
  // so they may not be moved before what they need.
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
  float high = .42f;  // how high the sun stands
  float clear = 300;  // how far one sees, in metres
};

class View {
 public:
  explicit View(const Recipe& r)
      : r_(r),
        sky_(kSkies[r.choice("sky", {"day", "dawn", "grey", "night", "fire", "morning", "evening", "storm"})]),
        season_(seasonOf(r)),
        seed_(r.seed()),
        soil_(Soil(r.choice("soil", {"meadow", "corn", "mud", "paved", "marsh", "fields"}))),
        river_(r.number("river")),
        hills_(r.number("hills", 7)),
        firs_(r.number("firs", .3f)),
        trees_(r.number("trees", 70)),
        slope_(r.number("slope", 1.1f)),
        lane_(r.number("lane")),
        size_(r.number("size", 1)),
        eye_{0, -17, r.number("eye", 3)},
        craters_(placedIn(r, "craters")) {}

  DrawOptions light() const {
    DrawOptions o = daylight();
    o.key = sky_.sun * 1.25f, o.sky = o.sky * .85f, o.exposure = sky_.exposure, o.keyFrom = {-.75f, -.4f, sky_.high};
    return o;
  }

  Canvas picture() {
    const Camera camera = seenBy();
    Rng rng(seed_);
    // The inner function is called after this one has returned, so it has to copy from and to;
    // camera and rng live as long as picture does.
    const auto burning = [&](float from, float to) {
      return [&, from, to](Canvas& c) {
        for (const MovingView::Fire& fire : fires(camera, from, to)) burn(c, fire.at, fire.size, rng);
      };
    };
    const float veil = kVeil + eye_.y;
    Weather hazy = weather();
    // Fires beyond the veil are painted by the landscape while it draws, so nearer things can
    // cover them. Those before it are added to the finished picture. One range ends where the
    // other begins, so no fire is painted twice.
    if (r_.has("fires")) hazy.veil = burning(veil, kFarthestFire);
    Canvas c = furnished(camera).picture(r_.w, r_.h, hazy, light());
    burning(-kFarthestFire, veil)(c);
    develop(c);
    return c;
  }

  MovingView inPlanes(int count) {
    const Camera camera = seenBy();
    // Fires are handed out with their places and sizes and are not painted here.
    MovingView seen{{}, fires(camera)};
    for (Landscape::Plane& plane : furnished(camera).planes(r_.w, r_.h, weather(), light(), count)) {
      develop(plane.picture);
      // plane.away counts from the eye, so the eye's y is added to get a place on the ground.
      seen.planes.push_back({std::move(plane.picture), footAt(camera, eye_.y + plane.away)});
    }
    return seen;
  }

 private:
  Camera seenBy() const {
    const float w = r_.w, h = r_.h, lens = w * r_.number("lens", 1.02f);
    // The eye looks almost level, .1 metre down over 17. The horizon is set by shifting the
    // picture's middle, not by tilting the eye.
    return Camera::lens(eye_, {0, 0, eye_.z - .1f}, lens, {w / 2, h * r_.number("horizon", .5f)});
  }
  Weather weather() const {
    // Smaller things mean a look from higher up, so sight reaches farther: at size .5 and clear
    // 300 it is 600 metres.
    return {rgb(sky_.top), rgb(sky_.horizon), rgb(sky_.clouds), sky_.sun * .3f, {0, .2f}, 0, sky_.clear / size_};
  }
  // How far down the picture the ground at `y` lies, on the average.
  float footAt(const Camera& camera, float y) const {
    // Nine points across are averaged, from .6 of the distance on the left to .6 on the right, so
    // that a single hill does not decide the result.
    constexpr int kLooks = 9;
    float sum = 0;
    for (int i = 0; i < kLooks; ++i) {
      const V2 at{(i - kLooks / 2) * .15f * (y - eye_.y), y};
      sum += camera.project({at.x, at.y, height(at)}).y;
    }
    return sum / kLooks;
  }
  static constexpr float kFarthestFire = 1000;  // metres
  std::vector<MovingView::Fire> fires(const Camera& camera, float from = -kFarthestFire,
                                      float to = kFarthestFire) const {
    std::vector<MovingView::Fire> all;
    for (const Placed& fire : placedIn(r_, "fires")) {
      if (fire.at.y < from || fire.at.y >= to) continue;
      const V2 at = camera.project({fire.at.x, fire.at.y, height(fire.at) + (fire.name == "high" ? 5 : 2) * size_});
      // y + 24 is the distance from the eye plus 7 metres, which holds back the size of fires
      // close by.
      all.push_back({at, footAt(camera, fire.at.y), 2.55f * size_ * camera.scale / (fire.at.y + 24)});
    }
    return all;
  }

  Landscape furnished(const Camera& camera) const {
    Landscape land(
        camera,
        {[this](V2 p) { return height(p); }, [this](V3 p) { return soil(p); }, [this](V2 p) { return grass(p); }},
        seed_);
    land.plantWoods([this](float detail, uint32_t seed) { return tree(detail, seed); }, trees_ / 160);
    // The generator starts from the seed at each call, so picture and inPlanes get the same props
    // and hedges. The landscape's functions point to this View and must not be used after it is
    // gone.
    Rng rng(seed_);
    for (const Placed& thing : placedIn(r_, "props"))
      land.put(propOf(r_, season_, thing.name, rng.next()), thing.at, thing.yaw,
               thing.size * size_ * lifeSize(thing.name), thing.lift);
    if (soil_ == Fields) growHedges(land, rng);

    for (const Placed& fire : placedIn(r_, "fires"))
      land.light({fire.at.x, fire.at.y, height(fire.at) + 1.5f * size_}, {2.6f, 1.1f, .4f}, 4 * size_);
    return land;
  }

  // The order is that of the words in the constructor, whose index is cast to this type; the skies
  // below depend on their words in the same way.
  enum Soil { Meadow, Corn, Mud, Paved, Marsh, Fields };
  static constexpr Sky kSkies[] = {{0x4c84bc, 0xd0dce0, 0xfcf8f0, {2.9f, 2.6f, 2.1f}, .40f},
                                   {0x546890, 0xfcc888, 0xf8d8b8, {3.4f, 2.3f, 1.3f}, .38f},
                                   {0x68747c, 0xc4c8c4, 0x909498, {2, 2, 2}, .40f},
                                   {0x0c1830, 0x40587c, 0x506080, {1.1f, 1.5f, 2.6f}, .20f},
                                   {0x301c1c, 0xe07830, 0x483030, {3.4f, 1.7f, .8f}, .38f},
                                   {0x5484a8, 0xc8d8e0, 0xe4ecf0, {2.5f, 2.3f, 2}, .38f, .3f, 75},
                                   {0x1c3864, 0xd88c40, 0xa06448, {3.8f, 2, .8f}, .34f, .22f},
                                   {0x28343c, 0x7c8c88, 0x3c484c, {3, 2.7f, 1.8f}, .38f, .5f, 200}};

  // How wet the ground is: 1 in a puddle, a river or a marsh, less on the earth around.
  float wet(V2 p) const {
    if (soil_ == Paved || toCrater(p) < 2) return 0;
    // A puddle is where lumps lies below puddles(), the same level at which height cuts the ground
    // flat, so the wet colour and the flat surface coincide.
    return std::max(ramp(puddles() + .02f, puddles() - .002f, lumps(p)), ramp(1, -.5f, toRiver(p)));
  }
  // On common ground the lumps go down to about -.125, so water at -.12 hardly shows outside the
  // ruts, which are .1 deeper. In a marsh it stands at -.02, almost the mean level.
  float puddles() const { return soil_ == Marsh ? -.02f : soil_ == Mud ? -.08f : -.12f; }  // how high their water is
  float toRiver(V2 p) const { return river_ > 0 ? std::fabs(p.x + .25f * p.y - 3) - river_ : 99; }
  // Metres from the middle of a track, which has two ruts.
  float aside(V2 p) const { return std::fabs(p.y - lane_ - slope_ * p.x) * .67f + patches(p, 5, seed_ + 1, 2) - .5f; }
  float lumps(V2 p) const {
    if (soil_ == Paved) return 0;
    const float rough = soil_ == Mud ? .4f : .25f, rut = river_ > 0 ? 0 : ramp(.5f, .1f, std::fabs(aside(p) - 1.5f));
    return rough * (patches(p, 3.2f, seed_ + 2, 4) - .5f) - .10f * rut;
  }
  float height(V2 p) const {
    // Hills begin at 25 metres and are full at 150, so the ground near the eye stays as the
    // recipe's places expect it.
    return std::max(lumps(p), puddles()) + hills_ * ramp(25, 150, p.y) * 2.4f * patches(p, 70, seed_, 3) -
           .5f * ramp(1.5f, 0, toRiver(p)) + dug(p) +
           (eye_.z - 3) * ramp(60, 230, p.y);  // far land rises with the eye, or a gap would show beneath the sky
  }
  float toCrater(V2 p) const {  // 1 on the rim of the nearest crater
    // 9 means that no crater is near, and dry tests for it. Distances are in radii of 2.4 metres
    // times the size.
    float least = 9;
    for (const Placed& one : craters_) least = std::min(least, distance(p, one.at) / (2.4f * one.size));
    return least < 9 ? least + .5f * (patches(p, 1.6f, seed_ + 9) - .5f) : 9;
  }
  float dug(V2 p) const {
    // The bank is .36 high and stands just outside the rim, at 1.1 radii; the bowl is 1.3 deep
    // from .2 radii inwards. Without a crater both terms vanish.
    const float out = toCrater(p), bank = (out - 1.1f) / .3f;
    return .36f * std::exp(-bank * bank) - 1.3f * ramp(1, .2f, out);
  }

  float grass(V2 p) const {
    // The track stays bare up to 2.4 metres from its middle. With a river there is no track, so
    // that test is left out.
    if (soil_ == Paved || soil_ == Fields || season_.snow || wet(p) > .1f || toCrater(p) < 1.6f ||
        (river_ == 0 && aside(p) < 2.4f))
      return 0;
    if (soil_ == Corn && p.y < 26) return .65f;
    const float thick = patches(p, 6, seed_ + 1, 3);
    return (soil_ == Mud ? .5f * ramp(.5f, .65f, thick) : .12f + .5f * ramp(.4f, .75f, thick));
  }

  Finish soil(V3 at) const {
    const V2 p{at.x, at.y};
    // Up to .7 the ground is only darkened by the wet; from there to .9 the mirror takes over.
    const float water = wet(p), isUnder = ramp(.7f, .9f, water);
    return {mix(dry(p) * (1 - .6f * water), mirror(p), isUnder), .06f + .4f * water, 0, .6f * isUnder,
            .9f * std::exp((eye_.y - p.y) / 18) * (1 - water)};
  }
  Rgb dry(V2 p) const {
    const float blotch = patches(p, 6, seed_ + 1);
    const float grain = .7f + .35f * patches(p, .5f, seed_) + .25f * patches(p, .09f, seed_, 1);
    if (soil_ == Paved) return mix(rgb(0x78746c), rgb(0x908674), blotch) * grain;
    Rgb c = mix(rgb(season_.grass[0]), rgb(season_.grass[1]), ramp(.3f, .7f, patches(p, 14, seed_ + 4)));
    c = mix(c, Rgb{1, .95f, .8f} * luma(c), .3f) * .72f;
    if (soil_ == Corn && p.y < 26) c = rgb(season_.crops[0]) * .8f;
    if (soil_ == Fields) c = farmed(season_, p, c, seed_);
    if (soil_ == Mud) c = mix(rgb(0x5c4c38), c, ramp(.48f, .62f, blotch));
    if (const float out = toCrater(p); out < 9)
      c = mix(c, mix(rgb(0x281e16), rgb(0x5c4c3a), ramp(.3f, 1.1f, out)), ramp(2.1f, 1.5f, out));
    if (river_ > 0) return c * grain;
    const float off = aside(p),
                tread = ramp(.45f, .3f, std::fabs(off - 1.5f)) * ramp(-.3f, .3f, std::sin(26 * p.x + 24 * p.y));
    // The marks of the tracks lie in the two ruts, 1.5 metres from the middle, and the whole track
    // breaks off at a crater.
    c = mix(c, rgb(season_.earth) * (.5f - .14f * tread), .9f * ramp(2.9f, 2.1f, off) * ramp(1.5f, 2, toCrater(p)));
    return c * grain;
  }
  // Water shows the sky near the eye, and farther away what stands behind it.
  Rgb mirror(V2 p) const {
    // x is squeezed to a quarter, so the waves are four times as long across the view as they are
    // deep.
    const float waves = ramp(.3f, .7f, patches({p.x * .25f, p.y}, .8f, seed_, 2));
    const Rgb seen = mix(rgb(sky_.horizon), rgb(sky_.top), .5f) * mix(.25f, 1.f, ramp(47, 25, p.y - eye_.y));
    const Rgb deep = river_ > 0 ? rgb(season_.water) * .5f : rgb(sky_.horizon) * .12f;
    return mix(deep, seen, .2f + .5f * waves);
  }

  Solid tree(float detail, uint32_t seed) const {
    // With firs=.3 the limit is 2.4, so seeds ending in 0, 1 or 2 of 8 give firs: three in eight.
    const bool isFir = seed % 8 < 8 * firs_;
    const Solid grown = season_.snow && !isFir ? scenery::snowedOn(scenery::deadTree(10, seed))
                                               : treeOf(season_, isFir, isFir ? 13 : 12, detail, seed);
    return grown.posed({.size = size_});
  }

  void growHedges(Landscape& land, Rng& rng) const {
    std::vector<Solid> bushes;
    for (int i = 0; i < 9; ++i) bushes.push_back(treeOf(season_, false, 1, .15f, rng.next()));
    // The tries are spread over 380 by 190 metres, nearly one for each square metre; only those
    // within .6 of a border and off the track become bushes.
    for (int i = 0; i < 60000; ++i) {
      const V2 at{rng(-190, 190), rng(20, 210)};
      const float high = rng(4, 8) * size_;
      if (fieldAt(at, seed_).hedge < .6f && aside(at) > 4)
        land.put(bushes[rng.pick(9)], at, rng(0, 360), high, -.2f * high);  // without their stems
    }
  }

  const Recipe& r_;
  const Sky sky_;
  const Season season_;
  const uint32_t seed_;
  const Soil soil_;
  const float river_, hills_, firs_, trees_, slope_, lane_, size_;  // `size_` shrinks things for a look from the air
  const V3 eye_;
  const std::vector<Placed> craters_;
};
}  // namespace

Canvas viewFromGround(const Recipe& r) { return View(r).picture(); }
MovingView movingView(const Recipe& r, int planes) { return View(r).inPlanes(planes); }
DrawOptions lightOfView(const Recipe& r) { return View(r).light(); }

// Only these two are drawn straight from a recipe by name. movingView and lightOfView are for
// other code to call.
FamilyGroup campaignFamilies() {
  return {{"country", [](const Recipe& r) { return Country(r).picture(); }}, {"view", viewFromGround}};
}
