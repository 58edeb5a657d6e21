/*
 * Works out how much a pixel fades near the edges of nested areas. The constructor turns the area
 * into window lines and makes itself current; the destructor brings back the outer one, so Fadings
 * must end in reverse order.
 */
#include "engine/Fading.h"

#include <algorithm>

#include "engine/Painter.h"

Fading::Fading(const Painter& painter, Rect area, const Depths& depths) : outer_(current_) {
  const Transform& t = painter.brush.transform;
  const Point low = t({area.x, area.y}), high = t({area.x + area.width, area.y + area.height});
  across_ = {low.x, low.x + depths.left * t.a, high.x - depths.right * t.a, high.x};
  // The window's rows are counted downwards, so the top comes first.
  down_ = {high.y, high.y - depths.top * t.d, low.y + depths.foot * t.d, low.y};
  // Without depths nothing fades, so the outer one stays current.
  if (depths.left + depths.right + depths.foot + depths.top > 0) current_ = this;
}

Fading::~Fading() { current_ = outer_; }

float Fading::opacityAt(float x, float y) const {
  const auto rise = [](float at, float edge, float full) {
    // A sharp edge gives 1 on both sides, and avoids dividing by 0.
    return edge == full ? 1 : std::clamp((at - edge) / (full - edge), 0.f, 1.f);
  };
  const auto between = [&](float at, const std::array<float, 4>& lines) {
    return rise(at, lines[0], lines[1]) * rise(at, lines[3], lines[2]);
  };
  // Nested fadings multiply: 0.5 within 0.5 gives 0.25.
  return between(x, across_) * between(y, down_) * (outer_ ? outer_->opacityAt(x, y) : 1);
}
