/*
 * Lines up pages in a sideways ScrollView and turns a page number into a scroll offset, page times
 * width.
 */
#include "engine/PageView.h"

PageView::PageView(Size size, float threshold) : ScrollView(size, Sideways), threshold_(threshold) {
  setScrollBar(false);
}

void PageView::makeRoom(Node& page) {
  stand(page, {size().width * count_, 0});
  ++count_;
  setContentSize({size().width * count_, size().height});
}

void PageView::turnTo(int page, float seconds) {
  if (page < 0 || page >= count_) return;
  page_ = page;
  Point there{size().width * page, 0};
  scrollTo(there, offset() == there ? 0 : seconds);
}

bool PageView::takesWheel(Point notches) {
  const float way = notches.x + notches.y;
  if (!isScrolling() && way != 0) turnTo(page_ + (way > 0 ? 1 : -1));
  return count_ > 1;
}

void PageView::letGo(Point way, Point) {
  // With threshold 50, a way of 60 gives +1 and -60 gives -1. With threshold 0 and no way, both
  // tests hold and cancel out.
  int next = page_ + (way.x >= threshold_) - (way.x <= -threshold_);
  turnTo(next >= 0 && next < count_ ? next : page_);
}
