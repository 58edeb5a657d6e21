// The game's latest notice, over the login screen.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class AnnouncementDialog : public BaseDialog {
 public:
  explicit AnnouncementDialog(const Value& notice);
};

}  // namespace entrance
