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

// ---------------------------------------------------------------- shapes

namespace {
struct Face {
  std::vector<V3> at;
  std::vector<int> owner;
};  // owner[i]: plane that cut the edge i -> i+1

std::vector<Face> facesOf(const std::vector<Solid::Plane>& planes) {
  std::vector<Face> faces(planes.size());
  for (size_t i = 0; i < planes.size(); ++i) {
    V3 n = planes[i].n, u = unit(cross(std::fabs(n.z) < .9f ? V3{0, 0, 1} : V3{1, 0, 0}, n)), v = cross(n, u);
    const float big = 3000;
    V3 c = n * planes[i].d;
    Face f{{c - u * big - v * big, c + u * big - v * big, c + u * big + v * big, c - u * big + v * big},
           {-1, -1, -1, -1}};
    for (size_t j = 0; j < planes.size() && f.at.size() > 2; ++j) {
      if (j == i) continue;
      Face g;
      size_t m = f.at.size();
      for (size_t k = 0; k < m; ++k) {
        V3 a = f.at[k], b = f.at[(k + 1) % m];
        float da = dot(planes[j].n, a) - planes[j].d, db = dot(planes[j].n, b) - planes[j].d;
        if (da <= 0) {
          g.at.push_back(a);
          g.owner.push_back(f.owner[k]);
          if (db > 0) {
            g.at.push_back(a + (b - a) * (da / (da - db)));
            g.owner.push_back(int(j));
          }
        } else if (db <= 0) {
          g.at.push_back(a + (b - a) * (da / (da - db)));
          g.owner.push_back(f.owner[k]);
        }
      }
      f = std::move(g);
    }
    if (f.at.size() > 2) faces[i] = std::move(f);
  }
  return faces;
}
}  // namespace

void Solid::tri(V3 a, V3 b, V3 c, float edge) {
  V3 n = unit(cross(b - a, c - a));
  tris.push_back({{a, b, c}, {n, n, n}, paint_, edge, part_});
}
void Solid::triSmooth(V3 a, V3 b, V3 c, V3 na, V3 nb, V3 nc, float edge) {
  tris.push_back({{a, b, c}, {na, nb, nc}, paint_, edge, part_});
}
void Solid::quad(V3 a, V3 b, V3 c, V3 d) {
  tri(a, b, c);
  tri(a, c, d);
}

void Solid::convex(std::vector<Plane> planes, float bevel) {
  size_t flat = planes.size();
  if (bevel > 0) {
    auto faces = facesOf(planes);
    for (size_t i = 0; i < flat; ++i)
      for (size_t k = 0; k < faces[i].at.size(); ++k) {
        int j = faces[i].owner[k];
        if (j <= int(i)) continue;
        V3 a = faces[i].at[k], b = faces[i].at[(k + 1) % faces[i].at.size()];
        float c = dot(planes[i].n, planes[j].n);
        if (length(b - a) < 1e-3f || c > .985f) continue;
        V3 n = unit(planes[i].n + planes[j].n);
        planes.push_back({n, dot(n, a) - bevel * std::sqrt((1 - c) / 2)});
      }
  }
  auto faces = facesOf(planes);
  for (size_t i = 0; i < faces.size(); ++i)
    for (size_t k = 2; k < faces[i].at.size(); ++k) {
      const auto& f = faces[i].at;
      V3 n = planes[i].n;
      tris.push_back({{f[0], f[k - 1], f[k]}, {n, n, n}, paint_, i < flat ? 0.f : 1.f, part_});
    }
}

void Solid::box(V3 lo, V3 hi, float bevel, Pose pose) {
  prism({{lo.x, lo.y}, {hi.x, lo.y}, {hi.x, hi.y}, {lo.x, hi.y}}, 'z', lo.z, hi.z, bevel, 0, pose);
}

