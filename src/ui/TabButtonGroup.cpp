/*
 * Builds a row of equally wide tabs and sends both the first choice and each tap through
 * switchTo(), which updates the looks and then tells the owner.
 */
#include "ui/TabButtonGroup.h"

TabButton::TabButton(std::string_view layout, const std::string& label) : BaseView(layout) {
  button.caption().setText(label);
}

void TabButton::setSelected(bool isSelected) {
  button.setPicture(isSelected ? "Resources/common/button/dinganniu02.png" : "Resources/common/button/dinganniu01.png");
  button.caption().setColor(isSelected ? Color{255, 255, 255} : Color{190, 180, 150});
}

TabButtonGroup::TabButtonGroup(const Params& params) : onChosen_(params.onChosen) {
  node().setSize({params.size.width * params.tabs.size(), params.size.height});
  for (int i = 0; i < int(params.tabs.size()); ++i) {
    TabButton& tab = addView<TabButton>(params.csd, params.tabs[i]);
    tab.node().setPosition({params.size.width * i, 0});
    OnClick(tab.button, [this, i] { switchTo(i); }, {.isScale = false});
    btns.push_back(&tab);
  }
  // Comes after the loop, as switchTo() needs all buttons. `onChosen` thus runs before the
  // constructor has returned.
  switchTo(params.idx);
}

void TabButtonGroup::switchTo(int tab) {
  // Set before the callback, so that chosen() already gives the new tab there.
  chosen_ = tab;
  for (int i = 0; i < int(btns.size()); ++i) btns[i]->setSelected(i == tab);
  onChosen_(tab);
}
