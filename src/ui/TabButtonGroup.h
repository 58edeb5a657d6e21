// A row of tabs, of which one is chosen. They are counted from 0, from the left.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Button.h"
#include "ui/BaseView.h"

class TabButton : public BaseView {
 public:
  TabButton(std::string_view layout, const std::string& label);
  void setSelected(bool isSelected);  // only its look

  Button& button = InjectView<Button>("button");
};

class TabButtonGroup : public BaseView {
 public:
  // `cell` is the room of one tab. `onChosen` hears of each new choice, of the first one at once.
  TabButtonGroup(std::string_view layout, const std::vector<std::string>& labels, Size cell,
                 std::function<void(int tab)> onChosen, int first = 0);

  void switchTo(int tab);  // as a tap does
  int chosen() const { return chosen_; }

  std::vector<TabButton*> btns;

 private:
  std::function<void(int)> onChosen_;
  int chosen_ = -1;
};