void Solid::prism(const std::vector<V2>& outline, char axis, float a, float b, float bevel, float slope, Pose pose) {
  auto place = [&](V2 p, float t) {
    return axis == 'z' ? V3{p.x, p.y, t} : axis == 'y' ? V3{p.x, t, p.y} : V3{t, p.x, p.y};
  };
  V3 mid{};
  for (V2 p : outline) mid += place(p, (a + b) / 2) * (1.f / outline.size());
  std::vector<Plane> planes;
  auto keep = [&](V3 n, V3 p) {
    if (dot(n, p - mid) < 0) n = -n;
    n = unit(pose.turn(n));
    planes.push_back({n, dot(n, pose(p))});
  };
  V3 along = place({0, 0}, 1);
  keep(along, place(outline[0], a));
  planes.back().n = -unit(pose.turn(along)), planes.back().d = dot(planes.back().n, pose(place(outline[0], a)));
  planes.push_back({unit(pose.turn(along)), dot(unit(pose.turn(along)), pose(place(outline[0], b)))});
  for (size_t i = 0; i < outline.size(); ++i) {
    V3 p = place(outline[i], a), q = place(outline[(i + 1) % outline.size()], a);
    V3 n = unit(cross(q - p, along));
    if (dot(n, p - mid) < 0) n = -n;
    keep(n + along * slope, p);
  }
  convex(std::move(planes), bevel);
}

void Solid::lathe(V3 from, V3 axis, const std::vector<V2>& outline, int sides, float bevel) {
  axis = unit(axis);
  V3 u = unit(cross(std::fabs(axis.z) < .9f ? V3{0, 0, 1} : V3{1, 0, 0}, axis)), v = cross(axis, u);
  struct Ring {
    V2 at;
    bool edge;
  };
  std::vector<Ring> prof;
  for (size_t i = 0; i < outline.size(); ++i) {
    V2 p = outline[i];
    if (bevel > 0 && i > 0 && i + 1 < outline.size()) {
      V2 a = outline[i - 1] - p, b = outline[i + 1] - p;
      float la = std::hypot(a.x, a.y), lb = std::hypot(b.x, b.y);
      if (la > 1e-5f && lb > 1e-5f && (a.x * b.x + a.y * b.y) / (la * lb) > -.8f) {
        prof.push_back({p + a * (std::min(bevel, la * .4f) / la), true});
        prof.push_back({p + b * (std::min(bevel, lb * .4f) / lb), false});
        continue;
      }
    }
    prof.push_back({p, false});
  }
  for (size_t i = 0; i + 1 < prof.size(); ++i) {
    V2 a = prof[i].at, b = prof[i + 1].at;
    V2 d = b - a;
    float l = std::hypot(d.x, d.y);
    if (l < 1e-6f) continue;
    float nt = -d.y / l, nr = d.x / l;  // outward for a profile that runs along the axis
    float edge = prof[i].edge ? 1.f : 0.f;
    for (int k = 0; k < sides; ++k) {
      float t0 = 2 * kPi * k / sides, t1 = 2 * kPi * (k + 1) / sides;
      V3 r0 = u * std::cos(t0) + v * std::sin(t0), r1 = u * std::cos(t1) + v * std::sin(t1);
      V3 n0 = unit(r0 * nr + axis * nt), n1 = unit(r1 * nr + axis * nt);
      V3 a0 = from + axis * a.x + r0 * a.y, a1 = from + axis * a.x + r1 * a.y;
      V3 b0 = from + axis * b.x + r0 * b.y, b1 = from + axis * b.x + r1 * b.y;
      if (a.y > 1e-6f) triSmooth(a0, a1, b1, n0, n1, n1, edge);
      if (b.y > 1e-6f) triSmooth(a0, b1, b0, n0, n1, n0, edge);
    }
  }
}

