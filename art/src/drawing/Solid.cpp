/*
 * Builds bodies out of triangles, each of which carries the index of its paint. The shape methods
 * come down to a few cores: box() goes through prism() to convex(), which cuts faces out of
 * planes, while tube() and rod() go through lathe(). All of these end in triSmooth(), which stamps
 * the current paint and part on the triangle, so use() and part() have to be called before the
 * shape they are meant for. add() and posed() work on finished triangles instead.
 */
#include "drawing/Solid.h"

namespace {
struct Angle {
  float cos, sin;
  explicit Angle(float degrees) : cos(std::cos(degrees * (kPi / 180))), sin(std::sin(degrees * (kPi / 180))) {}
};

// A pose that computes the sines and cosines of its angles only once, for solids of many points.
class Posing {
 public:
  explicit Posing(const Pose& pose) : pose_(pose), yaw_(pose.yaw), pitch_(pose.pitch), roll_(pose.roll) {}
  // Roll comes first, then pitch, then yaw, each on the result of the one before; another order
  // would give another pose. A positive pitch lifts the x axis: at 90 degrees {1, 0, 0} becomes
  // {0, 0, 1}.
  V3 turn(V3 v) const {
    v = {v.x, v.y * roll_.cos - v.z * roll_.sin, v.y * roll_.sin + v.z * roll_.cos};
    v = {v.x * pitch_.cos - v.z * pitch_.sin, v.y, v.x * pitch_.sin + v.z * pitch_.cos};
    return {v.x * yaw_.cos - v.y * yaw_.sin, v.x * yaw_.sin + v.y * yaw_.cos, v.z};
  }
  void operator()(Tri& t) const {
    for (int i = 0; i < 3; ++i) t.p[i] = turn(t.p[i]) * pose_.size + pose_.at, t.n[i] = turn(t.n[i]);
  }

 private:
  const Pose pose_;
  const Angle yaw_, pitch_, roll_;
};
}  // namespace

V3 Pose::turn(V3 v) const { return Posing(*this).turn(v); }

namespace {
V3 across(V3 axis) {  // some direction at right angles to it
  // The cross product shrinks to nothing as the axis nears kUp, so the x axis then takes its
  // place. The test expects an axis of length 1.
  return unit(cross(std::fabs(axis.z) < .9f ? kUp : V3{1, 0, 0}, axis));
}

struct Face {
  std::vector<V3> corners;
  std::vector<int> cutBy;  // for each corner the plane that cut the edge from there to the next one; -1 for none
};

// What is left of a face after all that lies beyond the plane is cut off.
Face cut(const Face& face, const Solid::Plane& plane, int number) {
  Face rest;
  const auto keep = [&](V3 corner, int cutBy) { rest.corners.push_back(corner), rest.cutBy.push_back(cutBy); };
  for (size_t i = 0; i < face.corners.size(); ++i) {
    const V3 a = face.corners[i], b = face.corners[(i + 1) % face.corners.size()];
    const float beyondA = dot(plane.n, a) - plane.d, beyondB = dot(plane.n, b) - plane.d;
    // Only called when one distance is above 0 and the other isn't, so the divisor can't be 0.
    // With distances of -1 and 3 the crossing lies a quarter of the way from a to b.
    const auto crossing = [&] { return a + (b - a) * (beyondA / (beyondA - beyondB)); };
    if (beyondA <= 0) {
      keep(a, face.cutBy[i]);
      // From this crossing the rest runs along the cutting plane, so the new edge gets that
      // plane's number. The edge that comes back in at the other crossing keeps its old one.
      if (beyondB > 0) keep(crossing(), number);
    } else if (beyondB <= 0) {
      keep(crossing(), face.cutBy[i]);
    }
  }
  return rest;
}

// Gives one face per plane at the same index, empty where the other planes cut everything away. A
// face starts as a square of 6000 units a side; an edge still marked -1 at the end was reached by
// no plane.
std::vector<Face> facesOf(const std::vector<Solid::Plane>& planes) {
  constexpr float kHuge = 3000;
  std::vector<Face> faces(planes.size());
  for (size_t i = 0; i < planes.size(); ++i) {
    const V3 n = planes[i].n, u = across(n), v = cross(n, u), middle = n * planes[i].d;
    Face face{{middle - u * kHuge - v * kHuge, middle + u * kHuge - v * kHuge, middle + u * kHuge + v * kHuge,
               middle - u * kHuge + v * kHuge},
              {-1, -1, -1, -1}};
    for (size_t j = 0; j < planes.size() && face.corners.size() > 2; ++j)
      if (j != i) face = cut(face, planes[j], int(j));
    if (face.corners.size() > 2) faces[i] = std::move(face);
  }
  return faces;
}
}  // namespace

