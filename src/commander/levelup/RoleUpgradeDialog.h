// Celebrates one gained level: what has risen with it, and what opens next. The tap that closes it leads on.
#pragma once
#include "levelup/RoleUpgradeModel.h"
#include "ui/BaseDialog.h"

namespace levelup {

class RoleUpgradeDialog : public BaseDialog {
 public:
  explicit RoleUpgradeDialog(const LevelStep& step);

 private:
  void celebrate();
  void showNextFunction(int64_t level);
  void letGo();
};

}  // namespace levelup