void Solid::loft(const std::vector<Ring>& rings, int sides, Pose pose) {
  auto at = [&](const Ring& r, int k) {
    float t = 2 * kPi * k / sides, c = std::cos(t), s = std::sin(t), e = 2 / r.square;
    float x = std::copysign(std::pow(std::fabs(c), e), c), y = std::copysign(std::pow(std::fabs(s), e), s);
    return V3{r.x + x * (c > 0 ? r.front : r.back), y * r.side, r.z};
  };
  int n = int(rings.size());
  std::vector<V3> p(size_t(n * sides)), nm(size_t(n * sides));
  for (int i = 0; i < n; ++i)
    for (int k = 0; k < sides; ++k) p[size_t(i * sides + k)] = at(rings[size_t(i)], k);
  auto id = [&](int i, int k) { return size_t(std::clamp(i, 0, n - 1) * sides + (k + sides) % sides); };
  for (int i = 0; i < n; ++i)
    for (int k = 0; k < sides; ++k)
      nm[id(i, k)] = unit(cross(p[id(i, k + 1)] - p[id(i, k - 1)], p[id(i + 1, k)] - p[id(i - 1, k)]));
  auto out = [&](size_t a, size_t b, size_t c) {
    triSmooth(pose(p[a]), pose(p[b]), pose(p[c]), pose.turn(nm[a]), pose.turn(nm[b]), pose.turn(nm[c]));
  };
  for (int i = 0; i + 1 < n; ++i)
    for (int k = 0; k < sides; ++k) {
      out(id(i, k), id(i, k + 1), id(i + 1, k + 1));
      out(id(i, k), id(i + 1, k + 1), id(i + 1, k));
    }
  V3 top{rings.back().x, 0, rings.back().z}, up = pose.turn({0, 0, 1});
  for (int k = 0; k < sides; ++k) triSmooth(pose(p[id(n - 1, k)]), pose(p[id(n - 1, k + 1)]), pose(top), up, up, up);
}

void Solid::tube(const std::vector<V3>& path, float r, int sides) {
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    float l = length(path[i + 1] - path[i]);
    if (l > 1e-5f)
      lathe(path[i], path[i + 1] - path[i], {{-r * .3f, 0}, {-r * .3f, r}, {l + r * .3f, r}, {l + r * .3f, 0}}, sides);
  }
}

void Solid::add(const Solid& o, Pose pose) {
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
  const float a = pose.yaw * kPi / 180, c = std::cos(a), sn = std::sin(a);
  const auto back = [c, sn](V3 v) { return V3{v.x * c + v.y * sn, v.y * c - v.x * sn, v.z}; };
  std::for_each(s.tris.begin(), s.tris.end(), Posing(pose));
  for (Paint& paint : s.paints)
    paint = [back, at = pose.at, smaller = 1 / pose.size, still = std::move(paint)](V3 p, V3 n, float edge) {
      return still(back(p - at) * smaller, back(n), edge);
    };
  return s;
}

Solid Solid::turned(float yaw, V3 move) const { return posed({Pose{{}, yaw}.turn(move), yaw}); }

// ---------------------------------------------------------------- cameras

Camera Camera::slanted(float e, float scale, V2 centre, V3 target) {
  float s = std::sin(e * kPi / 180), c = std::cos(e * kPi / 180);
  return {target, {1, 0, 0}, {0, s, c}, {0, -c, s}, scale, false, centre};
}
Camera Camera::lens(V3 eye, V3 target, float scale, V2 centre) {
  V3 back = unit(eye - target), right = unit(cross({0, 0, 1}, back));
  return {eye, right, cross(back, right), back, scale, true, centre};
}
V2 Camera::project(V3 p) const {
  V3 d = p - eye;
  float k = perspective ? scale / std::max(1e-3f, -dot(d, back)) : scale;
  return {centre.x + dot(d, right) * k, centre.y - dot(d, up) * k};
}

// ---------------------------------------------------------------- filling

namespace {
struct Window {  // a part of a grid of points; `right` and `bottom` are the first ones beyond it
  int left, top, right, bottom;
};

// Calls put(x, y, inside, depth) for every four points in a row of which some lie within both a triangle and the
// window. The triangle's corners are x, y and depth.
template <class Put>
void fill(const Four (&corners)[3], const Window& w, Put put) {
  const auto [a, b, c] = corners;
  const float area = (b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1]);
  if (std::fabs(area) < 1e-9f) return;
  const FourInts from = toInt(most(Four{float(w.left), float(w.top)}, least(least(a, b), c) + .5f));
  const FourInts to = toInt(least(Four{float(w.right), float(w.bottom)}, most(most(a, b), c) + .5f));
  const int x0 = from[0], y0 = from[1], x1 = to[0], y1 = to[1];
  if (x0 >= x1 || y0 >= y1) return;
  // How near the first point is to a and to b (1 at the corner itself, 0 on the side opposite), and how that changes
  // from point to point.
  const float inv = 1 / area, px = x0 + .5f, py = y0 + .5f;
  const float toA = ((b[0] - px) * (c[1] - py) - (c[0] - px) * (b[1] - py)) * inv, ax = (b[1] - c[1]) * inv,
              ay = (c[0] - b[0]) * inv;
  const float toB = ((c[0] - px) * (a[1] - py) - (a[0] - px) * (c[1] - py)) * inv, bx = (c[1] - a[1]) * inv,
              by = (a[0] - c[0]) * inv;
  const float riseA = a[2] - c[2], riseB = b[2] - c[2];
  for (int y = y0; y < y1; ++y) {
    const float rowA = toA + ay * float(y - y0), rowB = toB + by * float(y - y0);
    Four right{0, 1, 2, 3};
    for (int x = x0; x < x1; x += 4, right += 4) {
      const Four u = rowA + ax * right, v = rowB + bx * right;
      const FourInts inside = (u >= 0) & (v >= 0) & (u + v <= 1) & (right < float(x1 - x0));
      if (any(inside)) put(x, y, inside, c[2] + u * riseA + v * riseB);
    }
  }
}
}  // namespace

