// The small windows of the chat.
#pragma once
#include "ui/BaseDialog.h"

namespace chat {

// Another player's card, with buttons for all that the player can do with him.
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

// Asks for the name of the player who shall get private lines.
struct InputNameDialog : BaseDialog {
  explicit InputNameDialog(std::function<void(const std::string& name)> onName);
};

}  // namespace chat
