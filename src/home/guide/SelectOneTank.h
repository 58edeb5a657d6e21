// Presents a new player's first tank.
#pragma once
#include "ui/BaseView.h"

namespace guide {

class SelectOneTank : public BaseView {
 public:
  SelectOneTank();
};

}  // namespace guide
