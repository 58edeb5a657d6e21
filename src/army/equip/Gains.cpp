#include "equip/Gains.h"

#include "engine/Stage.h"
#include "ui/Hint.h"

namespace equip {

namespace {
constexpr float kStampWidth = 170;
constexpr Point kBesideStamp{-150, -60};  // left of the picture, and gone before the screen's title
}  // namespace

Attribute::Params attributeToast(Gear::Raised points, double change) {
  const char* picture = points == Gear::kAttack    ? "Resources/toast/attack.png"
                        : points == Gear::kDefense ? "Resources/toast/defense.png"
                                                   : "Resources/toast/hp.png";
  return {.attributeImg = picture, .numType = change > 0 ? 4 : 22, .value = change, .hasMark = true};
}

Attribute::Params fightPowerToast(int64_t change, bool looksLikeGain) {
  return {.attributeImg = "Resources/toast/battle_rating.png",
          .numType = looksLikeGain ? 15 : 14,
          .value = change,
          .hasMark = true};
}

void showGains(const char* stamp, const std::vector<Attribute::Params>& changes) {
  const Size window = Stage::current().size();
  hint().showImageToast(make<Sprite>(stamp), ToastMotion::Stamp, 1, Point{window.width / 2, window.height * 0.6f});
  showSomeImageToast(changes, {window.width / 2, window.height * 0.7f});
}

void showGainsOn(const Node& picture, const char* stamp, const std::vector<Attribute::Params>& changes) {
  const Point middle = picture.toStage({picture.size().width / 2, picture.size().height / 2});
  auto words = make<Sprite>(stamp);
  words->setSize(words->size() * (kStampWidth / words->size().width));
  hint().showImageToast(std::move(words), ToastMotion::Stamp, 1, middle);
  showSomeImageToast(changes, middle + kBesideStamp);
}

}  // namespace equip
