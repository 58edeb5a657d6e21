#include "equip/Gains.h"

#include "engine/Stage.h"
#include "ui/Hint.h"

namespace equip {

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

void showGains(const char* stamp, const std::vector<Attribute::Params>& changes, Point at) {
  const Size window = Stage::current().size();
  hint().showImageToast(make<Sprite>(stamp), ToastMotion::Stamp, 1, Point{window.width * at.x, window.height * at.y});
  showSomeImageToast(changes, {window.width * at.x, window.height * (at.y + 0.1f)});
}

}  // namespace equip
