// Deletes what the client has downloaded, and ends the game: the next start loads everything afresh.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class CleanupDialog : public BaseDialog {
 public:
  CleanupDialog();
};

// What the game itself and its modules have downloaded for this version.
void deleteDownloads();

}  // namespace entrance
