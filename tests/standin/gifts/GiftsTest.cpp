// What the gift events grant over the days, and what they refuse whatever a client asks.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Game.h"

using namespace ModuleType;

namespace {
struct Gifts : testing::Test {
  Game game;
  Commander& commander = game.enlist();

  Gifts() {
    commander["login"] = 1;  // game.pull() acts on whoever logged in last
    // These two events are claimed only after a lever has offered them; the tests claim the others
    // without one.
    for (const char* name : {SPR_GIT, VISIT_GENERAL}) pull(std::string("offer ") + name);
  }
  // ASSERT_TRUE needs a function that returns void, and it leaves only this one: after a failed
  // lever the test itself goes on.
  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  void passDays(int days) { pull("pass " + std::to_string(days * kDay)); }
  Value claim(const char* name, const Value& id = {}) {
    return game.call(commander, "Activity.getaward", Value::record({{"activity_name", name}, {"id", id}}));
  }
  bool grants(const char* name, const Value& id = {}) { return !isRefusal(claim(name, id)); }
  bool grantsFinalPrize() { return !isRefusal(game.call(commander, "Activity.seven_day_end")); }
};

// On the first day only row 1 is reached. Once it is paid as the number 1, the text "1" must count
// as the same row and be refused.
TEST_F(Gifts, ARowIsPaidOnceAndNotBeforeItIsReached) {
  pull("campaign 6");
  for (const char* name : {LOGIN_GIFT, OPEN_SERVER_GIFT_BAG, SPR_GIT, HEROIC_RACING}) {
    for (const int id : {2, 0, -1, 99}) EXPECT_FALSE(grants(name, id)) << name << id;
    EXPECT_TRUE(grants(name, 1)) << name;
    EXPECT_FALSE(grants(name, "1")) << name;
  }
}

// Two days pass after each claim, so he comes on every other day. Row 7 is open on his seventh
// visit, twelve days after the first, and the final prize waits until the seven rows are taken.
TEST_F(Gifts, TheLoginGiftCountsOnlyTheDaysOnWhichHeCame) {
  for (int day = 1; day <= 7; ++day) {
    EXPECT_FALSE(grantsFinalPrize());
    EXPECT_TRUE(grants(LOGIN_GIFT, day));
    EXPECT_FALSE(grants(LOGIN_GIFT, day + 1));
    passDays(2);
  }
  EXPECT_TRUE(grantsFinalPrize());
  EXPECT_FALSE(grantsFinalPrize());
}

TEST_F(Gifts, HisFirstWeeksWaitWhileHeIsAway) {
  pull("campaign 6");
  EXPECT_TRUE(grants(OPEN_SERVER_GIFT_BAG, 1));
  // 42 days pass, but he shows himself on only three of them. With the first day that makes four,
  // so row 4 is open and row 5 is not.
  for (const int days : {10, 2, 30}) passDays(days), game.call(commander, "supply.show");
  EXPECT_TRUE(grants(OPEN_SERVER_GIFT_BAG, 4));
  EXPECT_FALSE(grants(OPEN_SERVER_GIFT_BAG, 5));
  EXPECT_TRUE(grants(HEROIC_RACING, 1)) << "no letter has brought it, for the race goes on";
  // The variable counts the days on which he came. The event still answers on day 22, and the last
  // passDays() leads to day 23, when a claim is refused.
  for (int day = 4; day <= 22; ++day) {
    EXPECT_FALSE(
        isRefusal(game.call(commander, "Activity.getInfo", Value::record({{"activity_name", OPEN_SERVER_GIFT_BAG}}))))
        << day;
    passDays(1);
  }
  EXPECT_FALSE(grants(OPEN_SERVER_GIFT_BAG, 13)) << "it is over";
}

// The visits cost 20 and 40, and 20 again after midnight, 80 in all.
TEST_F(Gifts, VisitsGrowDearerUntilMidnight) {
  pull("grant diamonds 500");
  const int64_t before = commander.balance(AwardType::DIAMOND);
  for (int visit = 0; visit < 2; ++visit) EXPECT_TRUE(grants(VISIT_GENERAL, 1));
  EXPECT_FALSE(grants(VISIT_GENERAL, 4));
  passDays(1);
  EXPECT_TRUE(grants(VISIT_GENERAL, 1));
  EXPECT_EQ(commander.balance(AwardType::DIAMOND), before - 20 - 40 - 20);
}

TEST_F(Gifts, AParcelMustArriveAndFitsHisLevel) {
  EXPECT_FALSE(grants(HEADQUATER_SUPPORT));
  pull("level 41");
  // The lever counts in seconds: the parcel is there after ten minutes, and the next claim right
  // after it is refused.
  pull("pass 600");
  EXPECT_EQ(claim(HEADQUATER_SUPPORT)["award"][2]["type"].whole(), 5) << "books";
  EXPECT_FALSE(grants(HEADQUATER_SUPPORT));
}
}  // namespace
