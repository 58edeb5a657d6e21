/*
 * Fills one card layout from a tank or from an award's item. Both constructors end in `update`,
 * and the update for an item turns its award into a tank and passes that to the update for tanks.
 * A card can be refilled, so each update also resets what the last tank left behind.
 */
#include "tank/ItemCard.h"

namespace tank {
using namespace award;

namespace {
constexpr char kLayout[] = "view/common/ItemCard";
}

ItemCard::ItemCard(const TankEntity& tank, const Options& options) : AwardView(kLayout) { update(tank, options); }

ItemCard::ItemCard(const ItemData& item) : AwardView(kLayout) {
  fatherSprite.setScale(item.bgScale);
  update(item);
}

void ItemCard::update(const TankEntity& tank, const Options& options) {
  params_.name = tank.name();
  params_.nameTextColor = tank.getFontColor();
  const bool exists = tank.tankConfig().exists();
  fatherSprite.setPicture(exists ? tank.getCard() : "");
  childSprite.setPicture(exists ? tank.getCardFrame() : "");
  name.setText(tank.name());
  sealSprite.setPicture(options.hasSeal ? tank.getSealIcon() : "");
  // Hidden first, so that a reused card doesn't keep the level of the tank before.
  levelTxt.setVisible(false);
  if (options.hasLevel) updateLeve(tank.level);
  if (options.callback)
    OnClickForBuilding(fatherSprite, options.callback);
  else
    fatherSprite.setTouchable(false);
}

void ItemCard::update(const ItemData& item) {
  // The tank made here lives only until this call ends; the card takes its words and pictures from
  // it but must not keep a reference. The options left out mean a seal and no level.
  update(*tankOfAward(item.award), {.callback = item.callback});
  InjectView<Sprite>("corner").setPicture(item.corner.cornerUrl);
}

void ItemCard::updateLeve(int64_t level) {
  levelTxt.setText("LV." + std::to_string(level));
  levelTxt.setVisible(true);
}

}  // namespace tank
