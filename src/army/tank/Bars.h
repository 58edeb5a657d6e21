// The two bars above a tank, in a fight and wherever the expedition shows how its tanks fare. Both are 93 wide and
// stand on their lower left corner.
#pragma once
#include "engine/ProgressBar.h"
#include "ui/BaseView.h"

namespace tank {

class BattleBloodBar : public BaseView {
 public:
  BattleBloodBar();  // full

  // A smooth change lets what was lost stand in red for a moment.
  void show(int64_t blood, int64_t maxBlood, bool smooth = false);

 private:
  ProgressBar& left = InjectView<ProgressBar>("bar1");
  ProgressBar& lost = InjectView<ProgressBar>("bar2");
};

class BattleMoraleBar : public BaseView {
 public:
  BattleMoraleBar();  // empty

  void show(int64_t points);  // of four
};

}  // namespace tank
