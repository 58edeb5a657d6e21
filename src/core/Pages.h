// Records cut into pages of so many cells, and the page that the player looks at. Pages and cells count from 1.
#pragma once
#include <algorithm>
#include <memory>
#include <vector>

template <class T, int kCells>
struct Pages {
  static constexpr int cells = kCells;
  std::vector<std::shared_ptr<T>> all;
  int page = 1;  // stays when the records change, so it may name a page that is no more

  int getMaxPage() const { return (int(all.size()) + kCells - 1) / kCells; }
  void setPage(int wanted) { page = wanted < 1 ? 1 : std::min(wanted, getMaxPage()); }  // 0 without records

  // The record in a cell of the current page; nothing for an empty cell.
  std::shared_ptr<T> at(int cell) const {
    const int index = (page - 1) * kCells + cell - 1;
    return page >= 1 && cell >= 1 && cell <= kCells && index < int(all.size()) ? all[index] : nullptr;
  }
};