void Solid::tri(V3 a, V3 b, V3 c, float edge) {
  const V3 n = unit(cross(b - a, c - a));
  triSmooth(a, b, c, n, n, n, edge);
}

void Solid::triSmooth(V3 a, V3 b, V3 c, V3 na, V3 nb, V3 nc, float edge) {
  tris.push_back({{a, b, c}, {na, nb, nc}, paint_, edge, part_});
}

void Solid::quad(V3 a, V3 b, V3 c, V3 d) { tri(a, b, c), tri(a, c, d); }

void Solid::star(V3 middle, float radius, float waist, float rise, int points) {
  const auto rim = [&](int corner) {
    const float turn = kPi * corner / points + kPi / 2, reach = corner % 2 ? waist : radius;
    return middle + V3{std::cos(turn) * reach, std::sin(turn) * reach, 0};
  };
  for (int i = 0; i < 2 * points; ++i) tri(middle + V3{0, 0, rise}, rim(i), rim(i + 1));
}

// Works in two passes: the first finds the faces of the sharp body and adds a plane for each edge
// worth bevelling, the second cuts all faces anew. The added planes follow the first `flat` ones,
// which is how the last loop knows a chamfer. Normals must come in with length 1.
void Solid::convex(std::vector<Plane> planes, float bevel) {
  constexpr float kNearlyFlat = .985f;  // an edge between faces whose normals are so alike needs no bevel
  const size_t flat = planes.size();
  if (bevel > 0) {
    const std::vector<Face> faces = facesOf(planes);
    for (size_t i = 0; i < flat; ++i)
      for (size_t k = 0; k < faces[i].corners.size(); ++k) {
        const int other = faces[i].cutBy[k];
        // Both faces list the edge they share, so only the one with the lower number handles it.
        // This also drops the -1 of uncut edges.
        if (other <= int(i)) continue;
        const V3 a = faces[i].corners[k], b = faces[i].corners[(k + 1) % faces[i].corners.size()];
        const float alike = dot(planes[i].n, planes[size_t(other)].n);
        if (length(b - a) < 1e-3f || alike > kNearlyFlat) continue;
        const V3 n = unit(planes[i].n + planes[size_t(other)].n);
        // The square root is the sine of half the angle between the normals, so the chamfer takes
        // `bevel` off both faces at any angle. At right angles `alike` is 0, and a bevel of .1
        // sets the plane .071 below the edge.
        planes.push_back({n, dot(n, a) - bevel * std::sqrt((1 - alike) / 2)});
      }
  }
  const std::vector<Face> faces = facesOf(planes);
  for (size_t i = 0; i < faces.size(); ++i)
    for (size_t k = 2; k < faces[i].corners.size(); ++k) {
      const std::vector<V3>& at = faces[i].corners;
      const V3 n = planes[i].n;
      triSmooth(at[0], at[k - 1], at[k], n, n, n, i < flat ? 0.f : 1.f);
    }
}

void Solid::box(V3 corner, V3 opposite, float bevel, Pose pose) {
  const V3 lo = least(corner, opposite), hi = most(corner, opposite);
  prism({{lo.x, lo.y}, {hi.x, lo.y}, {hi.x, hi.y}, {lo.x, hi.y}}, 'z', lo.z, hi.z, bevel, 0, pose);
}

