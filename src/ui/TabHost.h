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
    std::function<Own<Node>(int tab)> onCreate;     // its content, placed as seen from the row's lower left corner
    std::function<void(int tab)> onTabChange = {};  // when a tab is shown again: then `onCreate` isn't called
    int idx = 0;                                    // the first one shown
  };
  explicit TabHost(const Params& params);

  std::vector<Ref<>> views;  // the contents, by tab; empty where none was made yet
  TabButtonGroup& tab;

 private:
  void choose(int tab, const Params& params);
};
