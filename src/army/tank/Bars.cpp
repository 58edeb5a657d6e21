/*
 * Turns hit points and morale into what the bars above a tank show. Hit points become a percentage
 * that two overlaid bars take at once or, when smooth, at different speeds.
 */
#include "tank/Bars.h"

#include <algorithm>

#include "engine/Motion.h"

namespace tank {

namespace {
constexpr const char* kSegments[] = {"bar1", "bar2", "bar3", "bar4"};
constexpr float kSliver = 2;  // percent: the bar of a living tank never looks empty

void fill(ProgressBar& bar, float percent, float delay, float seconds) {
  const float from = bar.percent();
  auto follow = [&bar, from, percent](float t) { bar.setPercent(from + (percent - from) * t); };
  bar.run(Sequence(Wait(delay), Follow(seconds, follow).eased(sineOut)));
}
}  // namespace

BattleBloodBar::BattleBloodBar() : BaseView("widget/BattleBloodProgressBar") {}

void BattleBloodBar::show(int64_t blood, int64_t maxBlood, bool smooth) {
  // With 1 of 1000 hit points the share is 0.1 percent and is raised to 2; 0 or less gives 0. A
  // `maxBlood` of 0 counts as 1, so nothing is divided by zero.
  const float percent = blood > 0 ? std::clamp(100.f * blood / std::max<int64_t>(maxBlood, 1), kSliver, 100.f) : 0;
  // A motion left from an earlier call would go on setting its own percentage over the new one.
  left.stopMotions();
  lost.stopMotions();
  if (smooth) {
    fill(left, percent, 0, 0.15f);
    // This bar waits half a second before it follows, so the lost part stays visible behind
    // `left`.
    fill(lost, percent, 0.5f, 0.4f);
  } else {
    left.setPercent(percent);
    lost.setPercent(percent);
  }
}

BattleMoraleBar::BattleMoraleBar() : BaseView("widget/BattleMoraleBar") { show(0); }

void BattleMoraleBar::show(int64_t points) {
  for (int i = 0; i < std::ssize(kSegments); ++i) InjectView(kSegments[i]).setVisible(i < points);
}

}  // namespace tank
