/*
 * Fills the scrolling page about one piece of gear. EquipInfoList::update hides the sections that
 * don't apply and stacks the others from the bottom up: alloys, the two suit sections, then the
 * base section on top. A section is updated before its height is read, because the number of
 * alloys and the length of the description change it.
 */
#include "equip/EquipInfoList.h"

#include "base/Text.h"
#include "core/InternationalUtil.h"
#include "equip/EquipModel.h"
#include "player/UserInfoModel.h"

namespace equip {

void EquipBaseInfo::update(const EquipEntity& gear) {
  equipBg.setPicture(gear.getIconBg());
  InjectView<Sprite>("equipIcon").setPicture(gear.getIcon());
  auto& name = InjectView<Label>("equipName");
  name.setText(gear.getName());
  name.setColor(gear.getTextColor());
  InjectView<Label>("part").setText(gear.getComponentName());
  InjectView<Label>("level").setText(std::to_string(gear.level));
  InjectView<Label>("init_property").setText(gear.getInitPropertyInfo());
  InjectView<Label>("property").setText(gear.getPropertyInfo());
  InjectView<Label>("cost").setText(std::to_string(gear.getUpgradeCost()));
  InjectView<Label>("silver").setText(InternationalUtil::getResNumString(player::commander().silver()));
  desc.setText(gear.desc());
}

void EquipBaseInfo::showStrengEffert() {
  // The effect is made at the first call and then reused. onEnd hides it, so it must be made
  // visible again before it plays.
  if (!flash_) {
    flash_ = equipBg.add(make<Effect>("fx/ui/ui_fx_zhuangbeishengjiguang"));
    flash_->setPosition({56.5f, 56.5f});
    flash_->setScale(1.16f);
    flash_->onEnd = [this] { flash_->setVisible(false); };
  }
  flash_->setVisible(true);
  flash_->play();
}

void AlloyCell::update(const EquipEntity& gear) {
  loadNum_ = 0;
  for (int kind = 1; kind <= Gear::kAlloyKinds; ++kind) {
    const AlloyPtr alloy = gear.getAlloyEntityByAlloyId(kind);
    InjectView<Sprite>(fillIn("alloy_%d", kind)).setPicture(alloy ? alloy->getIcon() : "Resources/common/bg/c_12.png");
    InjectView(fillIn("level_bg_%d", kind)).setVisible(bool(alloy));
    if (!alloy) continue;
    InjectView<Label>(fillIn("level_%d", kind)).setText(std::to_string(alloy->level));
    // The texts close up over empty sockets: with alloys of kinds 1 and 3, kind 3 goes to att_2,
    // and att_3 is hidden below.
    InjectView<Label>(fillIn("att_%d", ++loadNum_)).setText(alloy->getAttributeDesc());
  }
  for (int line = 1; line <= Gear::kAlloyKinds; ++line) InjectView(fillIn("att_%d", line)).setVisible(line <= loadNum_);
}

void EquipInfoList::update(const EquipEntity& gear) {
  float height = 0;  // of the sections placed so far, from the bottom up
  // Lowering a section moves its node but not the running height. With one alloy of three,
  // AlloyCell is 215 high and has 60 of empty lines, so its node goes to -60 and the next section
  // starts at 215.
  const auto stack = [&](auto& cell, float lowered = 0) {
    cell.node().setPosition({0, height - lowered});
    height += cell.getHeight();
  };

  alloyList.node().setVisible(gear.hasAlloy());
  if (gear.hasAlloy()) {
    alloyList.update(gear);
    stack(alloyList, alloyList.getRemainHeight());
  }
  const int64_t suitId = gear.getSuitID();
  suitCell2.node().setVisible(hasSixProper(suitId));
  if (hasSixProper(suitId)) {
    suitCell2.update(suitId, model<EquipModel>().getCurrentEquipSuitNum(suitId, gear.tank_unique_id));
    stack(suitCell2);
  }
  suitList.node().setVisible(gear.isHasSuit());
  if (gear.isHasSuit()) {
    suitList.update(gear);
    stack(suitList);
  }
  baseInfo.update(gear);
  // Added before placing, unlike in `stack`, because this node's position is its upper corner.
  height += baseInfo.getHeight();
  baseInfo.node().setPosition({0, height});

  // The content gets its new height before the top edge is asked for.
  infoList_.setContentSize({infoList_.size().width, height});
  infoList_.scrollTo(infoList_.topEdge());
}

}  // namespace equip
