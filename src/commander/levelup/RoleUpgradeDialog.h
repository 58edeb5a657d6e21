// Celebrates a new commander level: what has risen with it, and which function opens next. A tap closes the dialog.
// Then the next level's dialog follows, or the player is led to what has opened.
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
