/*
 * Exercises EventUtil's dispatching and the heartbeat that Runtime sends as an event. Listeners
 * made by note() write their names into the fixture's list `heard`, and the expectations compare
 * that list, so they check order as well as presence. A listener belongs to a Life and falls
 * silent when it ends. The heartbeat tests need a TestStage and Runtime::start() before they let
 * time pass.
 */
#include <gtest/gtest.h>

#include <optional>
#include <stdexcept>

#include "core/EventUtil.h"
#include "core/Runtime.h"
#include "tests/engine/TestStage.h"
#include "tests/engine/Uncaught.h"

namespace {
using Heard = std::vector<std::string>;

class EventTest : public testing::Test {
 protected:
  Life life;
  Heard heard;

  std::function<void(const Value&)> note(const std::string& name) {
    return [this, name](const Value&) { heard.push_back(name); };
  }
  // Returns what this one event caused and empties the list, so that the next expectation starts
  // from nothing.
  Heard dispatch(const char* event) {
    EventUtil::dispatch(event);
    return std::exchange(heard, {});
  }
};

TEST_F(EventTest, ListenersMayComeAndGoInTheMiddle) {
  std::optional<Life> closing(std::in_place);
  EventUtil::Handle once;
  EventUtil::add("tick", life, note("first"));
  once = EventUtil::add("tick", life, [&](const Value&) {
    heard.push_back("once");
    EventUtil::remove(once);
    // Ends the owner of "closed" before its turn comes, so that name must not be heard even in the
    // event already under way.
    closing.reset();
    EventUtil::add("tick", life, note("late"));
    EventUtil::dispatch("tock");
  });
  EventUtil::add("tick", *closing, note("closed"));
  // The higher number puts it behind the others: in the second event "late", though added
  // afterwards, still comes before "last".
  EventUtil::add("tick", life, note("last"), 2);
  // A listener that is added while an event is under way hears nothing until that has ended, not even events dispatched
  // meanwhile.
  EventUtil::add("tock", life, [&](const Value&) {
    heard.push_back("tock");
    EventUtil::add("tock", life, note("late tock"));
    // Bounds the recursion: the list holds 3 names after the first "tock", 4 after the second and
    // 5 after the third, which dispatches no more.
    if (heard.size() < 5) EventUtil::dispatch("tock");
  });
  EXPECT_EQ(dispatch("tick"), (Heard{"first", "once", "tock", "tock", "tock", "last"}));
  EXPECT_EQ(dispatch("tick"), (Heard{"first", "late", "last"})) << "by their priority";
}

TEST_F(EventTest, ThrowingListenerLeavesTheOthersTheirNextEvent) {
  {
    // Ends with this block and takes the throwing listener along; otherwise the second dispatch
    // would throw again.
    const Life screen;
    EventUtil::add("broken", screen, [](const Value&) { throw std::logic_error("a fault in a screen"); });
    EXPECT_THROW(EventUtil::dispatch("broken"), std::logic_error);
  }
  EventUtil::add("broken", life, note("newcomer"));
  EXPECT_EQ(dispatch("broken"), Heard{"newcomer"});
}

TEST_F(EventTest, AListenerThatThrowsKeepsNoBeatFromThoseAfterIt) {
  TestStage test;
  const Uncaught errors;
  EventUtil::add(Runtime::TIMER_UPDATE, life, [](const Value&) { throw std::logic_error("a fault in a feature"); });
  EventUtil::add(Runtime::TIMER_UPDATE, life, note("beat"));
  Runtime::start();
  test.seconds(5);
  EXPECT_EQ(heard.size(), 5u);
  EXPECT_EQ(errors.heard.size(), 5u);
}

TEST_F(EventTest, NothingHurriesTheHeartbeat) {
  TestStage test;
  EventUtil::add(Runtime::TIMER_UPDATE, life, note("beat"));
  Runtime::start();
  // At triple speed 0.9 seconds would count as 2.7, yet no beat may come; after 3.1 real seconds
  // there are three.
  test.stage.speed = 3;
  test.seconds(0.9);
  EXPECT_EQ(heard, Heard{});
  test.seconds(2.2);
  EXPECT_EQ(std::exchange(heard, {}), (Heard{"beat", "beat", "beat"}));
  test.stage.frame(60);
  test.seconds(0.1);
  EXPECT_EQ(heard, Heard{"beat"}) << "seconds missed in a long frame are not made up";
}
}  // namespace
