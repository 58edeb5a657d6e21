/*
 * Fills the large card from an award: the tank's row gives the picture and seal, the item gives
 * frame, name and corner.
 */
#include "tank/ItemCard.h"

#include "base/Text.h"
#include "tank/Pictures.h"

namespace tank {
using namespace award;

void ItemCard::update(const ItemData& item) {
  params_ = item;
  const Value& tank = tankRowOf(item.award);
  fatherSprite.setPicture(tankCard(tank));
  fatherSprite.setScale(item.bgScale);
  childSprite.setPicture(fillIn("tank/frame/card_frame_%d.png", item.quality));
  sealSprite.setPicture(tankSeal(tank));
  InjectView<Sprite>("corner").setPicture(item.corner.cornerUrl);
  name.setText(item.name);
  // A card can be updated again, so one without a callback must stop taking touches.
  if (item.callback)
    OnClickForBuilding(fatherSprite, item.callback);
  else
    fatherSprite.setTouchable(false);
}

void ItemCard::updateLeve(int64_t level) { InjectView<Label>("level").setText("LV." + std::to_string(level)); }

}  // namespace tank