// ---------------------------------------------------------------- light

using FourSteps = uint16_t __attribute__((vector_size(8)));

Lighting::Lighting(const Solid& s, const Camera& c, const DrawOptions& o)
    : hasFewKeys_(o.keyLights < 8), hasSmallSky_(o.skyLights < 12), bounce_(o.bounce) {
  V3 lo{1e9f, 1e9f, 1e9f}, hi = -lo;
  for (const Tri& t : s.tris)
    for (V3 p : t.p) {
      lo = {std::min(lo.x, p.x), std::min(lo.y, p.y), std::min(lo.z, p.z)};
      hi = {std::max(hi.x, p.x), std::max(hi.y, p.y), std::max(hi.z, p.z)};
    }
  centre_ = (lo + hi) * .5f;
  radius_ = length(hi - lo) * .5f + .01f;
  texel_ = 2 * radius_ / o.shadowMap;

  V3 right = unit({c.right.x, c.right.y, 0}), away = cross({0, 0, 1}, right);
  keyDir_ = unit(right * o.keyFrom.x + away * o.keyFrom.y + V3{0, 0, o.keyFrom.z});
  auto addLight = [&](V3 d, Rgb col, bool key) {
    int n = int(o.shadowMap) / (key ? 1 : 2);
    maps_.push_back({{unit(d), col, key}, n, 2 * radius_ / n});
  };
  for (int i = 0; i < o.skyLights; ++i) {  // evenly spread over the sky
    float z = (i + .5f) / o.skyLights, t = i * 2.399963f, r = std::sqrt(1 - z * z);
    addLight({r * std::cos(t), r * std::sin(t), z}, o.sky * (2.f / o.skyLights), false);
  }
  V3 a = unit(cross(keyDir_, {0, 0, 1})), b = cross(keyDir_, a);
  for (int i = 0; i < o.keyLights; ++i) {
    float r = .085f * std::sqrt((i + .5f) / o.keyLights), t = i * 2.399963f;
    addLight(keyDir_ + a * (r * std::cos(t)) + b * (r * std::sin(t)), o.key * (1.f / o.keyLights), true);
  }
  for (const Light& l : o.extra) {
    Light w = l;
    w.towards = right * l.towards.x + away * l.towards.y + V3{0, 0, l.towards.z};
    addLight(w.towards, w.colour, w.key);
  }

  std::vector<V3> corners;
  corners.reserve(s.tris.size() * 3);
  for (const Tri& t : s.tris)
    for (V3 p : t.p) corners.push_back(p - centre_);
  for (Map& m : maps_) {
    const V3 d = m.light.towards, u = unit(cross(std::fabs(d.z) < .95f ? V3{0, 0, 1} : V3{1, 0, 0}, d)),
             v = cross(d, u);
    m.scale = 1 / m.texel, m.half = m.size * .5f;
    m.x = Four{u.x, v.x, d.x}, m.y = Four{u.y, v.y, d.y}, m.z = Four{u.z, v.z, d.z};
    m.steps.assign(size_t(m.size) * m.size + 3, 0);  // 3 more, as points are read by fours, also from the last one on
    for (size_t i = 0; i < corners.size(); i += 3)
      fill({m.place(corners[i]), m.place(corners[i + 1]), m.place(corners[i + 2])}, {0, 0, m.size, m.size},
           [&](int x, int y, FourInts inside, Four nearness) {
             uint16_t* known = &m.steps[size_t(y) * m.size + x];
             const FourInts before = __builtin_convertvector(load<FourSteps>(known), FourInts);
             const FourInts here = step(nearness) & inside;
             store(known, __builtin_convertvector(here > before ? here : before, FourSteps));
           });
  }
}

