/*
 * Checks the properties of a BaseEntity: when their observers are called and how bindAll() fills
 * them from a record.
 */
#include <gtest/gtest.h>

#include "core/BaseEntity.h"

namespace {
struct Tank : BaseEntity {
  Property<int64_t> level{this, "level"};
  Property<std::string> name{this, "name"};
  Property<bool> isNew{this, "isNew"};
};

TEST(RecordTest, ObserverHearsEveryValueAfterTheFirst) {
  Tank tank, other;
  std::vector<std::pair<int64_t, int64_t>> changes;
  // The first value, 5, is not reported. After that every assignment is, even of an equal value,
  // hence {6, 6}.
  tank.level.observe([&](int64_t old, int64_t now) { changes.push_back({old, now}); });
  tank.level = 5;
  tank.level = 6;
  tank.level = 6;
  other.level = 7;
  tank.level = other.level;  // copies only the value: each record keeps its own observers
  other.level = tank.level;
  other.level = 9;
  EXPECT_EQ(changes, (std::vector<std::pair<int64_t, int64_t>>{{5, 6}, {6, 6}, {6, 7}}));
}

TEST(RecordTest, TakesWhatTheDataNames) {
  Tank tank;
  tank.name = "Tiger";
  // The text "12" becomes a number, null leaves the name as it was, `armour` has no property and
  // is passed over, and false still counts as bound.
  tank.bindAll(*Value::parse(R"({"level":"12","isNew":false,"name":null,"armour":3})"));
  EXPECT_EQ(tank.level, 12);
  EXPECT_EQ(tank.name(), "Tiger");
  EXPECT_TRUE(tank.isNew.isBound());
}
}  // namespace
