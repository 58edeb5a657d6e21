// The small windows of the chat.
#pragma once
#include "ui/BaseDialog.h"

namespace chat {

// Another participant's card, with all that one can do with him.
struct UserInfoDialog : BaseDialog {
  struct Params {
    Value user;
    std::function<void()> onPrivate, onBattle;
  };
  explicit UserInfoDialog(const Params& params);
};

struct BlockDialog : BaseDialog {
  explicit BlockDialog(std::function<void()> onConfirm);
};

// Asks to whom private lines shall go.
struct InputNameDialog : BaseDialog {
  explicit InputNameDialog(std::function<void(const std::string& name)> onName);
};

}  // namespace chat
