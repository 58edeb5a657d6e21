/*
 * Sets the server clock to extreme values and lets it run, then formats one moment in a chosen
 * time zone.
 */
#include "core/ServerClock.h"

#include <gtest/gtest.h>

#include "rules/Energy.h"
#include "tests/engine/TestStage.h"

// Absurd times from a server must not overflow; the sanitizer would report it.
TEST(ServerClock, BearsAbsurdTimes) {
  TestStage test;
  for (const int64_t absurd : {INT64_MIN, int64_t(-1), INT64_MAX}) {
    setServerTime(absurd);
    test.seconds(2);
    EXPECT_GE(serverTime(), 0);
    for (const int64_t other : {INT64_MIN, INT64_MAX}) {
      EXPECT_GE(secondsUntil(other), 0);
      // One point is added per 240 seconds, up to 190; a start in the far future adds none.
      EXPECT_EQ(energyAt(serverTime(), 5, other, 190), other < 0 ? std::min<int64_t>(190, 5 + serverTime() / 240) : 5);
    }
  }
  setServerTime(0);
}

TEST(ServerClock, ShowsTheTimeOfThePlayersZone) {
  // POSIX counts west as positive, so CST-8 lies eight hours east of UTC.
  setenv("TZ", "CST-8", true), tzset();
  EXPECT_EQ(localTime(1'700'000'000, "%F %H:%M"), "2023-11-15 06:13");
  setenv("TZ", "UTC0", true), tzset();
}
