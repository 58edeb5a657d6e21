// Time stands still in tests, also for the local servers that they start. Each test begins on a Tuesday in November at
// 22:13, as drives do, and time passes only when the test says so. So no test depends on the machine's speed or date.
#include <gtest/gtest.h>
#include <stdlib.h>

#include "base/Clock.h"

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  setenv("TZ", "UTC0", true);
  const HandClock clock;
  return RUN_ALL_TESTS();
}
