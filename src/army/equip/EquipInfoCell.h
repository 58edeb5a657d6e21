// A row of the list of gear: a piece with its level and its wearer, or fragments with their count.
#pragma once
#include "engine/Label.h"
#include "equip/EquipEntity.h"
#include "reddot/RedDot.h"
#include "ui/BaseView.h"

namespace equip {

class EquipInfoCell : public BaseView {
 public:
  explicit EquipInfoCell(int64_t currentTankUid);
  void render(const EquipPtr& gear);
  void setSelected(bool isSelected) { InjectView("lightSprite").setVisible(isSelected); }

 private:
  void showWearer();

  const int64_t currentTankUid_;
  EquipPtr entity_;
  Sprite& equipBg = InjectView<Sprite>("equipBg");
  Label& desc = InjectView<Label>("desc");
  Label& tankName = InjectView<Label>("tankName");
  reddot::RedDot& dot = equipBg.add(make<reddot::RedDot>());
};

}  // namespace equip
