#include "equip/EquipTip.h"

#include "base/Text.h"
#include "engine/Label.h"
#include "equip/Suits.h"

namespace equip {
namespace {
constexpr float kSuitHeight = 250;
}

EquipTip::EquipTip(const EquipEntity& gear, const std::string& name) : BaseView("view/tip/EquipTip") {
  auto& equipName = InjectView<Label>("equipName");
  equipName.setText(name);
  equipName.setColor(gear.getTextColor());
  InjectView<Sprite>("equipBg").setPicture(gear.getIconBg());
  InjectView<Sprite>("equipIcon").setPicture(gear.getIcon());
  InjectView<Label>("part").setText(gear.getComponentName());
  InjectView<Label>("property").setText(gear.getPropertyInfo());
  InjectView<Label>("desc").setText(gear.desc());

  float more = -kSuitHeight;  // how much higher the tip is than its layout
  InjectView("suit").setVisible(gear.isHasSuit());
  if (const int64_t suitId = gear.getSuitID()) {
    InjectView<Sprite>("suitTitle").setPicture(gear.getSuitTitle());
    for (const EquipPtr& piece : getSuitEquipBySuitId(suitId)) {
      InjectView<Sprite>(fillIn("suitBg%d", piece->getType())).setPicture(piece->getIconBg());
      InjectView<Sprite>(fillIn("suit%d", piece->getType())).setPicture(piece->getIcon());
    }
    showSuitRewards(*this, suitId, Gear::kSlots);
    auto& lastLine = addViewTo<SuitCell2>(InjectView("lastLine"));
    lastLine.update(suitId, Gear::kSlots);
    more = hasSixProper(suitId) ? lastLine.getHeight() : 0;
  }

  // The tip's background grows downwards for the additional line, and the whole tip moves up so that it stays in the
  // middle.
  for (Node* ground : {&InjectView("bg"), &InjectView("frame")})
    ground->setSize({ground->size().width, ground->size().height + more});
  Node& container = InjectView("container");
  container.setPosition(container.position() + Point{0, more / 2});
}

}  // namespace equip
