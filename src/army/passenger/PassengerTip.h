// Tells who a passenger is and what he brings at first, whatever level the player's own ones have reached.
#pragma once
#include "ui/BaseView.h"

namespace passenger {

struct PassengerTip : BaseView {
  PassengerTip(const Value& row, bool isFragment);
};

}  // namespace passenger
