#include "base/Clock.h"

#include <gtest/gtest.h>

namespace {
TEST(Clock, IsMovedByHandWhileATestHoldsIt) {
  const double steady = steadyTime();
  const double wall = wallTime();
  {
    HandClock clock(1000);
    clock.step(1.5);
    EXPECT_EQ(steadyTime(), 1.5);
    EXPECT_EQ(wallTime(), 1001.5);
  }
  EXPECT_NEAR(steadyTime(), steady, 60);
  EXPECT_NEAR(wallTime(), wall, 60);
}
}  // namespace
