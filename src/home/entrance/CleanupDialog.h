// Asks whether to delete what the client has downloaded. Then the game ends, and the next start loads everything
// afresh.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class CleanupDialog : public BaseDialog {
 public:
  CleanupDialog();
};

// Deletes the downloads of the game, for this version, and of all its modules.
void deleteDownloads();

}  // namespace entrance
