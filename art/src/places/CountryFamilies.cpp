// A chapter's country as its map shows it.
#include <map>
#include <sstream>
#include <utility>

#include "Family.h"
#include "drawing/Develop.h"
#include "places/Countryside.h"
#include "places/Landscape.h"
#include "places/Props.h"

namespace {
// A line through points that bends smoothly.
struct Course {
  std::vector<V2> points;

  // Each pass keeps the old points and sets a new one between neighbours, weighing the nearest
  // four by 9/16 and -1/16, so the road still runs through its sites. Past the ends at() repeats
  // the end point. With x at 0, 10, 20, 30 the new middle one is 30 * 9/16 - 30 * 1/16 = 15. Five
  // points become nine, then seventeen.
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

  // Compares squares and takes one root at the end. With fewer than two points the start value
  // stands and the answer is 10000, so a map without a river has its water out of reach.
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

// What stands at a site of the route.
struct Settlement {
  // settle() puts up the first one once and goes round the others in turn, so there must be at
  // least two; naming a thing twice makes it stand more often.
  std::vector<std::string> things;  // a landmark, and lesser things around it
  float size = 1.15f;               // small things are drawn larger, or one would see only specks
  bool burns = false;
};
const Settlement& settlementOf(const Recipe& r, const std::string& kind) {
  static const std::map<std::string, Settlement> all = {
      {"village", {{"church", "cottage", "cottage", "hay", "cottage"}}},
      {"hamlet", {{"cabin", "cabin", "hay"}}},
      {"town", {{"church", "house", "house", "cottage"}}},
      {"ruins", {{"ruin", "ruin", "ruin", "house"}, 1.15f, true}},
      {"camp", {{"hut", "tent", "ours", "tent", "stores"}, 1.7f}},
      {"works", {{"factory", "house", "hut", "tower"}}},
      {"line", {{"bunker", "gun", "trap", "bunker", "bags"}, 1.7f}},
      {"mine", {{"pithead", "cabin", "rock", "wagon"}}},
      {"battle", {{"giant", "wreck", "stump", "theirs", "wreck"}, 1.7f, true}},
      {"fort", {{"keep", "house", "bunker", "gun"}}},
      {"station", {{"mast", "hut", "stores", "mast", "theirs"}}}};
  const auto found = all.find(kind);
  if (found == all.end()) r.fault("there is no site " + kind);
  return found->second;
}

// The land on the map of a chapter or of the expedition. Its recipe tells places in pixels of a window 1280 wide; here
// they are metres. The picture goes on to both sides, for wider windows.
class Country {
 public:
  // The members, the road among them, are set up before this check runs, which is why
  // roadThroughSites() must itself bear an empty route.
  explicit Country(const Recipe& r) : r_(r) {
    if (sites_.empty()) r.fault("a country needs a route=");
  }

  // build() comes first, for it fills land_ and fires_; the fires are then painted on the drawn
  // picture. A second call would add everything to the same land again, so each picture needs its
  // own Country.
  Canvas picture() {
    build();
    DrawOptions o = countryLight();
    o.shadowMap = 1800, o.exposure = .38f;
    o.air = [this](Rgb seen, V3 at) {  // clouds throw their shadows
      const float shaded = ramp(.44f, .58f, patches({at.x, at.y * 1.4f}, 150, seed_ + 11, 4));
      return seen * mix(Rgb{1, 1, 1}, Rgb{.46f, .52f, .62f}, shaded);
    };
    const Camera camera = Camera::slanted(kTilt, kScale, {r_.w / 2.f, r_.h / 2.f});
    Canvas c(draw(land_, camera, r_.w, r_.h, o));
    for (V2 fire : fires_) burn(c, camera.project({fire.x, fire.y, 4}), 17, rng_);
    fadeOffRoad(c), darkenCorners(c, .4f);
    c.grain(.014f, seed_);
    return c;
  }

 private:
  static constexpr float kWindow = 1280, kScale = 3, kTilt = 45, kSiteRadius = 27;

