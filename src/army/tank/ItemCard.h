// A tank as a large card, with its name and the seal of its role.
#pragma once
#include "award/AwardView.h"
#include "tank/TankEntity.h"

namespace tank {

class ItemCard : public award::AwardView {
 public:
  struct Options {
    std::function<void()> callback = {};  // called when the card is tapped
    bool hasLevel = false, hasSeal = true;
  };
  ItemCard(const TankEntity& tank, const Options& options);
  explicit ItemCard(const TankEntity& tank) : ItemCard(tank, {}) {}
  explicit ItemCard(const award::ItemData& item);

  // Shows another tank on this card. The card keeps its scale.
  void update(const TankEntity& tank, const Options& options);
  void update(const award::ItemData& item);

  void updateLeve(int64_t level);
  float getHeight() const override { return fatherSprite.size().height; }

  Sprite& sealSprite = InjectView<Sprite>("sealSprite");

 private:
  Label& levelTxt = InjectView<Label>("level");
};

}  // namespace tank
