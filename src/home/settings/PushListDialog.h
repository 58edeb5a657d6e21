// Lists the kinds of message that the phone can show while the game is closed.
#pragma once
#include "ui/BaseDialog.h"
#include "ui/DialogStyle.h"

namespace settings {

struct PushListDialog : BaseDialog {
  PushListDialog() : BaseDialog("view/setting/PushListDialog") {
    isCanceledOnTouchOutside = true;
    addView<DialogStyle5>({.size = {468, 320}});
  }
};

}  // namespace settings