  // The middle of the window becomes the origin, and y runs up. Dividing by the sine undoes the
  // shortening of depth by the tilt. In a picture 720 high, pixel (940, 260) gives x = 300 / 3 =
  // 100 and y = 100 / .707 / 3, about 47.
  V2 inMetres(V2 pixel) const {
    return V2{pixel.x - kWindow / 2, (r_.h / 2.f - pixel.y) / std::sin(radians(kTilt))} * (1 / kScale);
  }
  std::vector<Placed> inMetres(const char* word) const {
    std::vector<Placed> all = placedIn(r_, word);
    for (Placed& one : all) one.at = inMetres(one.at);
    return all;
  }
  Course river() const {
    std::vector<V2> points;
    std::istringstream numbers(r_.text("water"));
    for (V2 p; numbers >> p.x >> p.y;) points.push_back(inMetres(p));
    return Course(points);
  }
  Course roadThroughSites() const {
    std::vector<V2> points;
    if (!sites_.empty()) points.push_back({-r_.w / kScale * .6f, sites_.front().at.y + 25});
    for (const Placed& site : sites_) points.push_back(site.at);
    return Course(points);
  }

  // Metres to the nearest water, road and site; less than nought inside them.
  float toWater(V2 p) const {
    // Noise moves the bank. For a shore of 10 pixels shore_ is 3.3 and the sway 8, so where the
    // noise is .75 the water reaches 2 metres further out.
    return water_.distanceTo(p) - shore_ - std::min(shore_ * 2.4f, 44.f) * (patches(p, 24, seed_, 4) - .5f);
  }
  float toRoad(V2 p) const {
    // Noise shifts the point and not the distance, so the road wanders but stays about 4 metres
    // wide.
    return road_.distanceTo(p + V2{patches(p, 22, seed_ + 1, 1) - .5f, patches(p, 22, seed_ + 2, 1) - .5f} * 9) - 2;
  }
  float toSite(V2 p) const {
    float least = 1e4f;
    for (const Placed& site : sites_) least = std::min(least, length(p - (site.at + V2{0, 6})));
    return least - kSiteRadius;
  }

  float wooded(V2 p) const { return patches(p, 46, seed_ + 3) - (.68f - .36f * woods_); }  // above nought in a wood
  bool isHedge(V2 p) const {
    return fieldAt(p, seed_).hedge < 1 && height(p) < 6 && patches(p, 40, seed_ + 9, 2) > .44f;
  }

  // The land is level along the route, or its sites would not lie under the points that the game puts there.
  float height(V2 p) const {
    // Nought on level land and one where hills may rise in full, which takes 48 metres from a
    // site, 54 from the road and 30 from water; the smallest of the three decides.
    const float wild = ramp(0, 48, std::min({toSite(p), toRoad(p) - 6, toWater(p) * 1.6f}));
    const float ridges = 1 - 2.6f * std::fabs(patches(p, 62, seed_ + 4, 4) - .5f);
    return mountains_ * wild * ridges * ridges - 1.2f * ramp(1.5f, -1.5f, toWater(p));
  }

