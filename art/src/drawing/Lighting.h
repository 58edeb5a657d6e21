// The lights of a scene, each with a map of what it reaches. Several pictures of one scene can share them.
#pragma once
#include "drawing/Draw.h"

class Lighting {
 public:
  Lighting(const Solid& solid, const Camera& camera, const DrawOptions& options);
  struct Sum {
    Rgb light;
    float sky, key;
    V3 keyDir;
  };
  Sum at(V3 p, V3 normal) const;
  float clear(V3 p) const;  // share of the light that reaches a point of flat ground

 private:
  struct Map {
    Light light;
    int size;
    float texel;
    float scale = 0, half = 0;
    Four x{}, y{}, z{};             // how the place on the map and the nearness change along each axis
    std::vector<uint16_t> steps{};  // for each place: how near to the light its first surface is; 0 for none

    Four place(V3 fromCentre) const {
      return (fromCentre.x * x + fromCentre.y * y + fromCentre.z * z) * Four{scale, scale, 1} + Four{half, half};
    }
  };
  void setLights(const Camera& camera, const DrawOptions& options);
  void survey(Map& map, const std::vector<V3>& corners) const;
  FourInts step(Four nearness) const;
  bool sees(const Map& map, V3 fromCentre) const;
  float share(const Map& map, V3 fromCentre) const;  // how much of the light reaches a place; a shadow's edge is soft
  std::vector<Map> maps_;
  V3 centre_, keyDir_;
  float radius_ = 1, texel_ = 1;
  bool hasFewKeys_, hasSmallSky_;  // if so, `share` is asked, not `sees`, whose hard edges would show
  Rgb bounce_;
};
