// Invites the player to visit the game's page in the store: after the arena's five-win award, and in the second chapter
// of the campaign.
#pragma once
#include "ui/BaseDialog.h"

class ShareView : public BaseDialog {
 public:
  struct Occasion {
    const char* key;  // in the device's storage: 2 once the dialog was shown, 0 if the player has declined
    int untouched;    // the key's value before the dialog was ever shown
  };
  static constexpr Occasion Arena{"shareArena", 1}, Campaign{"campaign2", 100};

  // Shows this dialog, once on each device for that occasion. Only the English game has it, and only on phones.
  static void showOnce(const Occasion& occasion);

  explicit ShareView(const Occasion& occasion);
};
