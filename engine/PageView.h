// Pages side by side, each as large as the view. One page is shown at a time. A drag as long as the threshold turns to
// the next page; after a shorter one the page springs back.
#pragma once
#include "engine/ScrollView.h"

class PageView : public ScrollView {
 public:
  explicit PageView(Size size = {}, float threshold = 0);

  template <class T>
  T& addPage(Own<T> page) {
    T& it = content().add(std::move(page));
    makeRoom(it);
    return it;
  }
  int count() const { return count_; }
  int page() const { return page_; }
  // Makes that page the current one at once and scrolls to it. onScrollEnd is called when the page is in place, even if
  // it already was. A number without a page does nothing.
  void turnTo(int page, float seconds = 0.3f);

  bool takesWheel(Point notches) override;

 protected:
  void letGo(Point way, Point speed) override;

 private:
  void makeRoom(Node& page);

  float threshold_;
  int count_ = 0, page_ = 0;
};
