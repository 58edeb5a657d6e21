/*
 * Claims card 1 from several records: status 2 becomes 3 and costs a day if days are given, status
 * 4 becomes 5 and keeps its 9 days, and a card without a record stays at 1.
 */
#include "monthcard/MonthCards.h"

#include <gtest/gtest.h>

TEST(MonthCardsTest, AClaimCostsADayUnlessTheCardIsForLife) {
  struct Case {
    const char* record;
    int64_t status;
    std::optional<int64_t> days;
  };
  for (const Case& c : {Case{R"({"1":{"status":2,"count_down_day":1}})", 3, 0}, Case{R"({"1":{"status":2}})", 3, {}},
                        Case{R"({"1":{"status":4,"count_down_day":9}})", 5, 9}, Case{"{}", 1, {}}}) {
    monthcard::MonthCards cards;
    cards.monthCardInit(*Value::parse(c.record));
    cards.card(1).claim();
    EXPECT_EQ(cards.card(1).status, c.status) << c.record;
    EXPECT_EQ(cards.card(1).days, c.days) << c.record;
  }
}
