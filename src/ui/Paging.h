// The arrows beside a list that scrolls sideways. From the edge of a cell they go one cell on, from between two edges
// to the second.
//
//   OnClick("toRight", [this] { pageForward(list, kCell.width, list.rightEdge().x); });
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/Placing.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"

inline constexpr float kPagingTime = 0.15f;

// The width of a list's cells. Where a broad window has made the list wider, whole cells share its room.
inline float cellWidth(const ScrollView& list, float cell) {
  if (Stage::current().size().width <= Placing::kUsualWidth) return cell;
  const float room = list.size().width;
  return room / std::floor(room / (cell * 0.95f));
}

// No further than the offset `end`.
inline void pageForward(ScrollView& list, float cell, float end, float seconds = kPagingTime) {
  const float x = list.offset().x;
  if (x < end) list.scrollTo({std::min((std::ceil(x / cell) + 1) * cell, end), 0}, seconds);
}

inline void pageBack(ScrollView& list, float cell, float seconds = kPagingTime) {
  const float x = list.offset().x;
  if (x > 0) list.scrollTo({std::max((std::floor(x / cell) - 1) * cell, 0.f), 0}, seconds);
}
