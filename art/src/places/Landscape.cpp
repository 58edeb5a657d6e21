/*
 * Models open country as two triangle meshes, one near the eye and one beyond, and renders it as a
 * single picture or as planes for an eye that moves. The constructor lays the ground and sows the
 * grass; after that, put and plantWoods append triangles and note their ranges in things_, while
 * light stores lamps that take effect only at rendering. picture and planes share backdrop and
 * seenThroughAir and leave the landscape unchanged. The ranges are indices into the meshes, so
 * triangles may only be appended.
 */
#include "places/Landscape.h"

#include "drawing/Lighting.h"

namespace {
constexpr float kNearest = 6, kMiddle = 46, kFarthest = 230;  // metres from the eye
constexpr int kBeforeVeil = 1;

constexpr int kRidges = 3;
using Ridges = std::array<float, kRidges>;
// The tops of the ridges behind all land, and of the trees on them; the nearest ridge is the last.
std::vector<Ridges> ridges(int w, float horizon, float wide, uint32_t seed) {
  std::vector<Ridges> tops(w);
  for (int x = 0; x < w; ++x)
    for (int k = 0; k < kRidges; ++k) {
      const float u = float(x) / w, rise = cloud({u * (3 + 1.5f * k), k * 7.f, .5f}, seed, 5);
      // y grows downward, so heights are subtracted. Where rise is .5 its bracket is 1: with a
      // wide of 1000 the farthest ridge stands 75 pixels above the horizon and the nearest 35, so
      // the far ones show over the near ones. The second term adds the trees, larger on nearer
      // ridges.
      tops[x][k] = horizon - wide * ((.075f - .02f * k) * (.35f + 1.3f * rise) +
                                     (.004f + .005f * k) * cloud({u * 90, k * 5.f, .5f}, seed, 2));
    }
  return tops;
}
}  // namespace

Landscape::Landscape(const Camera& camera, Terrain terrain, uint32_t seed)
    : camera_(camera), terrain_(std::move(terrain)), seed_(seed) {
  // The far mesh starts 2 m before the near one ends, so that their unlike grids overlap and leave
  // no gap.
  lay(far_, kMiddle - 2, kFarthest), lay(near_, kNearest, kMiddle);
  growGrass();
}

// A place on the ground so far `away`; `aside` runs from -1 at the view's left side to 1 at its right.
V2 Landscape::inSight(float away, float aside) const {
  return {camera_.eye.x + aside * (away + 5) * .72f, camera_.eye.y + away};
}

void Landscape::lay(Solid& land, float from, float to) const {
  constexpr int kColumns = 180, kRows = 130;
  std::vector<V3> knots;
  for (int j = 0; j <= kRows; ++j)
    for (int i = 0; i <= kColumns; ++i) {
      // Rows are spaced by a fixed ratio, not a fixed step: about 1.6% in the near mesh, which is
      // some 9 cm at 6 m and 70 cm at 46 m.
      const V2 at = inSight(from * std::pow(to / from, float(j) / kRows), 2.f * i / kColumns - 1);
      knots.push_back({at.x, at.y, terrain_.height(at)});
    }
  const auto knot = [&](int i, int j) {
    return knots[size_t(std::clamp(j, 0, kRows)) * (kColumns + 1) + std::clamp(i, 0, kColumns)];
  };
  // The paint holds its own copy of the soil function. A blade above 0 means grass and varies the
  // brightness, from .71 of the soil's at .01 to 1.19 at .7.
  land.use([soil = terrain_.soil](V3 p, V3, float blade) {
    Finish f = soil(p);
    if (blade > 0) f.colour = f.colour * (.7f + .7f * blade), f.rough = 0;
    return f;
  });
  for (int j = 0; j < kRows; ++j)
    for (int i = 0; i < kColumns; ++i) land.netCell(i, j, knot);
}

void Landscape::growGrass() {  // of the soil's own colour
  Rng rng(seed_);
  for (int i = 0; i < 11 * camera_.scale; ++i) {
    const float away = kNearest * std::pow(kMiddle / kNearest, rng());
    const V2 at = inSight(away, rng(-1, 1));
    const float high = terrain_.grass(at);
    if (high < .03f) continue;
    near_.part(away < kVeil ? kBeforeVeil : 0);
    // The root is sunk 2 cm so that blades don't float on uneven ground. The half width grows with
    // distance: at a scale of 1000 it is 1 cm up to 12.5 m and 3.2 cm at 40 m.
    const V3 root{at.x, at.y, terrain_.height(at) - .02f}, side{std::max(.01f, .8f * away / camera_.scale), 0, 0};
    for (int blade = 0; blade < 7; ++blade) {
      const V3 lean{rng(-1, 1), rng(-1, 1), 0}, foot = root + lean * (.1f + .01f * away);
      const V3 tip = foot + lean * (.4f * high) + V3{0, 0, high * rng(.5f, 1.1f)};
      const V3 low = unit(lean + V3{0, 0, .6f}), up = unit(lean * .4f + kUp);
      near_.triSmooth(foot - side, foot + side, tip, low, low, up, rng(.01f, .7f));
    }
  }
}

