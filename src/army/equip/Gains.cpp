#include "equip/Gains.h"

#include <algorithm>

#include "core/BaseModel.h"
#include "engine/Stage.h"
#include "ui/Hint.h"

namespace equip {
namespace {
// Under a held button gains come faster than they can be read. So they wait in line, and those of a kind add up.
class WaitingGains : public BaseModel {
 public:
  void add(const Attribute::Params& change, Point position) {
    position_ = position;
    const auto alike = std::ranges::find_if(waiting_, [&](const Attribute::Params& other) {
      return other.attributeImg == change.attributeImg && other.numType == change.numType;
    });
    if (alike == waiting_.end())
      waiting_.push_back(change);
    else
      alike->value = alike->value.number() + change.value.number();
    if (!pause_.isRunning()) showNext();
  }

 private:
  static constexpr float kPause = 0.3f;

  void showNext() {
    if (waiting_.empty()) return;
    showSomeImageToast({waiting_.front()}, position_);
    waiting_.erase(waiting_.begin());
    pause_ = Stage::current().clock.after(life(), kPause, [this] { showNext(); });
  }

  std::vector<Attribute::Params> waiting_;
  Point position_;
  Timetable::Handle pause_;
};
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

void showGains(const char* stamp, const std::vector<Attribute::Params>& changes, float across) {
  const Size window = Stage::current().size();
  hint().showImageToast(make<Sprite>(stamp), ToastMotion::Stamp, 1, Point{window.width * across, window.height * 0.6f});
  for (const auto& change : changes) model<WaitingGains>().add(change, {window.width * across, window.height * 0.7f});
}

}  // namespace equip
