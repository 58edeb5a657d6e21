// A wide view as an eye close to the ground has it: land that is finer the nearer it lies, things on it, woods, ridges
// and clouds behind them, and the air between. In metres; x runs to the right and y away.
#pragma once
#include "drawing/Canvas.h"

// What varies over the ground in patches of about that size: 0..1.
inline float patches(V2 p, float size, uint32_t seed, int octaves = 3) {
  return cloud({p.x / size, p.y / size, .5f}, seed, octaves);
}

struct Terrain {
  std::function<float(V2)> height;
  std::function<Finish(V3 at)> soil;
  std::function<float(V2)> grass;  // how high it stands
};

struct Weather {
  Rgb zenith, horizon, clouds, sun;
  V2 sunAt;           // in shares of the picture's sides, from its upper left corner
  float rays = 0;     // how bright the sun's rays are
  float clear = 300;  // how far one sees, in metres
  // `inTheSky` draws what hangs behind all land, `veil` the smoke behind the things that are closest to the eye.
  std::function<void(Canvas&)> inTheSky = nullptr, veil = nullptr;
};

constexpr float kVeil = 20;  // metres from the eye, where the veil hangs

class Landscape {
 public:
  Landscape(const Camera& camera, Terrain terrain, uint32_t seed);
  void put(const Solid& thing, V2 at, float yaw = 0, float size = 1, float lift = 0);
  void light(V3 at, Rgb colour, float reach);  // brightens what lies near the place
  void plantWoods(const std::function<Solid(float detail, uint32_t seed)>& tree, float dense);
  Canvas picture(int w, int h, const Weather& weather, DrawOptions light) const;
  // The view for an eye that moves sideways: the sky with the bare land, and before it what stands on the land, in
  // planes from far to near.
  struct Plane {
    Canvas picture;
    float away;  // metres from the eye
  };
  std::vector<Plane> planes(int w, int h, const Weather& weather, DrawOptions light, int count) const;

 private:
  void lay(Solid& land, float from, float to) const;
  void growGrass();
  Canvas backdrop(int w, int h, const Weather& weather) const;
  V2 inSight(float away, float aside) const;

  DrawOptions seenThroughAir(int w, const Weather& weather, DrawOptions light) const;

  const Camera camera_;
  const Terrain terrain_;
  const uint32_t seed_;
  struct Lamp {
    V3 at;
    Rgb colour;
    float reach;
  };
  std::vector<Lamp> lamps_;
  struct Thing {
    bool isFar;
    size_t from, to;  // its triangles in `far_` or `near_`
    float away;
  };
  std::vector<Thing> things_;
  Solid far_, near_;  // each has its own shadows, so that those close to the eye are sharp
};