  // Later layers cover earlier ones: grass, fields, the shade of woods, rock, snow, trodden earth
  // at sites, banks, and last the road, so that none of the others hides it.
  Rgb colour(V3 at, V3 normal) const {
    const V2 p{at.x, at.y};
    const float water = toWater(p);
    if (water < 0) return waterColour(p, water);
    const float wood = wooded(p);
    const Rgb earth = rgb(season_.earth), rock = rgb(0x8c8880), snow = rgb(0xecf0f4);
    Rgb c = mix(rgb(season_.grass[0]), rgb(season_.grass[1]), ramp(.3f, .7f, patches(p, 19, seed_ + 6, 4)));
    c = mix(c, Rgb{1, .95f, .8f} * luma(c), .25f);
    c = mix(c, farmed(season_, p, c, seed_), ramp(-.02f, -.05f, wood) * ramp(9, 5, at.z) * ramp(3, 7, water));
    c = c * (1 - .3f * ramp(-.02f, .05f, wood));
    c = mix(c, rock * (.65f + .7f * patches({p.x + at.z, p.y * .4f + 2 * at.z}, 7, seed_, 4)),
            clamp01(ramp(.86f, .68f, normal.z) + (season_.snow ? 0 : ramp(16, 26, at.z))));
    c = mix(c, snow, ramp(22, 38, at.z) * ramp(.45f, .8f, normal.z));
    c = mix(c, earth, .7f * ramp(0, -12, toSite(p) + 16 * (patches(p, 7, seed_ + 7) - .5f)));
    if (!season_.snow) c = mix(c, earth, ramp(2.4f, .6f, water));
    // toRoad() is about -2 on the middle line and 0 at the edge, so the rut at -.9 comes out
    // twice, 1.1 metres to each side of the middle.
    const float road = toRoad(p), rut = ramp(.55f, .2f, std::fabs(road + .9f));
    c = mix(c * (1 - .35f * ramp(2, .3f, road)), earth * (1.1f - .3f * rut), ramp(.4f, -.3f, road));
    return c * (.85f + .3f * patches(p, 1.2f, seed_, 2)) * (.8f + .4f * patches(p, 5, seed_ + 13));
  }
  Rgb waterColour(V2 p, float fromShore) const {
    const float waves = patches({p.x * .3f, p.y}, 1.2f, seed_, 2), wind = patches(p, 34, seed_ + 12, 4);
    const Rgb deep = mix(rgb(season_.water), rgb(0x2c4438), .55f) * (.5f + .35f * waves + .7f * ramp(.4f, .7f, wind));
    const Rgb shallow = season_.snow ? rgb(0xb8d0dc) : deep * 1.3f + rgb(0x303c28);
    return mix(deep, shallow, ramp(-std::min(shore_ * .5f, 7.f), 0, fromShore));
  }

  void build() {
    const V2 corner = inMetres({(kWindow + r_.w) / 2 + 40, -60});
    land_ = ground(
        {-corner.x, -corner.y - 30}, corner, 1.6f, [this](V2 p) { return height(p); },
        [this](V3 p, V3 n) { return colour(p, n); });
    // settle(), put() and plant() draw from the same rng_, so another order, or one more draw,
    // changes whatever comes after it.
    for (const Placed& site : sites_) settle(site);
    for (const Placed& thing : inMetres("props")) put(thing.name, thing.at, thing.yaw, thing.size);
    bridgeTheWater();
    plant(corner);
  }

  void put(const std::string& name, V2 at, float yaw, float size = 1) {
    // Without the floor of 0 a bridge would sink towards the river bed, which height() puts at
    // -1.2.
    land_.add(propOf(r_, season_, name, rng_.next()).turned(yaw),
              {.at = {at.x, at.y, std::max(0.f, height(at))}, .size = size});
  }

  // Builds a landmark and a ring of lesser things. The game puts a point to tap in their middle.
  void settle(const Placed& site) {
    const auto& [things, size, burns] = settlementOf(r_, site.name);
    const float side = site.at.x < 0 ? -1 : 1;
    put(things[0], site.at + V2{side * 24, 15}, side * -18, size * 1.1f);
    // The turns go from 65 to 359 degrees in steps of 21 and leave a gap for the landmark, which
    // stands at about 23 degrees from the ring's middle. side mirrors both, so the landmark is on
    // the side away from the map's middle.
    for (int i = 0; i < 15; ++i) {
      const float turn = radians(65 + 21.f * i + rng_(-4, 4)), radius = i % 2 ? 19 : 28;
      const V2 at = site.at + (V2{side * std::cos(turn), std::sin(turn)} * radius + V2{0, 5});
      if (toRoad(at) > 3 && toWater(at) > 4)
        put(things[1 + i % (things.size() - 1)], at, 25 + 90 * rng_.pick(2) + rng_(-12, 12), size);
    }
    if (burns) fires_.push_back(site.at + V2{side * -21, 12});
  }