void Landscape::put(const Solid& thing, V2 at, float yaw, float size, float lift) {
  Solid& plane = at.y - camera_.eye.y < kMiddle ? near_ : far_;
  Solid posed = thing.posed({{at.x, at.y, terrain_.height(at) + lift}, yaw, 0, 0, size});
  // The range must be taken before plane.add, while the mesh's size is still the index of the
  // thing's first triangle. The thing has to stand ahead of the eye, since planes divides by this
  // distance.
  things_.push_back({&plane == &far_, plane.tris.size(), plane.tris.size() + posed.tris.size(), at.y - camera_.eye.y});
  for (Tri& t : posed.tris) t.part = at.y - camera_.eye.y < kVeil ? kBeforeVeil : 0;
  plane.add(posed, {});
}

void Landscape::light(V3 at, Rgb colour, float reach) { lamps_.push_back({at, colour, reach}); }

// Some trees stand low, as the undergrowth of the rest.
void Landscape::plantWoods(const std::function<Solid(float, uint32_t)>& tree, float dense) {
  constexpr int kKinds = 7;
  Rng rng(seed_);
  std::vector<Solid> edge, inner;
  for (uint32_t i = 0; i < kKinds; ++i)
    edge.push_back(tree(1.3f * camera_.scale / 1300, seed_ + i)),
        inner.push_back(tree(.4f * camera_.scale / 1300, seed_ + i));
  std::vector<std::pair<const Solid*, Pose>> trees;
  // Counts ahead to where each tree's triangles will lie, as the trees join far_ in one go at the
  // end; entries in trees and things_ must keep the same order.
  size_t planted = far_.tris.size();
  for (int i = 0; i < 900; ++i) {
    const float away = rng(kMiddle + 14, kFarthest);
    const V2 at = inSight(away, rng(-.8f, .8f));
    const float within = .25f + .42f * dense - patches(at, 50, seed_ + 5, 2);
    if (within < 0 || (within > .1f && rng.chance(.7f))) continue;  // nobody sees far into a wood
    const V3 foot{at.x, at.y, terrain_.height(at) - (rng.chance(.4f) ? rng(2, 5) : 0)};
    const Solid& tree = (away < 85 || (within < .07f && away < 120) ? edge : inner)[rng.pick(kKinds)];
    trees.push_back({&tree, {foot, rng(0, 360), 0, 0, rng(.7f, 1.15f)}});
    things_.push_back({true, planted, planted + tree.tris.size(), away});
    planted += tree.tris.size();
  }
  far_.add(trees);
}

Canvas Landscape::backdrop(int w, int h, const Weather& weather) const {
  const float horizon = camera_.project(camera_.eye + V3{0, 1000, 0}).y;
  const float wide = std::min(w, 2 * h);  // ridges and clouds are measured in this: a low picture has room for them all
  const std::vector<Ridges> tops = ridges(w, horizon, wide, seed_);
  // Between an orange horizon and a blue zenith lies rose, not olive.
  const float rosy = 1.3f * clamp01((weather.horizon.x - 1.5f * weather.horizon.z) / weather.horizon.x);
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const V2 ray{float(x) / w - weather.sunAt.x, (y - weather.sunAt.y * h) / w};
    const float far = length(ray);
    // The depth is 8.3 at the horizon and 2 at an up of .38, so clouds shrink about fourfold
    // toward the horizon; the .12 keeps it finite.
    const float up = std::max(0.f, (horizon - y) / wide), depth = 1 / (up + .12f);  // clouds lie flat above the land
    const float high = ramp(-.05f, .36f, up);
    Rgb seen = mix(weather.horizon, weather.zenith, high);
    seen.y *= 1 - rosy * high * (1 - high);
    const V3 at{(float(x) / w - .5f) * depth * 1.7f, depth * 1.9f, .5f};
    const float thick = cloud(at, seed_, 6), behind = cloud(at + V3{-.09f, -.12f, 0}, seed_, 5);
    const Rgb shade = weather.clouds * mix(weather.zenith, {1, 1, 1}, .4f);
    seen = mix(seen, mix(shade, weather.clouds, clamp01(.6f + 3.4f * (thick - behind))), ramp(.49f, .63f, thick));
    // The noise depends almost only on the direction from the sun, so a beam stays the same along
    // its whole line; the .01 avoids a division by 0 at the sun itself.
    const float beam = ramp(.35f, .75f, cloud({4 * ray.x / (far + .01f), 4 * ray.y / (far + .01f), 7.5f}, seed_, 3));
    const Rgb glow = weather.sun * (.35f * std::exp(-far * 4) + weather.rays * beam * std::exp(-far * 2.6f));
    seen += glow + weather.sun * (weather.rays * 6 * std::exp(-far * 11));
    for (int ridge = 0; ridge < kRidges; ++ridge)
      seen = mix(seen, mix(weather.horizon + glow * .5f, weather.zenith * .25f, .25f + .17f * ridge),
                 clamp01(y - tops[x][ridge] + .5f));
    p = Canvas::Px::of(seen, 1);
  });
  return c;
}

