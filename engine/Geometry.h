// Points, sizes and colours of the stage. Lengths are in design units; x grows to the right, y upwards.
#pragma once
#include <cstdint>

struct Point {
  float x = 0, y = 0;
  Point operator+(Point o) const { return {x + o.x, y + o.y}; }
  Point operator-(Point o) const { return {x - o.x, y - o.y}; }
  Point operator*(float k) const { return {x * k, y * k}; }
  Point& operator+=(Point o) { return *this = *this + o; }
  bool operator==(const Point&) const = default;
};

struct Size {
  float width = 0, height = 0;
  Size operator*(float k) const { return {width * k, height * k}; }
  bool operator==(const Size&) const = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool contains(Point p) const { return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height; }
  bool operator==(const Rect&) const = default;
};

struct Color {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Color&) const = default;
};

// Turns a point's place in one node's space into its place in another node's space.
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

  Point operator()(Point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  // Joins two transforms: the right one is applied first, then the left one.
  Transform operator*(const Transform& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b,     a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.x + c * o.y + x, b * o.x + d * o.y + y};
  }
  bool canInvert() const { return a * d - b * c != 0; }
  Transform inverse() const {
    float k = 1 / (a * d - b * c);
    return {d * k, -b * k, -c * k, a * k, (c * y - d * x) * k, (b * x - a * y) * k};
  }
};
