/*
 * Runs coroutines whose steps hand out a Next and sleep until it is called with an answer. The
 * fixture's wait stores that Next, and answer calls it later, as a reply from outside would. The
 * tests follow the values passed in, the life of the coroutine's memory and the errors thrown from
 * it.
 */
#include "modules/Co.h"

#include <gtest/gtest.h>

#include <optional>
#include <stdexcept>

#include "engine/Attempt.h"

namespace {
class CoTest : public testing::Test {
 protected:
  std::optional<Life> owner{std::in_place};
  std::vector<std::string> heard;
  std::optional<Next> next;  // continues the step that waits for its answer

  std::function<void(Next)> wait = [this](Next next) { this->next.emplace(next); };
  void answer(const Value& value) {
    // The member is emptied before the call, because the coroutine may run on to its next wait and
    // store a new Next there. The second call with the same Next must have no effect.
    const Next now = *std::exchange(next, std::nullopt);
    now(value);
    now("once more");
  }
};

TEST_F(CoTest, EachStepWaitsForItsAnswer) {
  co(*owner, [this, name = std::string("a name too long to lie within the function itself")]() -> Steps {
    const Value first = co_yield wait;
    heard.push_back(first.text());
    for (int i = 0; i < 100'000; ++i) co_yield [](Next next) { next(); };  // at once, without filling the stack
    // Here first is captured by reference, which holds because it lives on in the suspended
    // coroutine.
    const Value second = co_yield [this, &first](Next next) { wait(next), heard.push_back("after " + first.text()); };
    heard.push_back(second.text() + " " + name.substr(0, 6));
  });
  EXPECT_TRUE(heard.empty());
  answer("one");
  answer("two");
  EXPECT_EQ(heard, (std::vector<std::string>{"one", "after one", "two a name"}));
}

TEST_F(CoTest, EndsWithItsOwnerAndLeavesNothingBehind) {
  const auto held = std::make_shared<int>();
  const auto begin = [&](std::function<void(Next)> step) {
    co(*owner, [this, held, step]() -> Steps {
      const auto local = held;
      co_yield step;
      heard.push_back("went on");
    });
  };
  begin([](Next) {});  // nobody will ever answer
  // The lambda and its local each hold a copy, so a count of 1 proves that both were destroyed
  // once the Next was dropped.
  EXPECT_EQ(held.use_count(), 1);

  begin(wait);
  EXPECT_GT(held.use_count(), 1);
  owner.reset();
  answer("late");
  EXPECT_EQ(held.use_count(), 1);
  EXPECT_TRUE(heard.empty());
}

TEST_F(CoTest, ErrorEndsItAlone) {
  onUncaught = [this](const std::exception_ptr&) { heard.push_back("reported"); };
  co(*owner, [this]() -> Steps {
    co_yield wait;
    throw std::logic_error("a fault in a step");
  });
  answer("go on");
  co(*owner, [this]() -> Steps { co_yield [](Next) { throw std::logic_error("a fault on the way to it"); }; });
  // The handler captures this test, so it must go before the test does.
  onUncaught = nullptr;
  EXPECT_EQ(heard, (std::vector<std::string>{"reported", "reported"}));
}
}  // namespace
