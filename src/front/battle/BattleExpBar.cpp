/*
 * Splits gained experience into one segment per level and fills the bar with them in turn.
 * expSegments works backwards from the present level, setPercent makes a chain of motions from its
 * result, and setPercentDirectly draws a single state.
 */
#include "battle/BattleExpBar.h"

#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "engine/Motion.h"
#include "player/UserInfoModel.h"

namespace battle {

namespace {
constexpr int64_t kMostLevels = 10;  // levels that are shown one by one
constexpr float kFilling = 0.9f;     // seconds for all segments together
}  // namespace

// With level 5, exp 30, 100 gained, one level gained and 80 needed for level 4, level 5 gets 0 to
// 30. The remaining 70 fill level 4 from 10 to 80.
std::vector<ExpSegment> expSegments(int64_t level, int64_t exp, int64_t gained, int64_t levelsGained) {
  const auto& user = model<player::UserInfoModel>();
  const int64_t first = std::max<int64_t>(1, level - std::clamp<int64_t>(levelsGained, 0, kMostLevels));
  std::vector<ExpSegment> segments;
  for (int64_t at = level; at >= first; --at) {
    const int64_t max = user.toNextLevelNeedExp(at), end = at == level ? std::max<int64_t>(exp, 0) : max;
    // The earliest level takes what is left, limited to its range, so start is never negative.
    const int64_t part = at == first ? std::clamp<int64_t>(gained, 0, end) : end;
    segments.insert(segments.begin(), {end - part, end, max});
    gained -= part;
  }
  return segments;
}

void BattleExpBar::setPercent(int64_t level, const std::vector<ExpSegment>& segments) {
  std::vector<Motion> steps;
  // Raised before each segment: two segments ending at level 5 show levels 4 and 5.
  int64_t at = level - std::ssize(segments);
  for (const ExpSegment& segment : segments) {
    const auto show = [this, segment, at = ++at](float part) {
      setPercentDirectly(at, segment.start + std::llround(double(segment.end - segment.start) * part), segment.max);
    };
    // The first segment is drawn at once; each later one begins with a flash for the new level.
    steps.empty() ? show(0) : steps.push_back(Call([this] { flash(); }));
    steps.push_back(Follow(kFilling / segments.size(), show).eased(sineInOut));
  }
  node().run(InTurn(steps));
}

void BattleExpBar::setPercentDirectly(int64_t level, int64_t exp, int64_t max) {
  levelLabel.setText(fillIn("Lv.%d", level));
  expLabel.setText(fillIn("%d/%d", exp, max));
  // A level that needs nothing shows a full bar, which also avoids a division by zero.
  fill.setPercent(max > 0 ? 100.f * exp / max : 100);
}

void BattleExpBar::flash() { levelLabel.run(Sequence(ScaleTo(0.1f, 1.5f), ScaleTo(0.25f, 1).eased(backOut))); }

}  // namespace battle
