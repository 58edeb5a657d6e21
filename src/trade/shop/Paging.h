// The arrows of the shops' lists. From the edge of a cell they go one cell on, from between two edges to the second.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/ScrollView.h"

namespace shop {

inline constexpr float kPagingTime = 0.15f;

inline void pageForward(ScrollView& list, float cell, float end) {
  const float x = list.offset().x;
  if (x < end) list.scrollTo({std::min((std::ceil(x / cell) + 1) * cell, end), 0}, kPagingTime);
}

inline void pageBack(ScrollView& list, float cell) {
  const float x = list.offset().x;
  if (x > 0) list.scrollTo({std::max((std::floor(x / cell) - 1) * cell, 0.f), 0}, kPagingTime);
}

}  // namespace shop
