// A tank as a large card, with its name and the seal of its role.
#pragma once
#include "award/AwardView.h"

class ItemCard : public AwardView {
 public:
  explicit ItemCard(const ItemData& item) : AwardView("view/common/ItemCard") { update(item); }
  void update(const ItemData& item);

  void updateLeve(int64_t level);  // shown from now on
  float getHeight() const override { return fatherSprite.size().height; }

  Sprite& sealSprite = InjectView<Sprite>("sealSprite");
};
