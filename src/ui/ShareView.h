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

  // Shows this dialog, unless this device has already shown it on that occasion. Only the English game has a page in a
  // store.
  static void showOnce(const Occasion& occasion);

  explicit ShareView(const Occasion& occasion);
};
