// Time stands still in tests, for the local servers that they start as well: each begins where drives do, on a Tuesday
// in November, at 22:13, and only what a test does moves it on. So none notices how fast the machine is, or its date.
#include <gtest/gtest.h>
#include <stdlib.h>

#include "base/Clock.h"

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  setenv("TZ", "UTC0", true);
  const HandClock clock;
  return RUN_ALL_TESTS();
}
