// The player tells others of his fight: in the chat or on Facebook, as often as he likes.
#pragma once
#include "ui/BaseDialog.h"

namespace battle {

// Both functions tell the player by a hint whether he has shared his fight.
void shareToChat(const Life& owner);
void shareToFacebook(const Life& owner);

class BattleShareDialog : public BaseDialog {
 public:
  BattleShareDialog();
};

}  // namespace battle