void Solid::prism(const std::vector<V2>& outline, char axis, float a, float b, float bevel, float slope, Pose pose) {
  const auto place = [&](V2 p, float along) {
    return axis == 'z' ? V3{p.x, p.y, along} : axis == 'y' ? V3{p.x, along, p.y} : V3{along, p.x, p.y};
  };
  V3 middle{};
  for (V2 p : outline) middle += place(p, (a + b) / 2) * (1.f / outline.size());
  std::vector<Plane> planes;
  const auto keep = [&](V3 n, V3 through) { planes.push_back({n, dot(n, pose(through))}); };
  const V3 along = place({0, 0}, 1), end = unit(pose.turn(along));
  keep(-end, place(outline[0], a)), keep(end, place(outline[0], b));
  for (size_t i = 0; i < outline.size(); ++i) {
    const V3 p = place(outline[i], a), q = place(outline[(i + 1) % outline.size()], a);
    V3 n = unit(cross(q - p, along));
    // The outline may run either way round, and the choice of axis changes its sense too, so the
    // side away from the middle decides.
    if (dot(n, p - middle) < 0) n = -n;
    // The tilted plane still passes through the outline at a, which keeps its full size there.
    // With a slope of .1 the side stands .1 further in after one unit along the axis.
    n = n + along * slope;
    keep(unit(pose.turn(dot(n, p - middle) < 0 ? -n : n)), p);
  }
  convex(std::move(planes), bevel);
}

// The order of the profile decides what is outside: it has to leave the axis at the near end, run
// forward and come back at the far end, as in rod(). Run the other way, its normals would point
// inwards.
void Solid::lathe(V3 from, V3 axis, const std::vector<V2>& outline, int sides, float bevel) {
  constexpr float kStraight = -.8f;  // a corner that bends less needs no bevel
  axis = unit(axis);
  const V3 u = across(axis), v = cross(axis, u);
  struct Ring {
    V2 at;
    bool isEdge;  // from here to the next ring
  };
  std::vector<Ring> rings;
  for (size_t i = 0; i < outline.size(); ++i) {
    const V2 p = outline[i];
    if (bevel > 0 && i > 0 && i + 1 < outline.size()) {
      const V2 a = outline[i - 1] - p, b = outline[i + 1] - p;
      const float toA = length(a), toB = length(b);
      if (toA > 1e-5f && toB > 1e-5f && (a.x * b.x + a.y * b.y) / (toA * toB) > kStraight) {
        // The corner gives way to two rings, and the band between them is the chamfer. Taking at
        // most .4 of a piece leaves a fifth of it when both its ends are cut.
        rings.push_back({p + a * (std::min(bevel, toA * .4f) / toA), true});
        rings.push_back({p + b * (std::min(bevel, toB * .4f) / toB), false});
        continue;
      }
    }
    rings.push_back({p, false});
  }
  for (size_t i = 0; i + 1 < rings.size(); ++i) {
    const V2 a = rings[i].at, b = rings[i + 1].at, way = b - a;
    const float reach = length(way), edge = rings[i].isEdge ? 1 : 0;
    if (reach < 1e-6f) continue;
    const float along = -way.y / reach, out = way.x / reach;  // the normal, if the profile runs along the axis
    for (int side = 0; side < sides; ++side) {
      const float turn0 = 2 * kPi * side / sides, turn1 = 2 * kPi * (side + 1) / sides;
      const V3 out0 = u * std::cos(turn0) + v * std::sin(turn0), out1 = u * std::cos(turn1) + v * std::sin(turn1);
      const V3 n0 = unit(out0 * out + axis * along), n1 = unit(out1 * out + axis * along);
      const V3 a0 = from + axis * a.x + out0 * a.y, a1 = from + axis * a.x + out1 * a.y;
      const V3 b0 = from + axis * b.x + out0 * b.y, b1 = from + axis * b.x + out1 * b.y;
      // At radius 0 two corners of the quad fall together, so only one of its two triangles is
      // drawn.
      if (a.y > 1e-6f) triSmooth(a0, a1, b1, n0, n1, n1, edge);
      if (b.y > 1e-6f) triSmooth(a0, b1, b0, n0, n1, n0, edge);
    }
  }
}

