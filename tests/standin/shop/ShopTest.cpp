/*
 * Buys from the shops by id and number and checks the price, the goods and the refusals. Purses
 * are filled first, so that a refusal is not for want of money.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Game.h"

namespace {
struct ShopTest : testing::Test {
  Game game;
  Commander& commander = game.enlist();
  Value buy(const char* method, int id, int num = 1) {
    return game.call(commander, method, Value::record({{"id", id}, {"num", num}}));
  }
};

TEST_F(ShopTest, VitalityGetsDearerUntilTheNextDay) {
  commander.receive(AwardType::DIAMOND, 0, 500);
  // Each piece costs 20 more than the one before: two cost 20 + 40 = 60, and the next alone would
  // be 60. The new day brings the price back to 20.
  const Value reply = buy("shop.propsShop", 9, 2);
  EXPECT_EQ(reply["consume"], Value::record({{"type", "diamond"}, {"num", 60}}));
  EXPECT_EQ(reply["next_consume"], 60);
  ASSERT_TRUE(game.pull("pass 86400"));
  EXPECT_EQ(buy("shop.propsShop", 9)["consume"]["num"], 20);
}

TEST_F(ShopTest, ExperienceCardsArriveAsACurrency) {
  commander.receive(AwardType::BLUE_IRON, 0, 30);
  const int64_t before = commander.balance(AwardType::EXP_CARD);
  // The reply holds the new balance, not the number bought.
  EXPECT_EQ(buy("shop.propsShop", 8, 3)["resource"]["exp_card"], before + 3);
}

TEST_F(ShopTest, WhatCannotBeIsRefused) {
  commander.receive(AwardType::DIAMOND, 0, 5000);
  for (const Value& reply : {buy("shop.propsShop", 99), buy("shop.propsShop", 4, 0), buy("shop.propsShop", 4, 100),
                             buy("shop.propsShop", 11), buy("shop.tankShop", 99), buy("shop.tankShop", 53)})
    EXPECT_TRUE(isRefusal(reply)) << reply;
  // Same goods as in the refused calls with 0 and 100, so 99 is the most for one purchase.
  EXPECT_FALSE(isRefusal(buy("shop.propsShop", 4, 99)));
}
}  // namespace
