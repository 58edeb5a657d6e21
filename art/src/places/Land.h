// A stretch of country that repeats along the tanks' march. Metres: x runs along the march and y across it, away from
// the viewer. Tanks drive where |y| is less than 14; the screen shows about as much again on either side.
#pragma once
#include "drawing/Canvas.h"

class Land {
 public:
  // The picture repeats when moved by `step` pixels, right and up. The lane's middle meets its left edge `lane` pixels
  // above the lower corner.
  Land(V2 step, float lane, uint32_t seed);

  const float length;  // of one repeat
  Rng rng;
  std::function<float(V3)> height;
  std::function<Rgb(V3)> colour;
  bool hasOneLane = true;  // on a land without one, tanks drive everywhere

  // Patterns for height and colour, which repeat with the land. `fitted` is the length closest to `every` that fits
  // into a repeat a whole number of times.
  float patches(V3 p, float size, int octaves = 3, float stretch = 1) const;  // 0..1; `stretch` draws them out along x
  float fitted(float every) const { return length / std::max(1.f, std::round(length / every)); }
  float wave(float x, float every) const { return std::sin(2 * kPi * x / fitted(every)); }
  float distance(V3 p, V2 to) const { return std::hypot(std::remainder(p.x - to.x, length), p.y - to.y); }
  // The number of a slab that is `every` long, the same in each repeat. `at` is a place along x, counted in slabs.
  int slab(float at, float every) const {
    const int count = int(std::lround(length / every));
    return (int(std::floor(at)) % count + count) % count;
  }

  void put(const Solid& thing, V2 at, float yaw = 0);  // on the ground, so set `height` first
  void scatter(int count, float fromY, float toY, const std::function<Solid(uint32_t seed)>& make);

  Canvas picture(int w, int h) const;

 private:
  struct Thing {
    Solid solid;
    V3 at;
  };
  Solid seenBy(const Camera& camera, V2 size) const;
  V2 step_;
  float lane_;
  uint32_t seed_;
  std::vector<Thing> things_;
};
