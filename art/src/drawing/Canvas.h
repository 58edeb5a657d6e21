// A picture that Cairo draws on, with the pixel work that Cairo lacks.
#pragma once
#include <cairo.h>
#include <functional>
#include <string>
#include "drawing/Draw.h"
#include "drawing/Num.h"

class Canvas {
 public:
  Canvas(int w, int h);
  explicit Canvas(const Shot& shot);
  Canvas(Canvas&& o) noexcept : s_(o.s_), c_(o.c_) { o.s_ = nullptr, o.c_ = nullptr; }
  Canvas& operator=(Canvas&& o) noexcept {
    std::swap(s_, o.s_), std::swap(c_, o.c_);
    return *this;
  }
  ~Canvas();
  operator cairo_t*() const { return c_; }
  cairo_surface_t* surface() const { return s_; }
  int w() const { return cairo_image_surface_get_width(s_); }
  int h() const { return cairo_image_surface_get_height(s_); }
  Canvas copy() const;
  // All pixels, row by row. The highest byte is alpha, by which red, green and blue are multiplied.
  const uint32_t* pixels() const;

  struct Px {  // screen colours, not premultiplied, 0..1
    float r, g, b, a;
    static Px of(uint32_t colour, float alpha, float white = 0) {
      const auto part = [&](int shift) { return mix((colour >> shift & 255) / 255.f, 1, white); };
      return {part(16), part(8), part(0), alpha};
    }
    static Px of(Rgb light, float alpha) { return {toScreen(light.x), toScreen(light.y), toScreen(light.z), alpha}; }
    Rgb light() const { return {toLinear(r), toLinear(g), toLinear(b)}; }
    void operator*=(float light) { r *= light, g *= light, b *= light; }
  };
  void eachPixel(const std::function<void(int x, int y, Px&)>& f);
  static Canvas painted(int w, int h, const std::function<Px(float u, float v)>& at);  // both run from -1 to 1
  void paste(const Canvas& o, float x, float y, float scale = 1, float alpha = 1);
  void grain(float amount, uint32_t seed);
  void blur(int radius);
  static Canvas load(const std::string& path);
  void save(const std::string& path) const;  // as its ending says: .png, or .jpg, which loses transparency

 private:
  cairo_surface_t* s_;
  cairo_t* c_;
};