  // Walks each piece of the road in twenty steps, notes the first wet point as the bank and lays a
  // bridge halfway to the next dry one. exchange() clears the note for another crossing. Water
  // that lasts to the road's end gets no bridge. A span of 20 metres gives size 20 / 17, about
  // 1.18.
  void bridgeTheWater() {
    std::optional<V2> bank;
    for (size_t i = 1; i < road_.points.size(); ++i)
      for (float t = 0; t < 1; t += .05f) {
        const V2 p = road_.points[i - 1] * (1 - t) + road_.points[i] * t;
        if (toWater(p) < 0 && !bank) bank = p;
        if (toWater(p) < 0 || !bank) continue;
        const V2 span = p - *std::exchange(bank, std::nullopt);
        put("bridge", p - span * .5f, heading(span), std::clamp(length(span) / 17, .9f, 1.6f));
      }
  }

  // Trees are smaller along the edges of woods, and in hedges.
  void plant(V2 corner) {
    constexpr int kKinds = 9;
    std::vector<Solid> leafy, firs;
    for (uint32_t i = 0; i < kKinds; ++i)
      leafy.push_back(treeOf(season_, false, 1, .04f, seed_ + i)),
          firs.push_back(treeOf(season_, true, 1, .09f, seed_ + i));
    // These point into leafy and firs, which must be full before the first tree is noted, as a
    // growing vector would move its trees.
    std::vector<std::pair<const Solid*, Pose>> trees;
    for (int i = 0; i < .3f * corner.x * corner.y; ++i) {
      const V2 p{rng_(-corner.x, corner.x), rng_(-corner.y, corner.y)};
      const float within = wooded(p);
      const bool isBank = toWater(p) < 7;
      // Outside woods a tree grows at each try in a hedge, at one in five near water, and at about
      // one in eighty elsewhere.
      if (within < 0 && !rng_.chance(isHedge(p) ? 1 : isBank ? .2f : .012f)) continue;
      if (toSite(p) < 5 || toRoad(p) < 4 || toWater(p) < 3 || height(p) > 20) continue;
      const bool isFir = patches(p, 30, seed_ + 8, 2) + rng_(-.15f, .15f) < .2f + .6f * firs_;
      const float tall = rng_(7, 11) * mix(.5f, 1, ramp(-.01f, .03f, within));
      trees.push_back({&(isFir ? firs : leafy)[rng_.pick(kKinds)], {{p.x, p.y, height(p)}, rng_(0, 360), 0, 0, tall}});
    }
    land_.add(trees);
  }

  void fadeOffRoad(Canvas& c) const {  // so that one sees the way at a glance
    const Canvas::Px air = Canvas::Px::of(season_.air, 1);
    c.eachPixel([&](int x, int y, Canvas::Px& p) {
      // The recipe's pixels count from the window's left edge, so in a picture 1600 wide column 0
      // is pixel -160.
      const V2 at = inMetres({x + (kWindow - r_.w) / 2.f, float(y)});
      const float wild = ramp(8, 60, std::min(road_.distanceTo(at), toSite(at) + 16)), grey = luma({p.r, p.g, p.b});
      p = {mix(p.r, grey + .1f, .2f), mix(p.g, grey + .06f, .2f), mix(p.b, grey, .2f), 1};
      p = {mix(p.r, air.r, .4f * wild), mix(p.g, air.g, .4f * wild), mix(p.b, air.b, .4f * wild), 1};
    });
  }

  // Members are set up in the order they stand here, and later ones read earlier ones: sites_
  // needs r_, and road_ needs sites_.
  const Recipe& r_;
  const Season season_ = seasonOf(r_);
  const uint32_t seed_ = r_.seed();
  Rng rng_{seed_};
  const std::vector<Placed> sites_ = inMetres("route");
  const Course road_ = roadThroughSites(), water_ = river();
  const float shore_ = r_.number("shore", 10) / kScale, mountains_ = r_.number("mountains", 12),
              woods_ = r_.number("woods", .4f), firs_ = r_.number("firs", .3f);
  Solid land_;
  std::vector<V2> fires_;
};
}  // namespace

FamilyGroup countryFamilies() {
  return {{"country", [](const Recipe& r) { return Country(r).picture(); }}};
}
