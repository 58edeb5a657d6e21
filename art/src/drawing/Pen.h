// Draws as a poster artist does: flat shapes with an inked edge, and brush strokes that swell and thin.
// A curve is written as the points that it passes, "0,0 10,4 20,0!"; a point with a ! is a corner.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "drawing/Brush.h"

constexpr uint32_t kInk = 0x1c1418, kPaper = 0xf6ead0;

// The four inks in which one material is printed.
struct Tones {
  uint32_t light, base, half, shade;
  static Tones ofSkin(uint32_t base);  // its shadows are warm
  static Tones of(uint32_t base);
};

class Pen {
 public:
  using Curve = std::string;
  using Warp = std::function<V2(V2)>;
  using Drawing = std::function<void()>;

  Pen(cairo_t* paper, float weight) : c_(paper), weight_(weight) {}
  Pen warped(const Warp& warp) const;  // a pen that moves every point, but keeps the width of its lines
  Pen at(V2 origin, V2 scale = {1, 1}, float degrees = 0) const;

  void fill(const Curve& outline, uint32_t colour, float alpha = 1) const;
  void shape(const Curve& outline, uint32_t colour, const Drawing& inside = {}) const;  // with an inked edge
  // A shape with light and shade of its own: bright towards the light, dark away from it. `depth` is how far the
  // shading reaches in.
  void solid(const Curve& outline, const Tones& tones, float depth, const Drawing& inside = {}) const;
  // Strokes that are pointed at both ends. In `curves`, a ';' stands between two of them.
  void strokes(const Curve& curves, float width, uint32_t colour = kInk) const;
  void cord(const Curve& curve, float width, uint32_t colour) const;  // a line of even width, with inked edges
  void within(const Curve& outline, const Drawing& drawing) const;
  void silhouette(const Drawing& drawing, V2 shift, uint32_t colour, float alpha = 1) const;

  static Curve oval(V2 middle, float rx, float ry);
  std::vector<V2> points(const Curve& curve, bool closed) const;

 private:
  void trace(const std::vector<V2>& points, V2 shift = {}) const;
  void edge(const Curve& outline) const;
  cairo_t* c_;
  float weight_;
  Warp warp_ = [](V2 p) { return p; };
};
