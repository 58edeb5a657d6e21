// The user agreement of our account platform, to be read and closed.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

class AgreeDialog : public BaseDialog {
 public:
  AgreeDialog();
};

}  // namespace entrance
