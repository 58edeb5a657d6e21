// Solids built from a few shapes and drawn with soft light: tanks, items, buildings.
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

  int addPaint(Paint p) {
    paints.push_back(std::move(p));
    return int(paints.size()) - 1;
  }
  void use(int paint) { paint_ = paint; }
  void part(int p) { part_ = p; }

  struct Plane {
    V3 n;
    float d;
  };  // keeps dot(n, p) <= d
  void convex(std::vector<Plane> planes, float bevel);
  void box(V3 lo, V3 hi, float bevel, Pose pose = {});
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
  void quad(V3 a, V3 b, V3 c, V3 d);
  void tri(V3 a, V3 b, V3 c, float edge = 0);
  void triSmooth(V3 a, V3 b, V3 c, V3 na, V3 nb, V3 nc, float edge = 0);
  void add(const Solid& other, Pose pose);                           // brings its paints along
  void add(const std::vector<std::pair<const Solid*, Pose>>& many);  // quicker than one by one
  Solid posed(const Pose& pose) const;          // moves the paint's pattern along, unlike `add`; only for upright poses
  Solid turned(float yaw, V3 move = {}) const;  // moved, then turned about the origin, with the paint's pattern

 private:
  int paint_ = 0, part_ = 0;
};

struct Camera {
  V3 eye, right, up, back;  // `back` points from the scene to the eye
  float scale = 1;          // pixels per unit (at distance 1 for a perspective view)
  bool perspective = false;
  V2 centre;  // where the eye's axis meets the picture
  static Camera slanted(float elevationDegrees, float pixelsPerUnit, V2 centre, V3 target = {});
  static Camera lens(V3 eye, V3 target, float pixelsAtDistance1, V2 centre);
  V2 project(V3 p) const;  // picture point, y down
};

struct Light {
  V3 towards;
  Rgb colour;
  bool key;  // belongs to the sun or another main light, not to the sky
};

struct Shot {  // one drawn picture
  int w = 0, h = 0;
  std::vector<float> rgba;  // linear light, premultiplied
};

struct DrawOptions {
  int samples = 3;        // per pixel and axis
  bool shadow = false;    // draw the shadow on the ground z = 0
  int onlyPart = -1;      // keep only pixels whose nearest surface is this part
  int hidePart = -1;      // leave this part out of the picture (its shadow stays)
  Shot* front = nullptr;  // a second picture, for all parts but 0: something may be drawn between both
  float exposure = 1;
  float shadowMap = 420;  // points along each side of a key light's map, see Lighting; others have half
  int skyLights = 36, keyLights = 14;
  Rgb sky{.52f, .60f, .72f}, key{2.55f, 2.28f, 1.85f}, bounce{.20f, .17f, .12f};
  V3 keyFrom{-.62f, -.28f, .80f};           // where the key light stands: to the camera's right, away from it, up
  std::vector<Light> extra;                 // more lights; their `towards` has the axes of `keyFrom`
  std::function<Rgb(Rgb seen, V3 at)> air;  // the colour of a place, seen through the air before it
};

// The lights of a scene, each with a map of what it reaches.
class Lighting {
 public:
  Lighting(const Solid& s, const Camera& c, const DrawOptions& o);
  struct Sum {
    Rgb light;
    float sky, key;
    V3 keyDir;
  };
  Sum at(V3 p, V3 n) const;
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
  FourInts step(Four nearness) const;
  bool sees(const Map& m, V3 fromCentre) const;
  float share(const Map& m, V3 fromCentre) const;  // how much of the light reaches a place; a shadow's edge is soft
  std::vector<Map> maps_;
  V3 centre_, keyDir_;
  float radius_ = 1, texel_ = 1;
  bool hasFewKeys_, hasSmallSky_;  // if so, `share` is asked, not `sees`, whose hard edges would show
  Rgb bounce_;
};

Shot draw(const Solid& s, const Camera& c, int w, int h, const DrawOptions& o = {});
Shot draw(const Solid& s, const Camera& c, int w, int h, const DrawOptions& o, const Lighting& lights);
