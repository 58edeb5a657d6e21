// A list of rows that may all differ, such as the lines of a chat. When rows above the visible ones come or go, the
// visible ones stay in their place.
#pragma once
#include <vector>

#include "engine/ScrollView.h"

class ListView : public ScrollView {
 public:
  explicit ListView(Size size = {}, float margin = 0);  // the margin lies between two rows

  int count() const { return int(rows_.size()); }
  template <class T>
  T& append(Own<T> row) {
    return insert(count(), std::move(row));
  }
  template <class T>
  T& insert(int index, Own<T> row) {
    T& it = *row;
    put(index, std::move(row));
    return it;
  }
  void removeRow(int index);

 private:
  void put(int index, Own<Node> row);
  bool isAbove(int index) const;
  void layOut();

  float margin_;
  std::vector<Ref<>> rows_;
};
