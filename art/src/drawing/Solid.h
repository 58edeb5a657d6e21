// Solids built from a few shapes: tanks, items, buildings.
// Axes: x forward or right, y left or away, z up; the ground is z = 0.
#pragma once
#include <functional>
#include <vector>
#include "drawing/Num.h"

// What a surface looks like at one point.
struct Finish {
  Rgb colour;
  float gloss = .25f;  // 0 dull .. 1 mirror-like
  float metal = 0;     // 0 paint .. 1 bare metal
  float glow = 0;      // light of its own
  float rough = 0;     // height of small bumps
};
// `edge` is 1 on the chamfers between faces, where paint wears off.
using Paint = std::function<Finish(V3 p, V3 n, float edge)>;

struct Tri {
  V3 p[3], n[3];
  int paint = 0;
  float edge = 0;
  int part = 0;  // 0 unless a caller wants to tell parts of the picture apart
};

struct Pose {  // turns by `roll` about x, `pitch` about y and `yaw` about z (degrees), then scales, then moves
  V3 at{};
  float yaw = 0, pitch = 0, roll = 0, size = 1;
  V3 turn(V3 v) const;
  V3 operator()(V3 v) const { return turn(v) * size + at; }
};

class Solid {
 public:
  std::vector<Tri> tris;
  std::vector<Paint> paints;

  Solid() = default;
  explicit Solid(Paint paint) { use(std::move(paint)); }

  int addPaint(Paint p) {
    paints.push_back(std::move(p));
    return int(paints.size()) - 1;
  }
  Solid& use(int paint) {  // for all shapes from here on
    paint_ = paint;
    return *this;
  }
  Solid& use(Paint paint) { return use(addPaint(std::move(paint))); }
  void part(int p) { part_ = p; }

  struct Plane {  // keeps dot(n, p) <= d
    V3 n;
    float d;
    static Plane through(V3 p, V3 towards) { return {unit(towards), dot(unit(towards), p)}; }
  };
  void convex(std::vector<Plane> planes, float bevel);
  void box(V3 corner, V3 opposite, float bevel, Pose pose = {});
  // A convex outline pushed along an axis ('x', 'y' or 'z') from a to b; `slope` pulls the
  // sides in per unit of length. The outline's two coordinates are the other two axes in order.
  void prism(const std::vector<V2>& outline, char axis, float a, float b, float bevel, float slope = 0, Pose pose = {});
  // Turns a profile of {distance along the axis, radius} around the axis.
  void lathe(V3 from, V3 axis, const std::vector<V2>& profile, int sides, float bevel = 0);
  // Rounded outlines, stacked from below, make a cast shape. Each lies at the height `z` and reaches so far from `x` to
  // the front, the back and both sides. `square` is 2 for an ellipse, and more for squarer outlines.
  struct Ring {
    float z, x, front, back, side, square;
  };
  void loft(const std::vector<Ring>& rings, int sides, Pose pose = {});
  void tube(const std::vector<V3>& path, float r, int sides = 6);
  void rod(V3 from, V3 to, float radius, int sides = 20);  // its ends are flat, with soft edges
  void quad(V3 a, V3 b, V3 c, V3 d);
  void tri(V3 a, V3 b, V3 c, float edge = 0);
  // Lies flat and rises to a point in the middle. Its rays reach `radius` far, the notches between them `waist`.
  void star(V3 middle, float radius, float waist, float rise, int points = 5);
  void triSmooth(V3 a, V3 b, V3 c, V3 na, V3 nb, V3 nc, float edge = 0);
  // The cell between the knots i, j and i + 1, j + 1 of a smooth net. Its shading also asks for the knots around it.
  template <class Knot>
  void netCell(int i, int j, const Knot& knot) {
    const auto normal = [&](int i, int j) {
      return unit(cross(knot(i + 1, j) - knot(i - 1, j), knot(i, j + 1) - knot(i, j - 1)));
    };
    for (int k : {0, 1})
      triSmooth(knot(i, j), knot(i + 1, j + k), knot(i + 1 - k, j + 1), normal(i, j), normal(i + 1, j + k),
                normal(i + 1 - k, j + 1));
  }
  void add(const Solid& other, Pose pose);                           // brings its paints along
  void add(const std::vector<std::pair<const Solid*, Pose>>& many);  // quicker than one by one
  Solid posed(const Pose& pose) const;          // moves the paint's pattern along, unlike `add`; only for upright poses
  Solid turned(float yaw, V3 move = {}) const;  // moved, then turned about the origin, with the paint's pattern

 private:
  int paint_ = 0, part_ = 0;
};

std::vector<V2> scaled(std::vector<V2> outline, V2 by);
inline std::vector<V2> scaled(const std::vector<V2>& outline, float by) { return scaled(outline, V2{by, by}); }
