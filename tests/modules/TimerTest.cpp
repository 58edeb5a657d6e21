/*
 * Moves the stage's clock by hand and compares the numbers that timers report with those expected.
 * Three kinds are covered: a Timer that its holder starts and stops, the shared beat of Runtime,
 * and timers that TimerUtil keeps by name for as long as their owner lives. Callbacks write into
 * calls, and after returns and clears what one stretch of time brought.
 */
#include "modules/Timer.h"

#include <gtest/gtest.h>

#include <optional>

#include "core/EventUtil.h"
#include "modules/Runtime.h"
#include "modules/TimerUtil.h"
#include "tests/engine/TestStage.h"

namespace {
using Calls = std::vector<int>;

class TimerTest : public testing::Test {
 protected:
  TestStage test;
  Life life;
  Calls calls;
  std::function<void(int)> note = [this](int number) { calls.push_back(number); };

  Calls after(double seconds) {
    test.seconds(seconds);
    return std::exchange(calls, {});
  }
};

TEST_F(TimerTest, CountsDown) {
  std::optional<Timer> timer;
  timer.emplace(test.stage.clock, 1, 3, note);
  timer->start();
  // Starting a running timer again must not double its calls.
  timer->start();
  EXPECT_EQ(after(2), (Calls{2, 1}));
  timer->stop();
  EXPECT_EQ(after(2), Calls{});
  // Going on after a stop keeps the count, so 0 follows the 1 from before.
  timer->start();
  EXPECT_EQ(after(5), Calls{0});
  timer->start();
  EXPECT_EQ(after(5), Calls{}) << "it has run out";
  timer->reset();
  timer->start();
  EXPECT_EQ(after(1), Calls{2});
  timer.reset();
  EXPECT_EQ(after(2), Calls{});

  // A count of 0 means no end: the numbers run on below zero until the callback destroys its own
  // timer, which must be possible during the call.
  timer.emplace(test.stage.clock, 0.5f, 0, [&](int left) {
    note(left);
    if (left == -3) timer.reset();
  });
  timer->start();
  EXPECT_EQ(after(5), (Calls{-1, -2, -3}));
}

TEST_F(TimerTest, BeatsComeOnceASecond) {
  Runtime::start();
  EventUtil::add(Runtime::TIMER_UPDATE, life, [this](const Value&) { note(0); });
  const Runtime::Beat first = Runtime::add(life, [this](float) { note(1); });
  Runtime::add(life, [this](float) { note(2); });
  EXPECT_EQ(after(1), (Calls{0, 1, 2}));
  Runtime::remove(first);
  EXPECT_FALSE(Runtime::check(first));
  EXPECT_EQ(after(1), (Calls{0, 2}));
  Runtime::removeAll();
  // Listeners to the event are no beats, so removeAll leaves them.
  EXPECT_EQ(after(1), Calls{0});
  Runtime::stop();
  EXPECT_EQ(after(1), Calls{});
}

TEST_F(TimerTest, NamesAreTakenOnce) {
  std::optional<Life> tank(std::in_place);
  TimerUtil::create("shoot_1_3", *tank, 1, 2, note);
  TimerUtil::create("shoot_1_3", life, 1, 9, [](int) { FAIL() << "the first burst still goes on"; });
  EXPECT_EQ(after(2), (Calls{1, 2}));
  // The name stays taken after the last call and becomes free with the following beat.
  EXPECT_TRUE(TimerUtil::check("shoot_1_3"));
  EXPECT_EQ(after(1), Calls{});
  EXPECT_FALSE(TimerUtil::check("shoot_1_3"));

  TimerUtil::create("shoot_1_3", *tank, 1, 9, [this](int number) {
    note(number);
    // A callback may give up its own name and take it again at once; the new timer first calls a
    // second later.
    TimerUtil::remove("shoot_1_3");
    TimerUtil::create("shoot_1_3", life, 1, 1, [this](int) { note(100); });
  });
  EXPECT_EQ(after(2), (Calls{1, 100}));

  TimerUtil::create("track", life, 1, 0, note);
  EXPECT_EQ(after(3), (Calls{1, 2, 3}));
  TimerUtil::remove("track");

  TimerUtil::create("tank1_3", *tank, 1, [this](float) { note(7); });
  tank.reset();
  EXPECT_EQ(after(1), Calls{});
  EXPECT_FALSE(TimerUtil::check("tank1_3"));
}
}  // namespace
