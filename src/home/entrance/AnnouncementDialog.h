// The game's latest notice, over the login screen.
#pragma once
#include "entrance/LoginScene.h"

namespace entrance {

class AnnouncementDialog : public LargeLoginDialog {
 public:
  explicit AnnouncementDialog(const Value& notice);
};

}  // namespace entrance
