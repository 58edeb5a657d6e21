// The list of the achievements. Each row has the achievement's tanks, the bonuses of its star, and a button that leads
// to the next star.
#pragma once
#include "ui/BaseView.h"

namespace achievement {

struct AchievementView : BaseView {
  AchievementView();
};

}  // namespace achievement
