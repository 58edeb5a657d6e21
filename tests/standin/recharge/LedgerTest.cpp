#include "rules/AwardType.h"
#include "standin/recharge/Ledger.h"

#include <gtest/gtest.h>

using namespace recharge;

namespace {
TEST(Ledger, RechargesAddUpToVipLevelsAndAreTold) {
  Game game;
  Commander& commander = game.enlist();
  int64_t levelHeard = 0;
  game.onDeed(kRecharged, [&](Commander& payer, const Deed&) { levelHeard = vipLevel(payer); });
  credit(game, commander, {.money = 0.99, .diamonds = 60, .bonus = 60, .product = "tk6"});
  EXPECT_EQ(levelHeard, 1);
  EXPECT_EQ(commander.balance(AwardType::DIAMOND), 220);
  EXPECT_TRUE(hasBought(commander, "tk6") && !hasBought(commander, "tk30"));

  ASSERT_TRUE(game.pull("pass 100"));
  const int64_t later = worldTime();
  for (int times = 0; times < 4; ++times) credit(game, commander, {0.99, 60, 0, "tk6"});
  EXPECT_EQ(totalOf(commander, later).money, 3.96);
  EXPECT_EQ(totalOf(commander, 0).diamonds, 300);
  EXPECT_EQ(commander["recharge"]["payment_diamond_added_first"].size(), 1u);
  EXPECT_EQ(vipLevel(commander), 1) << "four cents short";
}

TEST(Ledger, EachStoreCountsItsOwnMoney) {
  struct Case {
    const char *channel, *edition;
    double money;
    int level;
  };
  for (const Case& c : {Case{"torvi", "", 4.99, 2}, Case{"torvi", "", 4.98, 1}, Case{"torvi", "lumo", 6, 1},
                        Case{"torvi", "lumo", 30, 2}, Case{"torvi", "lumo", 98, 3}, Case{"overseahuawei", "lumo", 5, 2},
                        Case{"overseahuawei", "", 4.99, 1}}) {
    Game game;
    Commander& commander = game.enlist();
    commander["client"] = Value::record({{"channel", c.channel}, {"edition", c.edition}});
    credit(game, commander, {.money = c.money});
    EXPECT_EQ(vipLevel(commander), c.level) << c.channel << " " << c.edition << " " << c.money;
  }
}

TEST(Ledger, InChineseDiamondsBoughtMakeTheLevel) {
  Game game("cn");
  Commander& commander = game.enlist();
  credit(game, commander, {.money = 30, .diamonds = 300, .bonus = 900});
  EXPECT_EQ(vipLevel(commander), 2);
}

TEST(Ledger, EnergyComesBackToAHigherLimitFromThenOn) {
  Game game;
  Commander& commander = game.enlist();
  ASSERT_TRUE(game.pull("pass 86400"));
  setVipLevel(commander, 2);
  EXPECT_EQ(commander.energy(), 190);
  ASSERT_TRUE(game.pull("pass 86400"));
  EXPECT_EQ(commander.energy(), 210);
}
}  // namespace