FourInts Lighting::step(Four nearness) const {
  return toInt(least(most((nearness / radius_ + 1.2f) * 27000, Four{} + 1), Four{} + 65535));
}

bool Lighting::sees(const Map& m, V3 fromCentre) const {
  const Four place = m.place(fromCentre);
  const FourInts at = toInt(place);
  if (at[0] < 0 || at[1] < 0 || at[0] >= m.size || at[1] >= m.size) return true;
  return m.steps[size_t(at[1]) * m.size + at[0]] <= step(place + m.texel * 1.1f)[2];
}

float Lighting::share(const Map& m, V3 fromCentre) const {
  const Four place = m.place(fromCentre);
  // Returns the mean of the 3 x 3 points around the place. The outer points count only in part.
  const float x = place[0] - 1, y = place[1] - 1;
  const int left = int(x), top = int(y);
  if (x < 0 || y < 0 || left + 2 >= m.size || top + 2 >= m.size) return 1;
  const int here = step(place + m.texel * 2)[2];
  const float u = x - left, v = y - top;
  const Four across{1 - u, 1, u, 0};
  const auto row = [&](int j) {
    const uint16_t* known = &m.steps[size_t(top + j) * m.size + left];
    return __builtin_convertvector(load<FourSteps>(known), FourInts) <= here ? across : Four{};
  };
  const Four sum = row(0) * (1 - v) + row(1) + row(2) * v;
  return (sum[0] + sum[1] + sum[2]) / 4;
}

Lighting::Sum Lighting::at(V3 p, V3 n) const {
  Sum s{{}, 0, 0, keyDir_};
  float sky = 0, key = 0;
  const V3 q = p + n * (texel_ * 1.6f) - centre_;
  for (const Map& m : maps_) {
    float c = dot(n, m.light.towards);
    (m.light.key ? key : sky) += 1;
    if (c <= 0) continue;
    const float seen = (m.light.key ? hasFewKeys_ : hasSmallSky_) ? share(m, q) : sees(m, q);
    if (seen <= 0) continue;
    s.light += m.light.colour * (c * seen);
    (m.light.key ? s.key : s.sky) += seen;
  }
  s.sky /= std::max(1.f, sky * .6f);
  s.key /= std::max(1.f, key);
  s.sky = std::min(1.f, s.sky);
  s.light += bounce_ * ((.75f - .45f * n.z) * (.25f + .75f * s.sky));
  return s;
}

float Lighting::clear(V3 p) const {
  if (length(p - centre_) > 3 * radius_) return 1;  // no shadow that one could see reaches farther
  float got = 0, all = 0, open = 0, sky = 0;
  for (const Map& m : maps_) {
    const float w = luma(m.light.colour) * m.light.towards.z, wide = m.light.key ? 0 : m.light.towards.z;
    all += w, sky += wide;
    if (sees(m, p + V3{0, 0, texel_} - centre_)) got += w, open += wide;
  }
  // Where a thing touches the ground, little of the sky is seen. This shadow has to show beside a strong sun, too.
  return got / all * mix(.45f, 1.f, sky > 0 ? ramp(.25f, .75f, open / sky) : 1);
}

// ---------------------------------------------------------------- drawing

namespace {
float film(float x) { return clamp01(x * (2.51f * x + .03f) / (x * (2.43f * x + .59f) + .14f)); }

Rgb surroundings(V3 r, V3 keyDir) {  // what a shiny surface mirrors
  float up = ramp(-.15f, .35f, r.z);
  Rgb c = mix(Rgb{.10f, .085f, .065f}, Rgb{.42f, .48f, .56f}, up);
  float lamp = std::max(0.f, dot(r, keyDir));
  return c + Rgb{2.2f, 2.0f, 1.7f} * std::pow(lamp, 14.f);
}
}  // namespace

Shot draw(const Solid& s, const Camera& c, int w, int h, const DrawOptions& o) {
  return draw(s, c, w, h, o, Lighting(s, c, o));
}

