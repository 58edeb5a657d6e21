/*
 * Fills one row of the gear list. render keeps the gear, sets its frame, icon, name and level, and
 * then showWearer uses the same two labels for either the wearer or the fragment count.
 */
#include "equip/EquipInfoCell.h"

#include "core/TextUtil.h"
#include "equip/EquipModel.h"

namespace equip {
namespace {
constexpr TextId kCollected = 9001_text, kWornBy = 9002_text;
constexpr float kSpace = 6;
}  // namespace

EquipInfoCell::EquipInfoCell(int64_t currentTankUid)
    : BaseView("view/equip/EquipInfoCell"), currentTankUid_(currentTankUid) {
  dot.name = "redDot";
  dot.setPosition({100, 100});
}

void EquipInfoCell::render(const EquipPtr& gear) {
  entity_ = gear;
  equipBg.setPicture(gear->getIconBg());
  InjectView<Sprite>("mark").setPicture(gear->getMark(currentTankUid_));
  InjectView<Sprite>("equipIcon").setPicture(gear->getIcon());
  auto& name = InjectView<Label>("equipName");
  name.setText(gear->getName());
  name.setColor(gear->getTextColor());
  InjectView<Label>("level").setText(std::to_string(gear->level));
  showWearer();
  dot.update(gear->isNew);
  // New gear shows its dot whoever wears it; a chance to strengthen counts for the current tank's
  // gear alone.
  dot.setVisible(gear->isNew || (gear->isWornBy(currentTankUid_) && gear->hasRedDot()));
}

void EquipInfoCell::showWearer() {
  const tank::TankPtr wearer = entity_->wearer();
  if (wearer) {
    desc.setText(text(kWornBy));
    tankName.setText(wearer->name());
    tankName.setColor(wearer->getFontColor());
  } else if (entity_->isFragment()) {
    desc.setText(text(kCollected));
    tankName.setText(fillIn("%d / %d", entity_->num(), model<EquipModel>().getEquipComposeNum(entity_->getQuality())));
    tankName.setColor(entity_->getTextColor());
  }
  // Free gear has neither text, so both labels are hidden; a reused cell would otherwise show what
  // it held before.
  for (Label* label : {&desc, &tankName}) label->setVisible(wearer || entity_->isFragment());
  // Placed last, since the width of desc depends on the text just set.
  tankName.setPosition(desc.position() + Point{desc.size().width + kSpace, 0});
}

}  // namespace equip
