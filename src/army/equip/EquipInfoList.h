// All about one piece of gear, in sections that scroll: what it is and costs, its suit, its alloys.
#pragma once
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "equip/Suits.h"

namespace equip {

// The first section: the piece itself. Its node's position is its upper left corner; for the other sections it is the
// lower left one.
class EquipBaseInfo : public BaseView {
 public:
  EquipBaseInfo() : BaseView("view/equip/EquipBaseInfo") {}
  void update(const EquipEntity& gear);
  float getHeight() const { return 218 + desc.size().height; }
  void showStrengEffert();

 private:
  Sprite& equipBg = InjectView<Sprite>("equipBg");
  Label& desc = InjectView<Label>("desc");
  Ref<Effect> flash_;
};

class AlloyCell : public BaseView {
 public:
  AlloyCell() : BaseView("view/equip/AlloyCell") {}
  void update(const EquipEntity& gear);
  float getHeight() const { return 185 + kLine * loadNum_; }
  // The height of the empty lines at the bottom: the layout has a line for each kind of alloy, also for those that the
  // gear lacks.
  float getRemainHeight() const { return kLine * (Gear::kAlloyKinds - loadNum_); }

 private:
  static constexpr float kLine = 30;
  int loadNum_ = 0;
};

// All sections about a piece of gear. This view's node must be a scroll view of the screen's layout.
class EquipInfoList : public BaseView {
 public:
  void update(const EquipEntity& gear);  // also scrolls to the top
  void showStrengEffert() { baseInfo.showStrengEffert(); }

 private:
  ScrollView& infoList_ = dynamic_cast<ScrollView&>(node());
  EquipBaseInfo& baseInfo = addViewTo<EquipBaseInfo>(infoList_.content());
  SuitCell& suitList = addViewTo<SuitCell>(infoList_.content());
  SuitCell2& suitCell2 = addViewTo<SuitCell2>(infoList_.content());
  AlloyCell& alloyList = addViewTo<AlloyCell>(infoList_.content());
};

}  // namespace equip