Shot draw(const Solid& s, const Camera& c, int w, int h, const DrawOptions& o, const Lighting& lights) {
  const int ss = o.samples;
  const float k = c.scale * ss;
  const V2 mid = c.centre * float(ss);

  // Calls put(corners) for the part of a triangle that lies before the camera, in samples of the picture; a corner's
  // depth is the greater the nearer it is.
  auto project = [&](const Tri& t, auto put) {
    V3 seen[3];  // in the camera's frame: right, up, distance
    for (int i = 0; i < 3; ++i) {
      const V3 a = t.p[i] - c.eye;
      seen[i] = {dot(a, c.right), dot(a, c.up), -dot(a, c.back)};
    }
    Four poly[6];
    int n = 0;
    for (int i = 0; i < 3; ++i) {
      const V3 pa = seen[i], pb = seen[(i + 1) % 3];
      const float closest = .05f;
      if (!c.perspective) {
        poly[n++] = Four{mid.x + pa.x * k, mid.y - pa.y * k, -pa.z};
        continue;
      }
      auto keep = [&](V3 p) { poly[n++] = Four{mid.x + p.x * k / p.z, mid.y - p.y * k / p.z, 1 / p.z}; };
      if (pa.z >= closest) keep(pa);
      if ((pa.z >= closest) != (pb.z >= closest)) keep(pa + (pb - pa) * ((closest - pa.z) / (pb.z - pa.z)));
    }
    for (int f = 2; f < n; ++f) put({poly[0], poly[f - 1], poly[f]});
  };

  auto wanted = [&](const Tri& t) { return t.part != o.hidePart && (o.onlyPart < 0 || t.part == o.onlyPart); };
  Four lo{float(w), float(h)}, hi{};  // the bounds of all wanted triangles, in pixels
  for (const Tri& t : s.tris)
    if (wanted(t))
      project(t, [&](const Four(&corners)[3]) {
        for (Four p : corners) lo = least(lo, p / float(ss)), hi = most(hi, p / float(ss));
      });
  const Window window{int(std::max(0.f, lo[0])), int(std::max(0.f, lo[1])), int(std::min(float(w), hi[0] + 1)),
                      int(std::min(float(h), hi[1] + 1))};
  const Window grid{window.left * ss, window.top * ss, window.right * ss, window.bottom * ss};
  const size_t row = size_t(std::max(0, grid.right - grid.left)), rows = size_t(std::max(0, grid.bottom - grid.top));
  auto place = [&](int x, int y) { return size_t(y - grid.top) * row + size_t(x - grid.left); };
  std::vector<float> depths(row * rows + 3, -1e30f);  // 3 more, as samples are read by fours
  std::vector<int> nearest(row * rows + 3, -1);       // the triangle seen there
  for (size_t ti = 0; ti < s.tris.size(); ++ti)
    if (s.tris[ti].part != o.hidePart)
      project(s.tris[ti], [&](const Four(&corners)[3]) {
        fill(corners, grid, [&](int x, int y, FourInts inside, Four depth) {
          float* known = &depths[place(x, y)];
          int* triangle = &nearest[place(x, y)];
          const Four before = load<Four>(known);
          const FourInts nearer = inside & (depth > before);
          store(known, nearer ? depth : before);
          store(triangle, nearer ? FourInts{} + int(ti) : load<FourInts>(triangle));
        });
      });

  struct Ray {
    V3 from, dir;
  };
  auto ray = [&](float x, float y) {
    const V3 beside = c.right * ((x - mid.x) / k) - c.up * ((y - mid.y) / k);
    return c.perspective ? Ray{c.eye, unit(beside - c.back)} : Ray{c.eye + beside, -c.back};
  };
  // The shadow on the ground is soft: one test a pixel is enough. It fades out towards the picture's edge.
  auto shadowAt = [&](int x, int y) {
    const Ray r = ray((x + .5f) * ss, (y + .5f) * ss);
    if (r.dir.z > -1e-4f) return 0.f;
    const V3 g = r.from - r.dir * (r.from.z / r.dir.z);
    const float edge = std::min({x, y, w - 1 - x, h - 1 - y}) / 14.f;
    return std::max(0.f, .96f * (1 - lights.clear({g.x, g.y, 0})) - .11f) * ramp(0, 1, edge);
  };

  auto colourAt = [&](const Tri& t, const Ray& sight) {  // where a ray meets a triangle
    const auto [from, dir] = sight;
    V3 e1 = t.p[1] - t.p[0], e2 = t.p[2] - t.p[0], g = cross(e1, e2);
    float den = dot(g, dir);
    V3 p = from + dir * (dot(g, t.p[0] - from) / (std::fabs(den) < 1e-12f ? 1e-12f : den));
    float gg = dot(g, g);
    V3 r = p - t.p[0];
    float b1 = dot(cross(r, e2), g) / gg, b2 = dot(cross(e1, r), g) / gg;
    V3 n = unit(t.n[0] * (1 - b1 - b2) + t.n[1] * b1 + t.n[2] * b2);
    if (dot(n, dir) > 0) n = n - dir * (2 * dot(n, dir));
    if (dot(t.n[0], dir) > .2f && dot(g, dir) > 0) n = unit(-g);
    Finish f = s.paints[size_t(t.paint)](p, n, t.edge);
    if (f.rough > 0) n = unit(n + (jitter(p * 9.f, 11) + jitter(p * 31.f, 14) * .8f) * f.rough);
    Lighting::Sum l = lights.at(p, n);
    V3 half = unit(l.keyDir - dir);
    float shine = std::pow(std::max(0.f, dot(n, half)), 6 + 90 * f.gloss * f.gloss) * f.gloss * l.key;
    float rim = std::pow(1 - clamp01(-dot(n, dir)), 4.f);
    V3 mirror = dir - n * (2 * dot(n, dir));
    Rgb env = surroundings(mirror, l.keyDir) * (.25f + .75f * l.sky);
    Rgb tint = mix(Rgb{1, 1, 1}, f.colour * 1.6f, f.metal);
    Rgb col = f.colour * l.light * (1 - .75f * f.metal) + tint * env * (f.gloss * mix(.10f + .5f * rim, .9f, f.metal)) +
              tint * Rgb{2.2f, 2.f, 1.7f} * shine + f.colour * f.glow;
    const Rgb seen{film(col.x * o.exposure), film(col.y * o.exposure), film(col.z * o.exposure)};
    return o.air ? o.air(seen, p) : seen;
  };

  Shot out{w, h, std::vector<float>(size_t(w) * h * 4)};
  if (o.front) *o.front = out;
  const float share = 1.f / (ss * ss);
  struct Seen {
    int key;
    Rgb colour;
  };
  // The colours of one pixel so far. Its samples on one triangle share a colour, or two if there are many samples.
  std::vector<Seen> seen;
  for (int y = window.top; y < window.bottom; ++y)
    for (int x = window.left; x < window.right; ++x) {
      const size_t pixel = (size_t(y) * w + x) * 4;
      float *px = &out.rgba[pixel], *front = o.front ? &o.front->rgba[pixel] : nullptr;
      seen.clear();
      for (int j = y * ss; j < (y + 1) * ss; ++j)
        for (int i = x * ss; i < (x + 1) * ss; ++i) {
          const int ti = nearest[place(i, j)];
          if (ti < 0 || !wanted(s.tris[size_t(ti)])) continue;
          const int key = ss > 2 ? ti * 2 + ((i + j) & 1) : ti;
          const Seen* known = nullptr;
          for (const Seen& q : seen)
            if (q.key == key) known = &q;
          if (!known) seen.push_back({key, colourAt(s.tris[size_t(ti)], ray(i + .5f, j + .5f))}), known = &seen.back();
          float* to = front && s.tris[size_t(ti)].part ? front : px;
          to[0] += share * known->colour.x, to[1] += share * known->colour.y, to[2] += share * known->colour.z,
              to[3] += share;
        }
      if (front && front[3] > 0 && px[3] > 0)  // makes up for the front picture, which will dim this one once more
        for (int i = 0; i < 4; ++i) px[i] /= 1 - front[3];
    }
  for (int y = 0; o.shadow && y < h; ++y)
    for (int x = 0; x < w; ++x) {
      float& alpha = out.rgba[(size_t(y) * w + x) * 4 + 3];
      if (alpha < 1 - share / 2) alpha += (1 - alpha) * shadowAt(x, y);
    }
  return out;
}
