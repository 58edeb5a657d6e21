// The two bars above a tank, in fights and in the expedition: its hit points and its morale. Both are 93 wide, and
// their position is their lower left corner.
#pragma once
#include "engine/ProgressBar.h"
#include "ui/BaseView.h"

namespace tank {

class BattleBloodBar : public BaseView {
 public:
  BattleBloodBar();  // the bar begins full

  // Shows the tank's hit points. With `smooth`, what it has just lost stays red for a moment.
  void show(int64_t blood, int64_t maxBlood, bool smooth = false);

 private:
  ProgressBar& left = InjectView<ProgressBar>("bar1");
  ProgressBar& lost = InjectView<ProgressBar>("bar2");
};

class BattleMoraleBar : public BaseView {
 public:
  BattleMoraleBar();  // the bar begins empty

  void show(int64_t points);  // shows so many points of morale, at most four
};

}  // namespace tank
