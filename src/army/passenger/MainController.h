// The passengers' screen, with three tabs: the crews of the tanks, recruiting, and the collection.
#pragma once
#include "ui/BaseView.h"

namespace passenger {

struct MainController : BaseView {
  // `idx1` is the first tab shown, `idx2` the tank or the page of the collection on it. Both count from 1.
  MainController(int64_t idx1, int64_t idx2);
};

}  // namespace passenger
