/*
 * Chooses pictures and number styles for changed tank values, and shows such changes as toasts
 * together with a stamp.
 */
#include "equip/Gains.h"

#include "engine/Stage.h"
#include "ui/Hint.h"

namespace equip {

Attribute::Params attributeToast(Gear::Raised points, double change) {
  const char* picture = points == Gear::kAttack    ? "Resources/toast/attack.png"
                        : points == Gear::kDefense ? "Resources/toast/defense.png"
                                                   : "Resources/toast/hp.png";
  // A change of zero takes the same style as a loss.
  return {.attributeImg = picture, .numType = change > 0 ? 4 : 22, .value = change, .hasMark = true};
}

// The style is chosen apart from the number's sign, so a negative change can still look like a
// gain.
Attribute::Params fightPowerToast(int64_t change, bool looksLikeGain) {
  return {.attributeImg = "Resources/toast/battle_rating.png",
          .numType = looksLikeGain ? 15 : 14,
          .value = change,
          .hasMark = true};
}

// In a window of 960 by 640 with `across` at 0.5, the stamp is at (480, 384) and the numbers are
// at (480, 448).
void showGains(const char* stamp, const std::vector<Attribute::Params>& changes, float across) {
  const Size window = Stage::current().size();
  auto words = make<Sprite>(stamp);
  layStrip(*words, 0, words->size().width);
  hint().showImageToast(std::move(words), ToastMotion::Stamp, 1, Point{window.width * across, window.height * 0.6f});
  showSomeImageToast(changes, {window.width * across, window.height * 0.7f});
}

}  // namespace equip
