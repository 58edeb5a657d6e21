#include "drawing/Draw.h"

#include "drawing/Fill.h"
#include "drawing/Lighting.h"

Camera Camera::slanted(float elevation, float scale, V2 centre, V3 target) {
  const float up = std::sin(radians(elevation)), level = std::cos(radians(elevation));
  return {target, {1, 0, 0}, {0, up, level}, {0, -level, up}, scale, false, centre};
}

Camera Camera::lens(V3 eye, V3 target, float scale, V2 centre) {
  const V3 back = unit(eye - target), right = unit(cross(kUp, back));
  return {eye, right, cross(back, right), back, scale, true, centre};
}

V2 Camera::project(V3 p) const {
  const V3 there = p - eye;
  const float k = perspective ? scale / std::max(1e-3f, -dot(there, back)) : scale;
  return {centre.x + dot(there, right) * k, centre.y - dot(there, up) * k};
}

namespace {
struct Ray {
  V3 from, way;
};

// A camera whose picture is made of samples, several for each pixel.
struct Eye {
  const Camera& camera;
  const int samples;  // for each pixel and axis
  const float scale = camera.scale * samples;
  const V2 middle = camera.centre * float(samples);

  // Calls put(corners) for the part of a triangle that lies before the camera, in samples of the picture; a corner's
  // depth is the greater the nearer it is.
  template <class Put>
  void project(const Tri& t, Put put) const {
    constexpr float kClosest = .05f;
    V3 seen[3];  // in the camera's frame: right, up, distance
    for (int i = 0; i < 3; ++i) {
      const V3 there = t.p[i] - camera.eye;
      seen[i] = {dot(there, camera.right), dot(there, camera.up), -dot(there, camera.back)};
    }
    Four outline[6];
    int corners = 0;
    const auto keep = [&](V3 p) {
      outline[corners++] = Four{middle.x + p.x * scale / p.z, middle.y - p.y * scale / p.z, 1 / p.z};
    };
    for (int i = 0; i < 3; ++i) {
      const V3 a = seen[i], b = seen[(i + 1) % 3];
      if (!camera.perspective) {
        outline[corners++] = Four{middle.x + a.x * scale, middle.y - a.y * scale, -a.z};
        continue;
      }
      if (a.z >= kClosest) keep(a);
      if ((a.z >= kClosest) != (b.z >= kClosest)) keep(a + (b - a) * ((kClosest - a.z) / (b.z - a.z)));
    }
    for (int i = 2; i < corners; ++i) put({outline[0], outline[i - 1], outline[i]});
  }

  Ray through(float x, float y) const {
    const V3 beside = camera.right * ((x - middle.x) / scale) - camera.up * ((y - middle.y) / scale);
    return camera.perspective ? Ray{camera.eye, unit(beside - camera.back)} : Ray{camera.eye + beside, -camera.back};
  }
};

// The samples of a part of the picture, each with the triangle that is seen there.
struct Samples {
  const Window window;
  const size_t wide = size_t(std::max(0, window.right - window.left)),
               high = size_t(std::max(0, window.bottom - window.top));
  std::vector<int> triangles = std::vector<int>(wide * high + 3, -1);  // 3 more, as samples are read by fours

  size_t place(int x, int y) const { return size_t(y - window.top) * wide + size_t(x - window.left); }

  void look(const Solid& solid, const Eye& eye, int hiddenPart) {
    std::vector<float> depths(triangles.size(), -1e30f);
    for (size_t i = 0; i < solid.tris.size(); ++i)
      if (solid.tris[i].part != hiddenPart)
        eye.project(solid.tris[i], [&](const Four(&corners)[3]) {
          fill(corners, window, [&](int x, int y, FourInts inside, Four depth) {
            float* known = &depths[place(x, y)];
            int* triangle = &triangles[place(x, y)];
            const Four before = load<Four>(known);
            const FourInts nearer = inside & (depth > before);
            store(known, nearer ? depth : before);
            store(triangle, nearer ? FourInts{} + int(i) : load<FourInts>(triangle));
          });
        });
  }
};

// What a film makes of light: it rises steeply, and never quite reaches white.
float film(float light) { return clamp01(light * (2.51f * light + .03f) / (light * (2.43f * light + .59f) + .14f)); }

constexpr Rgb kShine{2.2f, 2.0f, 1.7f};  // the main light, as shiny surfaces show it

Rgb surroundings(V3 way, V3 keyDir) {  // what a shiny surface mirrors
  const Rgb around = mix(Rgb{.10f, .085f, .065f}, Rgb{.42f, .48f, .56f}, ramp(-.15f, .35f, way.z));
  return around + kShine * std::pow(std::max(0.f, dot(way, keyDir)), 14.f);
}

struct Spot {  // where a ray meets a triangle
  V3 at, normal;
};

Spot meet(const Tri& t, const Ray& ray) {
  const V3 side1 = t.p[1] - t.p[0], side2 = t.p[2] - t.p[0], flat = cross(side1, side2);
  const float slant = dot(flat, ray.way), area = dot(flat, flat);
  const V3 at = ray.from + ray.way * (dot(flat, t.p[0] - ray.from) / (std::fabs(slant) < 1e-12f ? 1e-12f : slant));
  const V3 inside = at - t.p[0];
  const float near1 = dot(cross(inside, side2), flat) / area, near2 = dot(cross(side1, inside), flat) / area;
  V3 normal = unit(t.n[0] * (1 - near1 - near2) + t.n[1] * near1 + t.n[2] * near2);
  // Surfaces are seen from both sides.
  if (dot(normal, ray.way) > 0) normal = normal - ray.way * (2 * dot(normal, ray.way));
  if (dot(t.n[0], ray.way) > .2f && dot(flat, ray.way) > 0) normal = unit(-flat);
  return {at, normal};
}

Rgb colourOf(const Finish& f, V3 at, V3 normal, V3 way, const Lighting& lighting) {
  const Lighting::Sum lit = lighting.at(at, normal);
  const V3 half = unit(lit.keyDir - way), mirrored = way - normal * (2 * dot(normal, way));
  const float shine = std::pow(std::max(0.f, dot(normal, half)), 6 + 90 * f.gloss * f.gloss) * f.gloss * lit.key;
  const float rim = std::pow(1 - clamp01(-dot(normal, way)), 4.f);
  const Rgb around = surroundings(mirrored, lit.keyDir) * (.25f + .75f * lit.sky);
  const Rgb tint = mix(Rgb{1, 1, 1}, f.colour * 1.6f, f.metal);
  return f.colour * lit.light * (1 - .75f * f.metal) + tint * around * (f.gloss * mix(.10f + .5f * rim, .9f, f.metal)) +
         tint * kShine * shine + f.colour * f.glow;
}

// Darkens the ground where the picture is still empty. The shadow is soft: one test a pixel is enough. It fades out
// towards the picture's edge.
void castShadow(Shot& shot, const Eye& eye, const Lighting& lighting) {
  const float whole = 1 - .5f / (eye.samples * eye.samples);
  for (int y = 0; y < shot.h; ++y)
    for (int x = 0; x < shot.w; ++x) {
      float& alpha = shot.rgba[(size_t(y) * shot.w + x) * 4 + 3];
      const Ray ray = eye.through((x + .5f) * eye.samples, (y + .5f) * eye.samples);
      if (alpha >= whole || ray.way.z > -1e-4f) continue;
      const V3 ground = ray.from - ray.way * (ray.from.z / ray.way.z);
      const float edge = std::min({x, y, shot.w - 1 - x, shot.h - 1 - y}) / 14.f;
      const float dark = std::max(0.f, .96f * (1 - lighting.clear({ground.x, ground.y, 0})) - .11f);
      alpha += (1 - alpha) * (dark * ramp(0, 1, edge));
    }
}
}  // namespace

