// The commander's level and experience after a victory. It fills by what the fight has brought, once for each level.
#pragma once
#include <vector>

#include "engine/Label.h"
#include "engine/ProgressBar.h"
#include "ui/BaseView.h"

namespace battle {

// A stretch of experience within one level, which takes `max` in all.
struct ExpSegment {
  int64_t start = 0, end = 0, max = 0;
  bool operator==(const ExpSegment&) const = default;
};

// The way by which a commander has come to his `level` and `exp`, from the earliest level on.
std::vector<ExpSegment> expSegments(int64_t level, int64_t exp, int64_t gained, int64_t levelsGained);

class BattleExpBar : public BaseView {
 public:
  BattleExpBar() : BaseView("widget/BattleExpBar") {}

  void setPercent(int64_t level, const std::vector<ExpSegment>& segments);  // the last one belongs to that level
  void setPercentDirectly(int64_t level, int64_t exp, int64_t max);

 private:
  void flash();

  Label& levelLabel = InjectView<Label>("level");
  Label& expLabel = InjectView<Label>("exp");
  ProgressBar& fill = InjectView<ProgressBar>("fill");
};

}  // namespace battle
