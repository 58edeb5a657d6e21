// The campaign's first screen. The player turns the pages of the open chapters by dragging or with the arrows, and a
// banner names each chapter.
#pragma once
#include <vector>

#include "engine/Button.h"
#include "engine/PageView.h"
#include "ui/Attribute.h"

namespace campaign {

class ChapterSingleView;

class ChapterOpenTip : public BaseView {
 public:
  ChapterOpenTip();
  // Shows the banner for three seconds. While a hint covers its place, the banner waits, at most `patience` times
  // 0.2 s.
  void show(int chapterId, int patience = 10);

 private:
  Sprite& sp = InjectView<Sprite>("sp");
  Attribute& number;
};

class ChapterView : public BaseView {
 public:
  ChapterView();
  void onEnterFinish() override;

 private:
  void refresh() override;
  void addOpenPages();
  void updatePageView();
  void turnBy(int pages);
  void pageTurned();
  void showArrows();
  void close();

  int shownChapter() const { return pageView.page() + 1; }
  ChapterSingleView& shownPage() const { return *singleViewArr_[pageView.page()]; }

  PageView& pageView = InjectView<PageView>("pageView");
  Button& toLeftArrBtn = InjectView<Button>("toLeftArrBtn");
  Button& toRightArrBtn = InjectView<Button>("toRightArrBtn");
  ChapterOpenTip& openTip = addView<ChapterOpenTip>();
  std::vector<ChapterSingleView*> singleViewArr_;
  int currentPageIndex_ = -1;  // the page where the last turn ended
};

}  // namespace campaign
