// The materials and small parts of which gear and treasures are made. Each part's first argument is its paint.
#pragma once
#include <string>

#include "drawing/Solid.h"

class Workbench {
 public:
  Solid solid;
  const int iron = metal(0x70777e), steel = metal(0xa4aeb8), silver = metal(0xc4d0e0), gold = metal(0xffc648),
            brass = metal(0xe0b060), copper = metal(0xf0935c), black = enamel(0x1c1e22), olive = enamel(0x56622e),
            ivory = enamel(0xe0d4b0), leather = cloth(0x5a3018), wood = timber(0x94642e);

  int metal(uint32_t colour);
  int enamel(uint32_t colour);
  int cloth(uint32_t colour);
  int timber(uint32_t colour);
  int jewel(uint32_t colour);
  int light(uint32_t colour);

  // Everything that `build` makes is moved to the pose.
  void at(Pose pose, const std::function<void()>& build);

  void box(int paint, V3 lo, V3 hi, float bevel = .03f);
  void slab(int paint, const std::vector<V2>& outline, float from, float to, float slope = .6f);  // convex, along z
  void lathe(int paint, V3 from, V3 axis, const std::vector<V2>& profile, int sides = 28);
  void rod(int paint, V3 from, V3 to, float radius);
  void pipe(int paint, V3 from, V3 bend, V3 to, float radius);
  void ball(int paint, V3 middle, float radius);
  void hoop(int paint, V3 middle, V3 axis, float radius, float thickness);
  // A smooth skin over u and v from 0 to 1; seen from outside, u runs to the right and v up.
  void skin(int paint, int across, int up, const std::function<V3(float u, float v)>& point);

  // Reliefs, stars and the like lie flat, with their faces along z.
  void relief(int paint, const std::string& emblem, V3 middle, float size);
  void star(int paint, V3 middle, float radius, int points = 5, float waist = .44f);
  void brilliant(int paint, V3 middle, float radius, int sides = 8);
  void cog(int paint, V3 middle, float radius, int teeth);
  void medallion(int rim, int face, const std::string& emblem, V3 middle, float radius);
  void wings(int paint, V3 middle, float apart, float span, int feathers = 5);
  void laurel(int paint, V3 middle, float radius, int leaves = 7);

 private:
  void leaf(int paint, V3 from, float degrees, float length, float width);
};

std::vector<V2> polygon(int corners, float radius, float turnDegrees = 0);
inline V3 onCircle(float degrees, float radius = 1, float z = 0) { return around(radians(degrees), radius, z); }
