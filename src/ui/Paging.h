// What the arrows beside a sideways list do: scroll by one cell. If the list's left edge cuts a cell, they scroll over
// the rest of that one, too.
//
//   OnClick("toRight", [this] { pageForward(list, kCell.width, list.rightEdge().x); });
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/Placing.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"

inline constexpr float kPagingTime = 0.15f;

// Returns the width for a list's cells. In a broad window the list is wider, and its cells get a little wider or
// narrower, so that a whole number of them fills it. What a cell shows stands at the cell's left, so the list moves
// right by half of what each cell has gained: then the cells' contents are still in the middle.
inline float spreadCells(ScrollView& list, float cell) {
  if (Stage::current().size().width <= Placing::kUsualWidth) return cell;
  constexpr float kNarrowest = 0.95f, kWidest = 1.1f;
  const float room = list.size().width, width = room / std::floor(room / (cell * kNarrowest));
  if (width > cell * kWidest) return cell;
  list.setPosition(list.position() + Point{(width - cell) / 2, 0});
  return width;
}

// Scrolls on, but no further than the offset `end`.
inline void pageForward(ScrollView& list, float cell, float end, float seconds = kPagingTime) {
  const float x = list.offset().x;
  if (x < end) list.scrollTo({std::min((std::ceil(x / cell) + 1) * cell, end), 0}, seconds);
}

inline void pageBack(ScrollView& list, float cell, float seconds = kPagingTime) {
  const float x = list.offset().x;
  if (x > 0) list.scrollTo({std::max((std::floor(x / cell) - 1) * cell, 0.f), 0}, seconds);
}
