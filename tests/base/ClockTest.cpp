/*
 * Checks that both times follow the newest hand-moved clock, and the earlier one again once that
 * is destroyed.
 */
#include "base/Clock.h"

#include <gtest/gtest.h>

namespace {
TEST(Clock, IsMovedByTheLatestHand) {
  HandClock earlier(5);
  earlier.step(2);
  {
    HandClock clock(1000);
    clock.step(1.5);
    EXPECT_EQ(steadyTime(), 1.5);
    EXPECT_EQ(wallTime(), 1001.5);
  }
  EXPECT_EQ(steadyTime(), 2);
  EXPECT_EQ(wallTime(), 7);
}
}  // namespace
