// The commander's level and experience after a victory. The bar fills with what the fight has brought, level by level.
#pragma once
#include <vector>

#include "engine/Label.h"
#include "engine/ProgressBar.h"
#include "ui/BaseView.h"

namespace battle {

// The experience that was gained within one level. The whole level takes `max`.
struct ExpSegment {
  int64_t start = 0, end = 0, max = 0;
  bool operator==(const ExpSegment&) const = default;
};

// How a commander has come to his present `level` and `exp`: a segment for each level, the earliest first.
std::vector<ExpSegment> expSegments(int64_t level, int64_t exp, int64_t gained, int64_t levelsGained);

class BattleExpBar : public BaseView {
 public:
  BattleExpBar() : BaseView("widget/BattleExpBar") {}

  void setPercent(int64_t level, const std::vector<ExpSegment>& segments);  // the last segment belongs to `level`
  void setPercentDirectly(int64_t level, int64_t exp, int64_t max);

 private:
  void flash();

  Label& levelLabel = InjectView<Label>("level");
  Label& expLabel = InjectView<Label>("exp");
  ProgressBar& fill = InjectView<ProgressBar>("fill");
};

}  // namespace battle
