// A tip about a kind of passenger: who he is, and what he adds to a tank before his level raises it.
#pragma once
#include "ui/BaseView.h"

namespace passenger {

struct PassengerTip : BaseView {
  PassengerTip(const Value& row, bool isFragment);
};

}  // namespace passenger
