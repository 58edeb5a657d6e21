#include "ui/TabButtonGroup.h"

TabButton::TabButton(std::string_view layout, const std::string& label) : BaseView(layout) {
  button.caption().setText(label);
}

void TabButton::setSelected(bool isSelected) {
  button.setPicture(isSelected ? "Resources/common/button/dinganniu02.png" : "Resources/common/button/dinganniu01.png");
  button.caption().setColor(isSelected ? Color{255, 255, 255} : Color{190, 180, 150});
}

TabButtonGroup::TabButtonGroup(std::string_view layout, const std::vector<std::string>& labels, Size cell,
                               std::function<void(int)> onChosen, int first)
    : onChosen_(std::move(onChosen)) {
  node().setSize({cell.width * labels.size(), cell.height});
  for (int i = 0; i < int(labels.size()); ++i) {
    TabButton& tab = addView<TabButton>(layout, labels[i]);
    tab.node().setPosition({cell.width * i, 0});
    auto choose = [this, i] {
      if (chosen_ != i) switchTo(i);
    };
    OnClick(tab.button, choose, {.isScale = false});
    btns.push_back(&tab);
  }
  switchTo(first);
}

void TabButtonGroup::switchTo(int tab) {
  chosen_ = tab;
  for (int i = 0; i < int(btns.size()); ++i) btns[i]->setSelected(i == tab);
  onChosen_(tab);
}
