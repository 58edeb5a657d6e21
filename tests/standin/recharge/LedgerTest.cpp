/*
 * Credits recharges directly, without orders or a store, and checks what follows from them:
 * diamonds, VIP level, amount paid and the limit of energy. The levels rest on the diamonds
 * bought, without the bonus, so they must come out alike in whatever parts or store these were
 * paid.
 */
#include "rules/AwardType.h"
#include "standin/recharge/Ledger.h"

#include <gtest/gtest.h>

using namespace recharge;

namespace {
TEST(Ledger, RechargesAddUpToVipLevelsAndAreTold) {
  Game game;
  Commander& commander = game.enlist();
  int64_t levelHeard = 0;
  // The level is read inside the listener, so it must be up to date before the deed is told.
  game.onDeed(kRecharged, [&](Commander& payer, const Deed&) { levelHeard = vipLevel(payer); });
  credit(commander, {.diamonds = 60, .bonus = 60, .product = "tk6"});
  EXPECT_EQ(levelHeard, 1);
  EXPECT_EQ(commander.balance(AwardType::DIAMOND), 220);
  EXPECT_TRUE(hasBought(commander, "tk6") && !hasBought(commander, "tk30"));

  ASSERT_TRUE(game.pull("pass 100"));
  const int64_t later = worldTime();
  for (int times = 0; times < 3; ++times) credit(commander, {60, 0, "tk6"});
  // Only the three purchases after the pause count from `later`: 3 * 60 = 180. From 0 the first
  // one joins them, and its bonus stays out: 240.
  EXPECT_EQ(diamondsBought(commander, later), 180);
  EXPECT_EQ(diamondsBought(commander, 0), 240);
  EXPECT_EQ(commander["recharge"]["payment_diamond_added_first"].size(), 1u);
  EXPECT_EQ(vipLevel(commander), 1);
  credit(commander, {60, 0, "tk6"});
  EXPECT_EQ(vipLevel(commander), 2) << "five small purchases are worth as much as one of five dollars";
}

TEST(Ledger, TheSameDiamondsMakeTheSameLevelInEveryStore) {
  Game game;
  Commander& commander = game.enlist();
  for (int times = 0; times < 2; ++times) credit(commander, {.diamonds = 3000, .bonus = 3000});
  struct Store {
    const char *channel, *edition;
    double amount;
  };
  for (const Store& store : {Store{"torvi", "", 100}, {"torvi", "lumo", 600}, {"overseahuawei", "lumo", 100}}) {
    commander["client"] = Value::record({{"channel", store.channel}, {"edition", store.edition}});
    // The login works out level and amount again from the 6000 diamonds. The amount is 600 only in
    // the second store; the third has the same edition but another channel, and stays at 100.
    commander.did(Deed::kLoggedIn);
    EXPECT_EQ(vipLevel(commander), 6) << store.edition;
    EXPECT_EQ(commander["recharge"]["amount"], store.amount) << store.edition;
  }
}

TEST(Ledger, EnergyComesBackToAHigherLimitFromThenOn) {
  Game game;
  Commander& commander = game.enlist();
  ASSERT_TRUE(game.pull("pass 86400"));
  // Nothing has read the energy since the day passed, so the change of level must first settle
  // that day under the old limit of 190. Only the next day fills up to 210.
  setVipLevel(commander, 2);
  EXPECT_EQ(commander.energy(), 190);
  ASSERT_TRUE(game.pull("pass 86400"));
  EXPECT_EQ(commander.energy(), 210);
}
}  // namespace
