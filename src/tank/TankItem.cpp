/*
 * Draws a tank as a small picture, alone or wrapped for the picture book. TankItem2 and TankItem3
 * both hand the drawing to TankItem::update() and add the tint, the mark for owned tanks and, in
 * TankItem2, the bonus text.
 */
#include "tank/TankItem.h"

#include "core/TextUtil.h"
#include "engine/Motion.h"

namespace tank {
using namespace award;

namespace {
// By `tujian_type`, from 1.
constexpr TextId kBonusNames[] = {3008_text, 3009_text, 3010_text, 3011_text, 3012_text,
                                  1033_text, 1034_text, 1035_text, 1036_text, 1037_text};
constexpr int kCritChance = 6, kCritDamage = 7;

// White leaves the picture's colours as they are; grey darkens a tank the player doesn't own.
Color tintOf(bool isOwn) { return isOwn ? Color{255, 255, 255} : Color{164, 164, 164}; }
}  // namespace

TankItem::TankItem(const ItemData& item) : TankItem() { update(*tankOfAward(item.award), {.callback = item.callback}); }

void TankItem::update(const TankEntity& tank, const Options& options) {
  // A tank missing from the table gets the plain ground and no icon.
  const bool exists = tank.tankConfig().exists();
  fatherSprite.setPicture(exists ? tank.getIconBg() : "tank/bg/bg1.png");
  fatherSprite.setScale(options.scale);
  childSprite.setPicture(exists ? tank.getIcon() : "");
  name.setText(tank.name());
  name.setColor(tank.getFontColor());
  name.setFont("", options.fontSize);
  placeName(options.namePos, {180, InternationalUtil::getTankItemNameY()});
  // The item may be updated again, so touches are switched off when there is no callback.
  if (options.callback)
    OnClickForBuilding(fatherSprite, options.callback);
  else
    fatherSprite.setTouchable(false);
}

void TankItem::setTitlePosition(int position) {
  name.setVisible(true);
  placeName(position, {185, 20});
}

void TankItem::placeName(int position, Point inside) {
  // Any other position leaves the name where it was.
  if (position != kNameBelow && position != kNameInside) return;
  // Inside the frame the name ends at the given point and grows to the left; below it, the name is
  // centred.
  name.setAnchor({position == kNameInside ? 1 : 0.5f, 0.5f});
  name.setAlignment(name.anchor());
  name.setPosition(position == kNameInside ? inside : Point{97, -15});
}

void TankItem::createCorner(const ItemData::Corner& corner) {
  Sprite& mark = InjectView<Sprite>("corner");
  mark.setPicture(corner.cornerUrl);
  mark.setPosition(corner.pos);
}

// --- In the picture book

std::string pictureBonusOf(const TankEntity& tank) {
  const int64_t type = tank.tankConfig().optional("tujian_type").whole();
  // The type picks the name at type - 1, so a missing or unknown one gives an empty text.
  if (type < 1 || type > std::ssize(kBonusNames)) return "";
  const double amount = tank.tankConfig()["tujian_val"].number();
  // These two are stored in tenths of a percent: 50 reads +5%, while for the other types it reads
  // +50.
  const bool isPerMille = type == kCritChance || type == kCritDamage;
  return text(kBonusNames[type - 1]) + "+" + (isPerMille ? numberText(amount / 10) + "%" : numberText(amount));
}

TankItem2::TankItem2(std::function<void(const TankPtr&)> callback)
    : BaseView("view/common/TankItem2"), callback_(std::move(callback)) {}

void TankItem2::update(const TankPtr& tank) {
  if (!tank) return;
  InjectView<Label>("Attribute").setText(pictureBonusOf(*tank));
  InjectView("AlreadyGet").setVisible(tank->isOwn);
  tank_.node().setTint(tintOf(tank->isOwn));
  // The callback gets the same pointer that was drawn, whether or not the tank is owned.
  tank_.update(*tank, {.callback = [this, tank] { callback_(tank); }, .namePos = TankItem::kNameInside});
}

void TankItem3::setData(const TankEntity& tank, const Options& options) {
  // A plain item is shown at full size and untinted, without the mark for owned tanks; otherwise
  // it follows the picture book's look.
  const bool isPlain = options.notPic;
  InjectView("AlreadyGet").setVisible(!isPlain && tank.isOwn);
  info_.setVisible(isPlain && options.advanceStatus);
  tank_.node().setTint(tintOf(isPlain || tank.isOwn));
  tank_.update(tank, {.callback = options.callback,
                      .scale = isPlain ? 1 : 0.95f,
                      .namePos = isPlain ? TankItem::kNameInside : options.namePos});
}

void TankItem3::playAvanceAnimate() {
  // setData() may have hidden it, so it is shown first, at zero opacity to let the fade begin from
  // nothing. It ends transparent again after one second.
  info_.setVisible(true);
  info_.setOpacity(0);
  info_.run(Sequence(FadeIn(0.5f), FadeOut(0.5f)));
}

}  // namespace tank
