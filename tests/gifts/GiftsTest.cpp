// The order of the gifts' rows, and what a claim does to it.
#include <gtest/gtest.h>

#include "gifts/GiftsModel.h"
#include "rules/modules/Occasions.h"

using namespace gifts;

namespace {
Value json(const char* text) { return *Value::parse(text); }

// How these tests write a row: "2!" can be claimed, "4" can't be claimed yet, "1x" has been claimed. In the race, ">3"
// is the first checkpoint that the player hasn't cleared.
std::string told(const std::string& id, RewardStatus status) {
  return id + (status == RewardStatus::Claimable ? "! " : status == RewardStatus::Claimed ? "x " : " ");
}

TEST(DayGifts, AClaimedDayKeepsItsPlaceUntilTheNextOpening) {
  DayGiftsModel gifts;
  const auto days = [&] {
    std::string all;
    for (const DayGift& gift : gifts.daysOf(ModuleType::LOGIN_GIFT)) all += told(std::to_string(gift.day), gift.status);
    return all;
  };
  gifts.initDays(ModuleType::LOGIN_GIFT, json(R"({"extends_data": [1, 2, 0, 7, 1]})"));
  EXPECT_EQ(days(), "1! 3 5! 2x 4x ");
  const Value reply = json(R"({"activity_info": {"extends_data": [2, 2, 1, 2, 1]}})");
  gifts.takeClaim(ModuleType::LOGIN_GIFT, 1, reply);
  EXPECT_EQ(days(), "1x 3! 5! 2x 4x ");
  gifts.initDays(ModuleType::LOGIN_GIFT, reply["activity_info"]);
  EXPECT_EQ(days(), "3! 5! 1x 2x 4x ");
}

TEST(Racing, RowsGoByStatusAndThenByNumber) {
  Value info = json(R"({"extends_data": {"3": 0, "1": 2, "2": "1", "10": 0, "4": 0, "5": 9}})");
  for (const char* id : {"1", "2", "3", "4", "5", "10"})
    info["showlist"][id]["award"].add(Value::record({{"num", Value(id).whole()}}));
  RacingModel racing;
  const auto rows = [&] {
    std::string all;
    for (const HeroicRacingRow& row : racing.rows()) all += told(row.isNext ? ">" + row.id : row.id, row.status);
    return all;
  };
  racing.init(info);
  EXPECT_EQ(rows(), "2! >3 4 10 1x ");
  EXPECT_EQ(racing.diamondsLeft(), 19);
  EXPECT_TRUE(racing.hasAward());
  racing.markClaimed("2");
  EXPECT_EQ(rows(), ">3 4 10 1x 2x ");
  EXPECT_EQ(racing.diamondsLeft(), 17);
  EXPECT_FALSE(racing.hasAward());
}
}  // namespace
