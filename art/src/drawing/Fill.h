// Finds the points of a grid that lie in a triangle, four at a time.
#pragma once
#include "drawing/Num.h"

struct Window {  // a part of a grid of points; `right` and `bottom` are the first ones beyond it
  int left, top, right, bottom;
};

// Calls put(x, y, inside, depth) for every four points in a row of which some lie within both a triangle and the
// window. The triangle's corners are x, y and depth.
template <class Put>
void fill(const Four (&corners)[3], const Window& window, Put put) {
  const auto [a, b, c] = corners;
  const float area = (b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1]);
  if (std::fabs(area) < 1e-9f) return;
  const FourInts from = toInt(most(Four{float(window.left), float(window.top)}, least(least(a, b), c) + .5f));
  const FourInts to = toInt(least(Four{float(window.right), float(window.bottom)}, most(most(a, b), c) + .5f));
  const int left = from[0], top = from[1], right = to[0], bottom = to[1];
  if (left >= right || top >= bottom) return;
  // How near the first point is to a and to b (1 at the corner itself, 0 on the side opposite), and how that changes
  // from point to point.
  const float share = 1 / area, x0 = left + .5f, y0 = top + .5f;
  const float toA = ((b[0] - x0) * (c[1] - y0) - (c[0] - x0) * (b[1] - y0)) * share, aRight = (b[1] - c[1]) * share,
              aDown = (c[0] - b[0]) * share;
  const float toB = ((c[0] - x0) * (a[1] - y0) - (a[0] - x0) * (c[1] - y0)) * share, bRight = (c[1] - a[1]) * share,
              bDown = (a[0] - c[0]) * share;
  const float riseA = a[2] - c[2], riseB = b[2] - c[2];
  for (int y = top; y < bottom; ++y) {
    const float rowA = toA + aDown * float(y - top), rowB = toB + bDown * float(y - top);
    Four along{0, 1, 2, 3};
    for (int x = left; x < right; x += 4, along += 4) {
      const Four nearA = rowA + aRight * along, nearB = rowB + bRight * along;
      const FourInts inside = (nearA >= 0) & (nearB >= 0) & (nearA + nearB <= 1) & (along < float(right - left));
      if (any(inside)) put(x, y, inside, c[2] + nearA * riseA + nearB * riseB);
    }
  }
}
