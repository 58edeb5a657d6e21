// A row of tabs, of which one is chosen. They are counted from 0, from the left.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Button.h"
#include "ui/BaseView.h"

inline constexpr char kTabLayout[] = "widget/TabButton1";
inline constexpr Size kTabRoom{185, 70}, kWideTabRoom{190, 67};  // the room of one tab in usual and in wide rows

class TabButton : public BaseView {
 public:
  TabButton(std::string_view layout, const std::string& label);
  void setSelected(bool isSelected);  // changes only the look

  Button& button = InjectView<Button>("button");
};

class TabButtonGroup : public BaseView {
 public:
  struct Params {
    std::vector<std::string> tabs;
    // Called at once with the tab `idx`, and later with each tab that is tapped, even if it was chosen already.
    std::function<void(int tab)> onChosen;
    Size size = kTabRoom;
    int idx = 0;  // the tab that is chosen at first
    std::string csd = kTabLayout;
  };
  explicit TabButtonGroup(const Params& params);

  void switchTo(int tab);  // chooses a tab as a tap does
  int chosen() const { return chosen_; }

  std::vector<TabButton*> btns;

 private:
  std::function<void(int)> onChosen_;
  int chosen_ = -1;
};
