// Tells the player that he has too few diamonds for what he wanted, and leads to the recharge screen.
#pragma once
#include "ui/BaseDialog.h"

namespace recharge {

struct DiamondDialog : BaseDialog {
  DiamondDialog();
};

}  // namespace recharge
