// Too few diamonds for what the player wanted, and the way to more.
#pragma once
#include "ui/BaseDialog.h"

namespace recharge {

struct DiamondDialog : BaseDialog {
  DiamondDialog();
};

}  // namespace recharge
