#include "ui/Countdown.h"

#include "core/ServerClock.h"
#include "tests/ui/TestScene.h"

namespace {
TEST_F(SceneTest, CountdownFollowsTheServersClockAndEndsOnce) {
  setServerTime(1000);
  Countdown countdown([](int64_t left) { tell(std::to_string(left)); });
  countdown.runUntil(1100, [] { tell("forgotten"); });
  countdown.runUntil(1060, [&] {
    tell("reached");
    countdown.runUntil(1060, [] { tell("again"); });  // as a screen does that refreshes itself
  });
  seconds(2.5);
  EXPECT_EQ(story(), "100 60 59 58");
  setServerTime(2000);  // the phone has slept
  seconds(3);
  EXPECT_EQ(story(), "0 reached 0");
}
}  // namespace
