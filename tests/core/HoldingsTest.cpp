/*
 * Checks firstDifference(), which compares the client's record with the server's and returns the
 * path and both values of the first mismatch, or nothing if they agree.
 */
#include "core/Holdings.h"

#include <gtest/gtest.h>

namespace {
TEST(Holdings, TheFirstDifferenceIsNamed) {
  struct Case {
    const char *client, *server, *difference;
  };
  for (const Case& c : {
           // An amount of 0 equals an absent one, so items 7 and 9 don't differ. Inside a record
           // that only one side has, a 0 doesn't help: tank 3 is reported whole.
           Case{R"({"items": {"1": 2, "7": 0}, "level": 3})", R"({"level": 3, "items": {"1": 2, "9": 0}})", ""},
           Case{R"({"items": {}})", R"({"items": {"24": 2}})", "items/24: the client holds nothing, the server 2"},
           Case{R"({"tanks": {"3": {"level": 1}}})", R"({"tanks": {"3": {"level": 2}}})",
                "tanks/3/level: the client holds 1, the server 2"},
           Case{R"({"tanks": {"3": {"exp": 0}}})", R"({"tanks": {}})",
                R"(tanks/3: the client holds {"exp":0}, the server nothing)"},
           Case{R"({"souls": {}})", "{}", "souls: only the client tells what it holds"},
           Case{R"({"mine": "not fetched"})", R"({"mine": {"output": 2}})", ""},
           Case{"{}", R"({"score": 0})", "score: only the server tells what it holds"},
       }) {
    // No difference comes back as an empty optional, which the table writes as "".
    EXPECT_EQ(firstDifference(*Value::parse(c.client), *Value::parse(c.server)).value_or(""), c.difference);
  }
}
}  // namespace
