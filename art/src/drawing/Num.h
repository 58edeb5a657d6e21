// Small vectors, colours, repeatable random numbers and noise.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <string_view>

constexpr float kPi = 3.14159265f;
inline float radians(float degrees) { return degrees * kPi / 180; }

struct V2 {
  float x = 0, y = 0;
};
struct V3 {
  float x = 0, y = 0, z = 0;
};
constexpr V3 kUp{0, 0, 1};
inline V2 operator+(V2 a, V2 b) { return {a.x + b.x, a.y + b.y}; }
inline V2 operator-(V2 a, V2 b) { return {a.x - b.x, a.y - b.y}; }
inline V2 operator*(V2 a, float s) { return {a.x * s, a.y * s}; }
inline V3 operator+(V3 a, V3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline V3 operator-(V3 a, V3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline V3 operator*(V3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
inline V3 operator*(V3 a, V3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline V3 operator-(V3 a) { return {-a.x, -a.y, -a.z}; }
inline V3& operator+=(V3& a, V3 b) { return a = a + b; }
inline float dot(V3 a, V3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline V3 cross(V3 a, V3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float length(V3 a) { return std::sqrt(dot(a, a)); }
inline float length(V2 a) { return std::hypot(a.x, a.y); }
inline V3 unit(V3 a) {
  float l = length(a);
  return l > 1e-9f ? a * (1 / l) : kUp;
}
float heading(const auto& way) { return std::atan2(way.y, way.x) * 180 / kPi; }  // in degrees, as a Pose's yaw
inline V3 around(float turn, float radius = 1, float z = 0) {  // a point of a circle; the turn is in radians
  return {std::cos(turn) * radius, std::sin(turn) * radius, z};
}
inline V2 towards(float degrees, float length) {  // anticlockwise from the right
  return {std::cos(radians(degrees)) * length, std::sin(radians(degrees)) * length};
}

// Where the i-th of so many in a row stands, counted from the row's middle.
inline float fromMiddle(int i, int count) { return i - (count - 1) * .5f; }

inline V2 least(V2 a, V2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
inline V2 most(V2 a, V2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }
inline V3 least(V3 a, V3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
inline V3 most(V3 a, V3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }

inline float clamp01(float v) { return std::clamp(v, 0.f, 1.f); }
inline float mix(float a, float b, float t) { return a + (b - a) * t; }
inline V3 mix(V3 a, V3 b, float t) { return a + (b - a) * t; }
inline float ramp(float lo, float hi, float v) {  // smooth 0..1 step
  float t = clamp01((v - lo) / (hi - lo));
  return t * t * (3 - 2 * t);
}

// Colours are computed as V3 in linear light, and written as the screen's 0xRRGGBB, which `rgb` converts.
using Rgb = V3;
inline float toLinear(float s) { return s <= .04045f ? s / 12.92f : std::pow((s + .055f) / 1.055f, 2.4f); }
inline float toScreen(float l) { return l <= .0031308f ? l * 12.92f : 1.055f * std::pow(l, 1 / 2.4f) - .055f; }
inline const std::array<float, 256> kLinear = [] {  // toLinear of each byte, in a table for innermost loops
  std::array<float, 256> all;
  for (int i = 0; i < 256; ++i) all[i] = toLinear(i / 255.f);
  return all;
}();
inline Rgb rgb(uint32_t hex) { return {kLinear[hex >> 16 & 255], kLinear[hex >> 8 & 255], kLinear[hex & 255]}; }
inline float luma(Rgb c) { return .2126f * c.x + .7152f * c.y + .0722f * c.z; }

template <class Hash>
Hash scramble(Hash h) {
  h ^= h >> 16;
  h *= 0x7feb352d;
  h ^= h >> 15;
  h *= 0x846ca68b;
  h ^= h >> 16;
  return h;
}
inline uint32_t hashText(std::string_view s) {
  uint32_t h = 2166136261u;
  for (unsigned char c : s) h = (h ^ c) * 16777619u;
  return scramble(h);
}

constexpr float kPer24Bits = 1.f / (1 << 24);  // makes 0..1 of a hash's upper 24 bits; a float holds no more

// One stream of random numbers; the same seed gives the same stream everywhere.
class Rng {
 public:
  explicit Rng(uint32_t seed) : s_(scramble(seed + 0x9e3779b9u) | 1u) {}
  uint32_t next() {
    s_ += 0x9e3779b9u;
    return scramble(s_);
  }
  float operator()() { return (next() >> 8) * kPer24Bits; }
  float operator()(float a, float b) { return a + (b - a) * (*this)(); }
  int pick(int n) { return int(next() % uint32_t(n)); }
  bool chance(float p) { return (*this)() < p; }

 private:
  uint32_t s_;
};

constexpr uint32_t kHashX = 0x8da6b343u, kHashY = 0xd8163841u, kHashZ = 0xcb1ab31fu;
inline uint32_t latticeHash(int x, int y, int z, uint32_t seed) {
  return scramble(uint32_t(x) * kHashX ^ uint32_t(y) * kHashY ^ uint32_t(z) * kHashZ ^ seed);
}
inline float lattice(int x, int y, int z, uint32_t seed) { return (latticeHash(x, y, z, seed) >> 8) * kPer24Bits; }

// Four numbers with which the processor computes at once. Each result is the same as if it were computed alone.
using Four = float __attribute__((vector_size(16)));
using FourInts = int32_t __attribute__((vector_size(16)));
using FourHashes = uint32_t __attribute__((vector_size(16)));
inline Four toFloat(FourInts v) { return __builtin_convertvector(v, Four); }
inline Four toFloat(FourHashes small) { return toFloat(FourInts(small)); }
inline FourInts toInt(Four v) { return __builtin_convertvector(v, FourInts); }
inline Four least(Four a, Four b) { return b < a ? b : a; }
inline Four most(Four a, Four b) { return a < b ? b : a; }
inline bool any(FourInts v) { return (v[0] | v[1] | v[2] | v[3]) != 0; }
template <class V>
V load(const void* from) {  // from any address, aligned or not
  V v;
  std::memcpy(&v, from, sizeof v);
  return v;
}
template <class V>
void store(void* to, V v) {
  std::memcpy(to, &v, sizeof v);
}

// The cell of a lattice in which a point lies. The lattice repeats itself every `wrap` cells along x, or not at all.
class Cube {
 public:
  Cube(V3 p, uint32_t seed, int wrap = 0) {
    const Four at{p.x, p.y, p.z, 0};
    FourInts cell = toInt(at);
    cell += at < toFloat(cell);  // rounds down, faster than std::floor
    const Four t = at - toFloat(cell);
    ease_ = t * t * t * (t * (t * 6 - 15) + 10);
    const FourHashes y = uint32_t(cell[1]) * kHashY + FourHashes{0, kHashY, 0, kHashY};
    const FourHashes z = uint32_t(cell[2]) * kHashZ + FourHashes{0, 0, kHashZ, kHashZ};
    auto side = [&](int x) {  // the hashes of its four corners
      if (wrap > 0) x = (x % wrap + wrap) % wrap;
      return scramble(uint32_t(x) * kHashX ^ y ^ z ^ seed);
    };
    left_ = side(cell[0]), right_ = side(cell[0] + 1);
  }
  // Blends the values at the corners, which `value` makes from their hashes.
  template <class Value>
  float blend(Value value) const {
    const Four left = value(left_), x = left + (value(right_) - left) * ease_[0];
    return mix(mix(x[0], x[1], ease_[1]), mix(x[2], x[3], ease_[1]), ease_[2]);
  }

 private:
  FourHashes left_, right_;
  Four ease_;
};
// Value noise 0..1; `wrap` > 0 repeats it every `wrap` cells along x.
inline float noise(V3 p, uint32_t seed, int wrap = 0) {
  return Cube(p, seed, wrap).blend([](FourHashes h) { return toFloat(h >> 8) * kPer24Bits; });
}
// Noise in three directions at once, each -.5 to .5.
inline V3 jitter(V3 p, uint32_t seed) {
  const Cube cube(p, seed);
  auto along = [&](int shift) {
    return cube.blend([=](FourHashes h) { return toFloat(h >> shift & 1023) * (1 / 1023.f) - .5f; });
  };
  return {along(22), along(12), along(2)};
}
// Noise with finer and finer noise added to it, one octave after the other: 0..1, mostly near .5.
inline float cloud(V3 p, uint32_t seed, int octaves = 4, int wrap = 0) {
  float sum = 0, amp = .5f, all = 0;
  for (int i = 0; i < octaves; ++i) {
    sum += amp * noise(p, seed + uint32_t(i) * 101u, wrap);
    all += amp;
    amp *= .5f;
    if (wrap)
      p = p * 2, wrap *= 2;
    else
      p = V3{.8f * p.x - .6f * p.y, .6f * p.x + .8f * p.y, p.z} * 2.03f +
          V3{3.1f, 1.7f, .9f};  // each octave is turned, so that no grid shows
  }
  return sum / all;
}
