// The latest fights for mines in which the player took part, each of which he can watch again.
#pragma once
#include "ui/BaseDialog.h"

namespace mine {

struct PlunderLogDialog : BaseDialog {
  PlunderLogDialog();
};

}  // namespace mine
