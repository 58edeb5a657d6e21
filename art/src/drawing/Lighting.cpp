#include "drawing/Lighting.h"

#include "drawing/Fill.h"

namespace {
using FourSteps = uint16_t __attribute__((vector_size(8)));

constexpr float kGolden = 2.399963f;  // an angle by which each light is turned from the one before, so none line up
constexpr float kSunSpread = .085f;   // how wide the key lights stand apart: shadows get soft edges

V3 across(V3 axis) {  // at right angles to the axis, and level unless the axis is nearly upright
  return unit(cross(std::fabs(axis.z) < .95f ? kUp : V3{1, 0, 0}, axis));
}
}  // namespace

Lighting::Lighting(const Solid& solid, const Camera& camera, const DrawOptions& o)
    : hasFewKeys_(o.keyLights < 8), hasSmallSky_(o.skyLights < 12), bounce_(o.bounce) {
  V3 lo{1e9f, 1e9f, 1e9f}, hi = -lo;
  for (const Tri& t : solid.tris)
    for (V3 p : t.p) lo = least(lo, p), hi = most(hi, p);
  centre_ = (lo + hi) * .5f;
  radius_ = length(hi - lo) * .5f + .01f;
  texel_ = 2 * radius_ / o.shadowMap;
  setLights(camera, o);

  std::vector<V3> corners;
  corners.reserve(solid.tris.size() * 3);
  for (const Tri& t : solid.tris)
    for (V3 p : t.p) corners.push_back(p - centre_);
  for (Map& map : maps_) survey(map, corners);
}

void Lighting::setLights(const Camera& camera, const DrawOptions& o) {
  const V3 right = unit({camera.right.x, camera.right.y, 0}), away = cross(kUp, right);
  const auto fromCamera = [&](V3 v) { return right * v.x + away * v.y + V3{0, 0, v.z}; };
  const auto add = [&](V3 towards, Rgb colour, bool isKey) {
    const int size = int(o.shadowMap) / (isKey ? 1 : 2);
    maps_.push_back({{unit(towards), colour, isKey}, size, 2 * radius_ / size});
  };
  for (int i = 0; i < o.skyLights; ++i) {  // evenly spread over the sky
    const float up = (i + .5f) / o.skyLights, turn = i * kGolden, out = std::sqrt(1 - up * up);
    add({out * std::cos(turn), out * std::sin(turn), up}, o.sky * (2.f / o.skyLights), false);
  }
  keyDir_ = unit(fromCamera(o.keyFrom));
  const V3 u = unit(cross(keyDir_, kUp)), v = cross(keyDir_, u);
  for (int i = 0; i < o.keyLights; ++i) {
    const float out = kSunSpread * std::sqrt((i + .5f) / o.keyLights), turn = i * kGolden;
    add(keyDir_ + u * (out * std::cos(turn)) + v * (out * std::sin(turn)), o.key * (1.f / o.keyLights), true);
  }
  for (const Light& light : o.extra) add(fromCamera(light.towards), light.colour, light.key);
}

// Notes for each place of a light's map how near to the light its first surface is.
void Lighting::survey(Map& map, const std::vector<V3>& corners) const {
  const V3 axis = map.light.towards, u = across(axis), v = cross(axis, u);
  map.scale = 1 / map.texel, map.half = map.size * .5f;
  map.x = Four{u.x, v.x, axis.x}, map.y = Four{u.y, v.y, axis.y}, map.z = Four{u.z, v.z, axis.z};
  map.steps.assign(size_t(map.size) * map.size + 3, 0);  // 3 more, as points are read by fours, also from the last on
  for (size_t i = 0; i < corners.size(); i += 3)
    fill({map.place(corners[i]), map.place(corners[i + 1]), map.place(corners[i + 2])}, {0, 0, map.size, map.size},
         [&](int x, int y, FourInts inside, Four nearness) {
           uint16_t* known = &map.steps[size_t(y) * map.size + x];
           const FourInts before = __builtin_convertvector(load<FourSteps>(known), FourInts);
           const FourInts here = step(nearness) & inside;
           store(known, __builtin_convertvector(here > before ? here : before, FourSteps));
         });
}

FourInts Lighting::step(Four nearness) const {
  return toInt(least(most((nearness / radius_ + 1.2f) * 27000, Four{} + 1), Four{} + 65535));
}

bool Lighting::sees(const Map& map, V3 fromCentre) const {
  const Four place = map.place(fromCentre);
  const FourInts at = toInt(place);
  if (at[0] < 0 || at[1] < 0 || at[0] >= map.size || at[1] >= map.size) return true;
  return map.steps[size_t(at[1]) * map.size + at[0]] <= step(place + map.texel * 1.1f)[2];
}

float Lighting::share(const Map& map, V3 fromCentre) const {
  const Four place = map.place(fromCentre);
  // Returns the mean of the 3 x 3 points around the place. The outer points count only in part.
  const float x = place[0] - 1, y = place[1] - 1;
  const int left = int(x), top = int(y);
  if (x < 0 || y < 0 || left + 2 >= map.size || top + 2 >= map.size) return 1;
  const int here = step(place + map.texel * 2)[2];
  const float u = x - left, v = y - top;
  const Four across{1 - u, 1, u, 0};
  const auto row = [&](int j) {
    const uint16_t* known = &map.steps[size_t(top + j) * map.size + left];
    return __builtin_convertvector(load<FourSteps>(known), FourInts) <= here ? across : Four{};
  };
  const Four sum = row(0) * (1 - v) + row(1) + row(2) * v;
  return (sum[0] + sum[1] + sum[2]) / 4;
}

Lighting::Sum Lighting::at(V3 p, V3 normal) const {
  Sum sum{{}, 0, 0, keyDir_};
  float allSky = 0, allKey = 0;
  const V3 fromCentre = p + normal * (texel_ * 1.6f) - centre_;
  for (const Map& map : maps_) {
    const bool isKey = map.light.key;
    (isKey ? allKey : allSky) += 1;
    const float slant = dot(normal, map.light.towards);
    if (slant <= 0) continue;
    const float seen = (isKey ? hasFewKeys_ : hasSmallSky_) ? share(map, fromCentre) : sees(map, fromCentre);
    if (seen <= 0) continue;
    sum.light += map.light.colour * (slant * seen);
    (isKey ? sum.key : sum.sky) += seen;
  }
  sum.sky = std::min(1.f, sum.sky / std::max(1.f, allSky * .6f));
  sum.key /= std::max(1.f, allKey);
  sum.light += bounce_ * ((.75f - .45f * normal.z) * (.25f + .75f * sum.sky));
  return sum;
}

float Lighting::clear(V3 p) const {
  if (length(p - centre_) > 3 * radius_) return 1;  // no shadow that one could see reaches farther
  float got = 0, all = 0, open = 0, sky = 0;
  for (const Map& map : maps_) {
    const float strength = luma(map.light.colour) * map.light.towards.z, wide = map.light.key ? 0 : map.light.towards.z;
    all += strength, sky += wide;
    if (sees(map, p + V3{0, 0, texel_} - centre_)) got += strength, open += wide;
  }
  // Where a thing touches the ground, little of the sky is seen. This shadow has to show beside a strong sun, too.
  return got / all * mix(.45f, 1.f, sky > 0 ? ramp(.25f, .75f, open / sky) : 1);
}
