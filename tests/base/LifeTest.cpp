/*
 * Checks that guarded callbacks run while their Life lasts, and afterwards do nothing and return a
 * default value such as 0.
 */
#include "base/Life.h"

#include <gtest/gtest.h>

#include <functional>
#include <optional>

namespace {
TEST(Life, EndsItsCallbacks) {
  int calls = 0;
  std::optional<Life> owner(std::in_place);
  const std::function<int(int)> callback = guarded(*owner, [&](int number) { return ++calls, number; });
  const std::function<void()> plain = guarded(*owner, [&] { ++calls; });
  Life copy = *owner;
  const auto ofCopy = guarded(copy, [&] { ++calls; });

  EXPECT_EQ(callback(5), 5);
  owner.reset();
  EXPECT_EQ(callback(5), 0);
  plain();
  EXPECT_EQ(calls, 1);

  // A copied callback stays tied to the same Life, so copy.end() silences this one too.
  auto stillRunning = ofCopy;
  stillRunning();
  EXPECT_EQ(calls, 2) << "a copy has a life of its own";
  copy.end();
  stillRunning();
  EXPECT_EQ(calls, 2);
}
}  // namespace
