// A tank as a large card, with its name and the seal of its role.
#pragma once
#include "award/AwardView.h"

namespace tank {

class ItemCard : public award::AwardView {
 public:
  explicit ItemCard(const award::ItemData& item) : award::AwardView("view/common/ItemCard") { update(item); }
  void update(const award::ItemData& item);

  void updateLeve(int64_t level);  // shown from now on
  float getHeight() const override { return fatherSprite.size().height; }

  Sprite& sealSprite = InjectView<Sprite>("sealSprite");
};

}  // namespace tank
