// While a Fading exists, all that is drawn fades towards the edges of an area, so that the rows of a list fade out
// where an edge cuts them off. Several Fadings may exist at once, the area of one within that of another.
#pragma once
#include <array>

#include "engine/Geometry.h"

class Painter;

class Fading {
 public:
  struct Depths {  // how far each edge's fading reaches in; 0 is a sharp edge
    float left = 0, right = 0, foot = 0, top = 0;
  };
  Fading(const Painter& painter, Rect area, const Depths& depths);
  ~Fading();
  Fading(const Fading&) = delete;
  Fading& operator=(const Fading&) = delete;

  static const Fading* current() { return current_; }

  // The window's pixel columns and rows at which the opacity begins or ends to change: the area's edges, and where
  // their fading ends. Between two of them it changes evenly.
  const std::array<float, 4>& across() const { return across_; }
  const std::array<float, 4>& down() const { return down_; }
  float opacityAt(float x, float y) const;

 private:
  static inline const Fading* current_ = nullptr;
  const Fading* outer_;
  std::array<float, 4> across_, down_;  // counted from the window's left edge, and from its top
};
