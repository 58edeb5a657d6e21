/*
 * Stacks rows from the top down and sets content size and positions anew after each change.
 * Whether a row lies above the view is judged before the stack changes, and the offset then moves
 * by the height gained or lost there.
 */
#include "engine/ListView.h"

#include <algorithm>

ListView::ListView(Size size, float margin) : ScrollView(size), margin_(margin) { setScrollBar(false); }

void ListView::put(int index, Own<Node> row) {
  bool above = isAbove(index);
  float height = row->size().height + margin_;
  rows_.insert(rows_.begin() + index, row);
  content().add(std::move(row));
  layOut();
  if (above) shift({0, height});
}

void ListView::removeRow(int index) {
  Ref<> row = rows_.at(index);
  // The shift is at most the present offset, so a tall row can't take it below zero.
  if (row && isAbove(index)) shift({0, -std::min(row->size().height + margin_, offset().y)});
  rows_.erase(rows_.begin() + index);
  if (row) row->remove();
  layOut();
}

// Whether the row with that index begins above the visible ones.
bool ListView::isAbove(int index) const {
  float start = 0;
  for (int i = 0; i < index; ++i)
    if (rows_[i]) start += rows_[i]->size().height + margin_;
  return start < offset().y;
}

void ListView::layOut() {
  std::erase_if(rows_, [](const Ref<>& row) { return !row; });
  float height = 0;
  for (const Ref<>& row : rows_) height += row->size().height + margin_;
  height = std::max(0.f, height - margin_);
  setContentSize({size().width, height});
  // The first row gets the greatest y: heights 20 and 30 with margin 5 total 55, giving y 35 and
  // 0.
  for (const Ref<>& row : rows_) {
    height -= row->size().height;
    stand(*row, {0, height});
    height -= margin_;
  }
}
