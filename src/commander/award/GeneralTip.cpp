#include "award/GeneralTip.h"

#include <algorithm>

#include "core/NodeUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

namespace award {

namespace {
constexpr float kRoom = 113;  // width for the frame; the frames of tanks are wider and are shrunk
}

GeneralTip::GeneralTip(const ItemData& item) : BaseView("view/tip/GeneralTip") {
  auto& frame = InjectView<Sprite>("frame");
  frame.setPicture(item.bg);
  NodeUtil::shrinkToFit(frame, kRoom);
  InjectView<Sprite>("icon").setPicture(item.icon);
  auto& name = InjectView<Label>("name");
  name.setText(item.name);
  name.setColor(item.nameTextColor);
  auto& intro = InjectView<Label>("intro");
  intro.setText(item.intro);
  intro.setPosition(name.position() - Point{0, name.size().height + 4});
}

}  // namespace award
