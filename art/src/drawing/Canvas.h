// A picture that Cairo draws on, with the pixel work that Cairo lacks.
#pragma once
#include <cairo.h>
#include <functional>
#include <string>
#include "drawing/Num.h"
#include "drawing/Solid.h"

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

  struct Px {
    float r, g, b, a;
  };  // screen colours, not premultiplied, 0..1
  void eachPixel(const std::function<void(int x, int y, Px&)>& f);
  void paste(const Canvas& o, float x, float y, float scale = 1, float alpha = 1);
  void grain(float amount, uint32_t seed);
  void blur(int radius);
  static Canvas load(const std::string& path);
  void save(const std::string& path) const;  // as its ending says: .png, or .jpg, which loses transparency

 private:
  cairo_surface_t* s_;
  cairo_t* c_;
};
