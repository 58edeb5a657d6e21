// Records cut into pages of `kCells` cells, and the page that the player looks at. Pages and cells count from 1.
#pragma once
#include <algorithm>
#include <memory>
#include <vector>

template <class T, int kCells>
struct Pages {
  static constexpr int cells = kCells;
  std::vector<std::shared_ptr<T>> all;
  int page = 1;  // stays when the records change, so that page may no longer exist

  int getMaxPage() const { return (int(all.size()) + kCells - 1) / kCells; }
  // Without records the page may become 0.
  void setPage(int wanted) { page = wanted < 1 ? 1 : std::min(wanted, getMaxPage()); }

  // The record in a cell of the current page; nothing for an empty cell.
  std::shared_ptr<T> at(int cell) const {
    const int index = (page - 1) * kCells + cell - 1;
    return page >= 1 && cell >= 1 && cell <= kCells && index < int(all.size()) ? all[index] : nullptr;
  }
};
