// The player's latest fights for mines. He can watch each of them again.
#pragma once
#include "ui/BaseDialog.h"

namespace mine {

struct PlunderLogDialog : BaseDialog {
  PlunderLogDialog();
};

}  // namespace mine
