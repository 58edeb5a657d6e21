/*
 * Fills a tip with one item's frame, icon, coloured name and introduction, all set once when the
 * tip is built.
 */
#include "award/GeneralTip.h"

#include "engine/Label.h"
#include "engine/Sprite.h"

GeneralTip::GeneralTip(const ItemData& item) : BaseView("view/tip/GeneralTip") {
  InjectView<Sprite>("frame").setPicture(item.bg);
  InjectView<Sprite>("icon").setPicture(item.icon);
  auto& name = InjectView<Label>("name");
  name.setText(item.name);
  name.setColor(item.nameTextColor);
  InjectView<Label>("intro").setText(item.intro);
}
