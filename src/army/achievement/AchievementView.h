// The list of the achievements: for each its tanks, what its star adds, and the way to the next one.
#pragma once
#include "ui/BaseView.h"

namespace achievement {

struct AchievementView : BaseView {
  AchievementView();
};

}  // namespace achievement