Shot draw(const Solid& solid, const Camera& camera, int w, int h, const DrawOptions& o) {
  return draw(solid, camera, w, h, o, Lighting(solid, camera, o));
}

Shot draw(const Solid& solid, const Camera& camera, int w, int h, const DrawOptions& o, const Lighting& lighting) {
  const Eye eye{camera, o.samples};
  const auto isWanted = [&](const Tri& t) { return t.part != o.hidePart && (o.onlyPart < 0 || t.part == o.onlyPart); };
  Four lo{float(w), float(h)}, hi{};  // the bounds of all wanted triangles, in pixels
  for (const Tri& t : solid.tris)
    if (isWanted(t))
      eye.project(t, [&](const Four(&corners)[3]) {
        for (Four p : corners) lo = least(lo, p / float(o.samples)), hi = most(hi, p / float(o.samples));
      });
  const Window window{int(std::max(0.f, lo[0])), int(std::max(0.f, lo[1])), int(std::min(float(w), hi[0] + 1)),
                      int(std::min(float(h), hi[1] + 1))};
  Samples samples{
      {window.left * o.samples, window.top * o.samples, window.right * o.samples, window.bottom * o.samples}};
  samples.look(solid, eye, o.hidePart);

  const auto colourAt = [&](const Tri& t, const Ray& ray) {
    auto [at, normal] = meet(t, ray);
    const Finish finish = solid.paints[size_t(t.paint)](at, normal, t.edge);
    if (finish.rough > 0) normal = unit(normal + (jitter(at * 9.f, 11) + jitter(at * 31.f, 14) * .8f) * finish.rough);
    const Rgb light = colourOf(finish, at, normal, ray.way, lighting) * o.exposure;
    const Rgb seen{film(light.x), film(light.y), film(light.z)};
    return o.air ? o.air(seen, at) : seen;
  };

  Shot out{w, h, std::vector<float>(size_t(w) * h * 4)};
  if (o.front) *o.front = out;
  const float share = 1.f / (o.samples * o.samples);
  struct Seen {
    int key;
    Rgb colour;
  };
  // The colours of one pixel so far. Its samples on one triangle share a colour, or two if there are many samples.
  std::vector<Seen> seen;
  for (int y = window.top; y < window.bottom; ++y)
    for (int x = window.left; x < window.right; ++x) {
      const size_t pixel = (size_t(y) * w + x) * 4;
      float *back = &out.rgba[pixel], *front = o.front ? &o.front->rgba[pixel] : nullptr;
      seen.clear();
      for (int j = y * o.samples; j < (y + 1) * o.samples; ++j)
        for (int i = x * o.samples; i < (x + 1) * o.samples; ++i) {
          const int triangle = samples.triangles[samples.place(i, j)];
          if (triangle < 0 || !isWanted(solid.tris[size_t(triangle)])) continue;
          const Tri& t = solid.tris[size_t(triangle)];
          const int key = o.samples > 2 ? triangle * 2 + ((i + j) & 1) : triangle;
          auto known = std::ranges::find(seen, key, &Seen::key);
          if (known == seen.end()) known = seen.insert(seen.end(), {key, colourAt(t, eye.through(i + .5f, j + .5f))});
          float* to = front && t.part ? front : back;
          to[0] += share * known->colour.x, to[1] += share * known->colour.y, to[2] += share * known->colour.z;
          to[3] += share;
        }
      if (front && front[3] > 0 && back[3] > 0)  // makes up for the front picture, which will dim this one once more
        for (int i = 0; i < 4; ++i) back[i] /= 1 - front[3];
    }
  if (o.shadow) castShadow(out, eye, lighting);
  return out;
}