DrawOptions Landscape::seenThroughAir(int w, const Weather& weather, DrawOptions light) const {
  light.samples = w > 600 ? 2 : 3;
  // The function keeps a pointer to this landscape and a reference to weather, so the returned
  // options must not outlive either.
  light.air = [this, &weather](Rgb seen, V3 at) {  // clouds throw their shadows, and what is far grows pale
    Rgb lamps{1, 1, 1};
    for (const Lamp& lamp : lamps_) lamps += lamp.colour * std::exp(-length(at - lamp.at) / lamp.reach);
    const float away = length(at - camera_.eye);
    const float shaded = ramp(26, 44, away) * ramp(.46f, .56f, patches({at.x, at.y * 1.6f}, 70, seed_ + 3, 2));
    // There is no haze within 22 m. With a clear of 300, a point at height 0 and 322 m away takes
    // on 63% of the horizon's colour, one 40 m up at that distance 31%.
    const float air = 1 - std::exp(-std::max(0.f, away - 22) / weather.clear * std::exp(-at.z / 40));
    return mix(seen * lamps * (1 - .5f * shaded - .4f * ramp(18, 9, away)), weather.horizon, air);
  };
  return light;
}

Canvas Landscape::picture(int w, int h, const Weather& weather, DrawOptions light) const {
  const bool isLarge = w > 600;
  light = seenThroughAir(w, weather, light);
  Canvas c = backdrop(w, h, weather);
  if (weather.inTheSky) weather.inTheSky(c);
  DrawOptions afar = light;  // far things need fewer lights
  afar.skyLights = 4, afar.shadowMap = isLarge ? 2000 : 800;
  c.paste(Canvas(draw(far_, camera_, w, h, afar)), 0, 0);
  light.shadowMap = isLarge ? 2600 : 1600;  // shadows on what is close to the eye have sharp edges
  Shot front;
  if (weather.veil) light.front = &front;
  c.paste(Canvas(draw(near_, camera_, w, h, light)), 0, 0);
  // The veil goes over the whole picture, near things included, so those that belong before it are
  // pasted back on top.
  if (weather.veil) weather.veil(c), c.paste(Canvas(front), 0, 0);
  return c;
}

std::vector<Landscape::Plane> Landscape::planes(int w, int h, const Weather& weather, DrawOptions light,
                                                int count) const {
  light = seenThroughAir(w, weather, light), light.shadowMap = 1800;
  float least = 1, most = 0;  // how much a thing shifts when the eye moves
  for (const Thing& t : things_) least = std::min(least, 1 / t.away), most = std::max(most, 1 / t.away);
  std::vector<Plane> all;
  all.push_back({backdrop(w, h, weather), kFarthest});
  // Planes are spaced evenly in 1 / away. With things at 10 and 100 m and a count of 3, they lie
  // at about 40, 18 and 12 m, and a thing at 20 m falls into the second.
  for (int i = 0; i < count; ++i) all.push_back({Canvas(w, h), 1 / mix(least, most, (i + .5f) / count)});
  const auto planeOf = [&](const Solid& land) {  // the plane of each triangle
    std::vector<int> planes(land.tris.size());
    for (const Thing& t : things_)
      if (t.isFar == (&land == &far_))
        std::fill(planes.begin() + t.from, planes.begin() + t.to,
                  1 + std::min(count - 1, int((1 / t.away - least) / (most - least) * count)));
    return planes;
  };
  std::vector<Tri> bare;  // the land alone, which hides the feet of what stands on it
  for (const Solid* land : {&far_, &near_})
    for (size_t i = 0; const int plane : planeOf(*land)) {
      // Land from both meshes is mixed here, which works because paint 0 of each is the soil from
      // lay. Part 0 sets it apart from the things, whose parts become plane numbers from 1 up.
      if (plane == 0) bare.push_back(land->tris[i]), bare.back().paint = bare.back().part = 0;
      ++i;
    }
  for (const Solid* land : {&far_, &near_}) {
    // The lighting is worked out once from the whole mesh, so that a thing also throws its shadow
    // on what lies in other planes.
    const Lighting lighting(*land, camera_, light);
    const std::vector<int> planes = planeOf(*land);
    for (int plane = 0; plane <= count; ++plane) {
      Solid seen;
      seen.paints = land->paints;
      if (plane > 0) seen.tris = bare;
      for (size_t i = 0; i < planes.size(); ++i)
        if (planes[i] == plane) seen.tris.push_back(land->tris[i]), seen.tris.back().part = plane;
      light.onlyPart = plane;
      all[plane].picture.paste(Canvas(draw(seen, camera_, w, h, light, lighting)), 0, 0);
    }
  }
  return all;
}
