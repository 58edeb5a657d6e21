/*
 * Draws one tank as a picture with its name and wraps that picture in two larger cells.
 * `TankItem::update` sets the pictures, the name and the tap, and leaves the name's place to
 * `placeName`, which `setTitlePosition` also uses. The two cells decide on stamp and tint from
 * `isOwn`, then pass scale, name position and callback down to the inner item.
 */
#include "tank/TankItem.h"

#include "engine/Motion.h"
#include "tank/ManualWords.h"

namespace tank {
using namespace award;

namespace {
Color tintOf(bool isOwn) { return isOwn ? Color{255, 255, 255} : Color{164, 164, 164}; }
}  // namespace

// The default constructor runs first, so the view is loaded before `update` touches its nodes.
// `tankOfAward` must yield a tank here, as its result is dereferenced untested.
TankItem::TankItem(const ItemData& item) : TankItem() { update(*tankOfAward(item.award), {.callback = item.callback}); }

void TankItem::update(const TankEntity& tank, const Options& options) {
  const bool exists = tank.tankConfig().exists();
  fatherSprite.setPicture(exists ? tank.getIconBg() : "tank/bg/bg1.png");
  fatherSprite.setScale(options.scale);
  childSprite.setPicture(exists ? tank.getIcon() : "");
  params_.name = tank.name();
  params_.nameTextColor = tank.getFontColor();
  name.setText(params_.name);
  name.setColor(params_.nameTextColor);
  name.setFont("", options.fontSize);
  placeName(options.namePos, {180, InternationalUtil::getTankItemNameY()});
  if (options.callback)
    OnClickForBuilding(fatherSprite, options.callback);
  else
    fatherSprite.setTouchable(false);
}

void TankItem::setTitlePosition(int position) {
  name.setVisible(true);
  placeName(position, {185, 20});
}

// `inside` counts only for `kNameInside`. An unknown position changes nothing, so the name keeps
// its former place.
void TankItem::placeName(int position, Point inside) {
  if (position != kNameBelow && position != kNameInside) return;
  // Inside the picture the name would have its background's colour, so a strip is laid beneath it.
  InjectView("nameGround").setVisible(position == kNameInside);
  // Inside, the anchor 1 pins the name's right edge, so a longer name grows to the left. Below,
  // 0.5 centres it on x = 97.
  name.setAnchor({position == kNameInside ? 1 : 0.5f, 0.5f});
  name.setAlignment(name.anchor());
  name.setPosition(position == kNameInside ? inside : Point{97, -15});
}

void TankItem::createCorner(const ItemData::Corner& corner) {
  Sprite& mark = InjectView<Sprite>("corner");
  mark.setPicture(corner.cornerUrl);
  mark.setPosition(corner.pos);
}

// --- In the tank manual

std::string pictureBonusOf(const TankEntity& tank) { return textOf(Manual::bonusOfPicture(tank.tankConfig())); }

TankItem2::TankItem2(std::function<void(const TankPtr&)> callback)
    : BaseView("view/common/TankItem2"), callback_(std::move(callback)) {}

void TankItem2::update(const TankPtr& tank) {
  if (!tank) return;
  InjectView<Label>("Attribute").setText(pictureBonusOf(*tank));
  InjectView("AlreadyGet").setVisible(tank->isOwn);
  item.node().setTint(tintOf(tank->isOwn));
  // The lambda holds its own `TankPtr`, so a later tap reports the tank of this update.
  // `callback_` is called untested and must not be empty.
  item.update(*tank, {.callback = [this, tank] { callback_(tank); }, .namePos = TankItem::kNameInside});
}

void TankItem3::setData(const TankEntity& tank, const Options& options) {
  const bool isPlain = options.notPic;
  InjectView("AlreadyGet").setVisible(!isPlain && tank.isOwn);
  info.setVisible(isPlain && options.advanceStatus);
  // With `notPic`, a tank that the player never had still gets the white tint.
  item.node().setTint(tintOf(isPlain || tank.isOwn));
  item.update(tank, {.callback = options.callback,
                     .scale = isPlain ? 1 : 0.95f,
                     .namePos = isPlain ? TankItem::kNameInside : options.namePos});
}

void TankItem3::playAvanceAnimate() {
  info.setVisible(true);
  // Starts from transparent, so the word doesn't flash before the fade. One second later it is
  // transparent again.
  info.setOpacity(0);
  info.run(Sequence(FadeIn(0.5f), FadeOut(0.5f)));
}

}  // namespace tank
