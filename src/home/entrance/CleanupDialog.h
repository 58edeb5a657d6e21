// Asks whether to delete what the client has downloaded. If so, the game ends; each package is downloaded again when
// the player next opens its screen.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class CleanupDialog : public BaseDialog {
 public:
  CleanupDialog();
};

// Deletes all modules (the packages), and the folder in which this version of the game keeps other downloads.
void deleteDownloads();

}  // namespace entrance
