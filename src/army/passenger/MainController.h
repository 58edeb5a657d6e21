// The passengers' screen, with three tabs: the crews of the tanks, recruiting, and the collection.
#pragma once
#include "ui/BaseView.h"

namespace passenger {

struct MainController : BaseView {
  // The tab to begin with, and in it the tank or the page of the collection. Both count from 1.
  MainController(int64_t idx1, int64_t idx2);
};

}  // namespace passenger