void Solid::loft(const std::vector<Ring>& rings, int sides, Pose pose) {
  const int count = int(rings.size());
  const auto id = [&](int ring, int side) {  // of a point; sides go round, and there is nothing beyond the last ring
    // Clamping makes the first and last ring stand in for their missing neighbours, and adding
    // `sides` allows a side of -1. With 8 sides, id(2, -1) is 2 * 8 + 7 = 23.
    return size_t(std::clamp(ring, 0, count - 1) * sides + (side + sides) % sides);
  };
  std::vector<V3> points(size_t(count * sides)), normals(points.size());
  for (int i = 0; i < count; ++i)
    for (int side = 0; side < sides; ++side) {
      const Ring& ring = rings[size_t(i)];
      // A `square` of 2 makes the power 1 and leaves a plain ellipse; 4 makes it .5, which lifts
      // the .71 at 45 degrees to .84 and fills the corner.
      const float turn = 2 * kPi * side / sides, c = std::cos(turn), s = std::sin(turn), power = 2 / ring.square;
      const float x = std::copysign(std::pow(std::fabs(c), power), c),
                  y = std::copysign(std::pow(std::fabs(s), power), s);
      points[id(i, side)] = {ring.x + x * (c > 0 ? ring.front : ring.back), y * ring.side, ring.z};
    }
  for (int i = 0; i < count; ++i)
    for (int side = 0; side < sides; ++side)
      normals[id(i, side)] = unit(
          cross(points[id(i, side + 1)] - points[id(i, side - 1)], points[id(i + 1, side)] - points[id(i - 1, side)]));
  const auto skin = [&](size_t a, size_t b, size_t c) {
    triSmooth(pose(points[a]), pose(points[b]), pose(points[c]), pose.turn(normals[a]), pose.turn(normals[b]),
              pose.turn(normals[c]));
  };
  for (int i = 0; i + 1 < count; ++i)
    for (int side = 0; side < sides; ++side) {
      skin(id(i, side), id(i, side + 1), id(i + 1, side + 1));
      skin(id(i, side), id(i + 1, side + 1), id(i + 1, side));
    }
  const V3 top{rings.back().x, 0, rings.back().z}, up = pose.turn(kUp);
  for (int side = 0; side < sides; ++side)
    triSmooth(pose(points[id(count - 1, side)]), pose(points[id(count - 1, side + 1)]), pose(top), up, up, up);
}

void Solid::tube(const std::vector<V3>& path, float r, int sides) {
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    const V3 way = path[i + 1] - path[i];
    const float reach = length(way), over = r * .3f;  // the pieces reach into each other
    if (reach > 1e-5f) lathe(path[i], way, {{-over, 0}, {-over, r}, {reach + over, r}, {reach + over, 0}}, sides);
  }
}

void Solid::rod(V3 from, V3 to, float radius, int sides) {
  const float reach = length(to - from);
  lathe(from, to - from, {{0, 0}, {0, radius}, {reach, radius}, {reach, 0}}, sides, radius * .12f);
}

void Solid::add(const Solid& o, Pose pose) {
  // Has to be read before the insert: the paints that come in start at this index, so the new
  // triangles' paint numbers move up by it.
  const int base = int(paints.size());
  const size_t first = tris.size();
  paints.insert(paints.end(), o.paints.begin(), o.paints.end());
  tris.insert(tris.end(), o.tris.begin(), o.tris.end());
  const Posing put(pose);
  for (size_t i = first; i < tris.size(); ++i) put(tris[i]), tris[i].paint += base;
}

void Solid::add(const std::vector<std::pair<const Solid*, Pose>>& many) {
  size_t all = tris.size();
  for (const auto& [solid, pose] : many) all += solid->tris.size();
  tris.reserve(all);
  for (const auto& [solid, pose] : many) add(*solid, pose);
}

Solid Solid::posed(const Pose& pose) const {
  Solid s = *this;
  const float a = radians(pose.yaw), c = std::cos(a), sn = std::sin(a);
  const auto back = [c, sn](V3 v) { return V3{v.x * c + v.y * sn, v.y * c - v.x * sn, v.z}; };
  std::for_each(s.tris.begin(), s.tris.end(), Posing(pose));
  for (Paint& paint : s.paints)
    paint = [back, at = pose.at, smaller = 1 / pose.size, still = std::move(paint)](V3 p, V3 n, float edge) {
      return still(back(p - at) * smaller, back(n), edge);
    };
  return s;
}

// posed() turns before it moves, so the move is turned beforehand: a yaw of 90 makes {1, 0, 0}
// into {0, 1, 0}.
Solid Solid::turned(float yaw, V3 move) const { return posed({Pose{{}, yaw}.turn(move), yaw}); }

std::vector<V2> scaled(std::vector<V2> outline, V2 by) {
  for (V2& p : outline) p = {p.x * by.x, p.y * by.y};
  return outline;
}
