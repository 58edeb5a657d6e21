// The user agreement of our account platform, to be read and closed.
#pragma once
#include "entrance/LoginScene.h"

namespace entrance {

class AgreeDialog : public LargeLoginDialog {
 public:
  AgreeDialog();
};

}  // namespace entrance
