// Asks before the quick start: it makes a new commander at once. From here a new player goes straight into the game.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class ReminderDialog : public BaseDialog {
 public:
  ReminderDialog();
};

}  // namespace entrance
