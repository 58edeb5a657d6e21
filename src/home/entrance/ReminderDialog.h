// Asks the player to confirm the quick start, which makes a visitor's commander, or goes on with the one that this
// device has. Then the game is entered at once.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class ReminderDialog : public BaseDialog {
 public:
  ReminderDialog();
};

}  // namespace entrance
