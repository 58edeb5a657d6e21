// The player tells others of his fight: in the chat or on Facebook, as often as he likes.
#pragma once
#include "ui/BaseDialog.h"

namespace battle {

// Both tell the player by a hint how it went.
void shareToChat(const Life& owner);
void shareToFacebook(const Life& owner);

class BattleShareDialog : public BaseDialog {
 public:
  BattleShareDialog();
};

}  // namespace battle
