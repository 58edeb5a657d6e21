// Tabs with one content each, made when its tab is first chosen and kept from then on.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/TabButtonGroup.h"

class TabHost : public BaseView {
 public:
  struct Params {
    std::string csd = kTabLayout;
    std::vector<std::string> tabs;
    Size size = kTabRoom;
    std::function<Own<Node>(int tab)> onCreate;     // makes a tab's content, placed relative to this view
    std::function<void(int tab)> onTabChange = {};  // called instead of `onCreate` when a tab is shown again
    int idx = 0;                                    // the tab that is shown first
  };
  explicit TabHost(const Params& params);

  std::vector<Ref<>> views;  // the contents by their tabs; a tab that was never chosen has none yet
  TabButtonGroup& tab;

 private:
  void choose(int tab, const Params& params);
};
