// What the server grants for recharges, and what it refuses whatever a client asks.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/campaign/Campaign.h"
#include "standin/challenge/Challenges.h"
#include "standin/rebate/Rebates.h"

using namespace ModuleType;

namespace {
// Starts each test with five events on offer. FIRST_PAY and UP_FUND are claimed below without
// having been offered here.
struct Rebates : testing::Test {
  Game game;
  Commander& commander = game.enlist();

  Rebates() {
    commander["login"] = 1;  // game.pull() acts on whoever logged in last
    for (const char* name : {SINGLE_RECHARGE, TOTAL_PAY, PAY_REBATE, PAY_REBATE_VIP, MILITARY_SUPPLY})
      pull(std::string("offer ") + name);
  }
  // A failed ASSERT leaves only this function, so the test goes on after a lever that did not
  // work.
  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  Value info(const char* name) {
    return game.call(commander, "Activity.getInfo", Value::record({{"activity_name", name}}))["activity_info"];
  }
  Value claim(const char* name, const Value& id = {}, int type = 0) {
    return game.call(commander, "Activity.getaward",
                     Value::record({{"activity_name", name}, {"id", id}, {"type", type}}));
  }
  // This is no mere question: where it returns true the reward has been taken. The order of such
  // checks matters, and a second one for the same reward should be false.
  bool grants(const char* name, const Value& id = {}, int type = 0) { return !isRefusal(claim(name, id, type)); }
};

TEST_F(Rebates, ARechargeMovesEveryEventAndEachRewardIsPaidOnce) {
  // Events differ in what a claim must name: some need only their name, others a row's id, and the
  // military supply a type as well.
  const struct {
    const char* name;
    Value id = {};
    int type = 0;
  } rewards[] = {{FIRST_PAY},      {SINGLE_RECHARGE},   {TOTAL_PAY, 5},
                 {PAY_REBATE, 10}, {PAY_REBATE_VIP, 6}, {MILITARY_SUPPLY, 3, 2}};
  for (const auto& r : rewards) EXPECT_FALSE(grants(r.name, r.id, r.type)) << r.name;
  pull("recharge 14.99");
  for (const auto& r : rewards) {
    EXPECT_TRUE(grants(r.name, r.id, r.type)) << r.name;
    EXPECT_FALSE(grants(r.name, r.id, r.type)) << r.name;
  }
  // The 14.99 paid count as 15, so the row of 15 is reached and that of 30 is not.
  EXPECT_TRUE(grants(TOTAL_PAY, 15)) << "prices lack a cent";
  EXPECT_FALSE(grants(TOTAL_PAY, 30));
}

TEST_F(Rebates, SmallRechargesAddUpForAChoiceButNotForTheSingleOne) {
  // The sum of 30 reaches the row of the total, but no single payment is large enough for the
  // other event, which 14.99 satisfies in the test above.
  for (int i = 0; i < 3; ++i) pull("recharge 10");
  EXPECT_FALSE(grants(SINGLE_RECHARGE));
  // Row 30 offers a choice, so its id needs a valid index after the dash. A missing, too large,
  // negative or unreadable one is refused, and so is the price 29.99 in place of the row's 30.
  for (const char* id : {"30", "30-2", "30--1", "30-x", "29.99-0", ""}) EXPECT_FALSE(grants(TOTAL_PAY, id)) << id;
  const Value award = claim(TOTAL_PAY, "30-1")["award"];
  ASSERT_EQ(award.size(), 1u);
  EXPECT_EQ(award[0]["type"].whole(), AwardType::EQUIP);
  // One choice uses up the whole row, so the other is gone as well.
  EXPECT_FALSE(grants(TOTAL_PAY, "30-0"));
}

TEST_F(Rebates, TwoPurchasesAreWorthTheirSumAndAClaimCountsInEveryStore) {
  for (int times = 0; times < 2; ++times) pull("recharge 49.99");
  // Each payment counts as 50 before they are added: 2 * 49.99 would be 99.98 and miss the row of
  // 100.
  EXPECT_EQ(info(TOTAL_PAY)["cash"], 100);
  EXPECT_TRUE(grants(TOTAL_PAY, 5) && grants(TOTAL_PAY, "100-0"));
  commander["client"]["edition"] = "lumo";  // where a dollar is six yuan
  EXPECT_EQ(info(TOTAL_PAY)["cash"], 600);
  // The claims made as 5 and 100 appear as 30 and 600, so changing the store neither loses them
  // nor opens their rows again. Row 90 is the 15 of the other store, not claimed so far.
  EXPECT_EQ(info(TOTAL_PAY)["extends_data"], Value::list({30, 600}));
  EXPECT_FALSE(grants(TOTAL_PAY, 30) || grants(TOTAL_PAY, "600-0"));
  EXPECT_TRUE(grants(TOTAL_PAY, 90));
}

TEST_F(Rebates, ClaimsInAnOlderWorldStayClaimed) {
  // A world of format 1 kept claims in the prices of the commander's store. Both lists must become
  // the same dollar rows: 4.99 and 30 yuan turn into 5, 29.99 and 180 yuan into 30.
  for (const auto& [edition, sums] : {std::pair("", Value::list({4.99, 29.99})), {"lumo", Value::list({30, 180})}}) {
    commander["client"]["edition"] = edition;
    commander["events"][TOTAL_PAY]["claimed"] = sums;
    // The world goes through its text with the format set back, since the conversion takes place
    // while reading.
    Value older = Value::parse(game.world.json()).value();
    older["format"] = 1;
    World world;
    ASSERT_TRUE(world.read(older.json(), game));
    EXPECT_EQ((*world.find(commander.id()))["events"][TOTAL_PAY]["claimed"], Value::list({5, 30})) << edition;
  }
}

TEST_F(Rebates, APaymentThatIsConfirmedAfterTheEndBringsItsRowsByMail) {
  const auto order = [&](const char* product) {
    return game.call(commander, "Payment.begin", Value::record({{"product_id", product}}))["token"].text();
  };
  // Reports the payment and then lets the client finish it, as both happen in play. Letters are
  // counted by the growth of the last id, so a second letter for the same payment would show.
  const auto lettersAfter = [&](const std::string& token) {
    const int64_t before = commander["mail"]["last_id"].whole();
    pull("paid " + token);
    game.call(commander, "Payment.finish_payment", Value::record({{"token", token}}));
    return commander["mail"]["last_id"].whole() - before;
  };
  pull("recharge 4.99");
  ASSERT_TRUE(grants(TOTAL_PAY, 5));
  // Both orders are begun while the first run is on, which is what ties them to it although they
  // are paid eight days later.
  const std::string late = order("diamond900"), tooLate = order("diamond60");
  pull("pass " + std::to_string(8 * kDay));
  pull("offer total_pay");  // the next run is on, and the commander pays in it, too
  pull("recharge 0.99");
  EXPECT_EQ(lettersAfter(late), 1);
  EXPECT_EQ(lettersAfter(tooLate), 0) << "each row is paid once";
  // The new run has seen only 0.99; had the late payment counted here, row 5 would be open.
  EXPECT_FALSE(grants(TOTAL_PAY, 5)) << "it counted for the former one";
}

TEST_F(Rebates, ALatePaymentBringsTheFormerRunsRowsAndLeavesTheNextRunAsItIs) {
  // Without the constructor's offers the runs follow the calendar, which the clock below relies
  // on.
  commander.remove("offers");
  pull("withdraw military_supply");  // its rows would come in the same letter
  pull("clock 1700654400");          // noon of a run's last day; the next one follows at once
  const Value order = game.call(commander, "Payment.begin", Value::record({{"product_id", "diamond300"}}));
  pull("pass 86400");
  pull("recharge 4.99");
  // The rows are claimed in the new run only to learn what they hold. The late order earns the
  // same two in the former run, so its letter must contain just these awards.
  Value rows = Value::list();
  for (const int row : {2, 5})
    for (const Value& award : claim(PAY_REBATE, row)["award"].items()) rows.add(award);
  // Taken after the claims, so that any later difference comes from the late payment.
  const Value before = info(PAY_REBATE);
  const int64_t letter = commander["mail"]["last_id"].whole() + 1;
  // The store may report a payment twice. The second report must neither send another letter nor
  // change the current run.
  for (int times = 0; times < 2; ++times) {
    pull("paid " + order["token"].text());
    EXPECT_EQ(commander["mail"]["last_id"], letter);
    EXPECT_EQ(commander["mail"]["inbox"][letter]["item"], summed(rows));
    EXPECT_EQ(info(PAY_REBATE), before);
  }
}

TEST_F(Rebates, TheFundIsForVipsAndPaysByLevel) {
  const auto buys = [&] { return !isRefusal(game.call(commander, "Activity.buy_up_fund")); };
  // Enough for the fund, so the refusal at VIP 1 is not for lack of diamonds.
  pull("grant diamonds 5000");
  pull("level 10");
  pull("vip 1");
  EXPECT_FALSE(buys());
  EXPECT_FALSE(grants(UP_FUND, 10));
  pull("vip 2");
  const int64_t before = commander.balance(AwardType::DIAMOND);
  EXPECT_TRUE(buys());
  EXPECT_FALSE(buys());
  EXPECT_TRUE(grants(UP_FUND, 10));
  // Level 10 has been paid, 9 is not a level that pays, and 20 is above the commander's.
  for (const int level : {10, 9, 20}) EXPECT_FALSE(grants(UP_FUND, level)) << level;
  // The fund costs 1000 and its row for level 10 returns 300.
  EXPECT_EQ(commander.balance(AwardType::DIAMOND), before - 1000 + 300);
}

TEST_F(Rebates, TheMilitarySupplyCountsDaysAndDeedsAndKeepsItsLimits) {
  EXPECT_FALSE(grants(MILITARY_SUPPLY, 3, 5)) << "no tickets yet";
  EXPECT_TRUE(grants(MILITARY_SUPPLY, 1, 1));
  // The second day's reward opens only when a day has passed.
  EXPECT_FALSE(grants(MILITARY_SUPPLY, 2, 1));
  pull("pass 86400");
  EXPECT_TRUE(grants(MILITARY_SUPPLY, 2, 1));

  // Both deeds just miss their tasks: nine raids, and rank 31. One more raid makes ten, and rank
  // 30 is good enough.
  commander.did(campaign::kRaided, 9);
  commander.did(challenge::kPlacedAgainstBoss, 1, Value::record({{"rank", 31}}));
  for (const int task : {8, 15}) EXPECT_FALSE(grants(MILITARY_SUPPLY, task, 3)) << task;
  commander.did(campaign::kRaided);
  commander.did(challenge::kPlacedAgainstBoss, 1, Value::record({{"rank", 30}}));
  for (const int task : {8, 15}) EXPECT_TRUE(grants(MILITARY_SUPPLY, task, 3)) << task;

  // Six attempts, of which the first five succeed: the limit is five, paid with the tickets that
  // were lacking at the start.
  for (int bought = 0; bought <= 5; ++bought) EXPECT_EQ(grants(MILITARY_SUPPLY, 3, 5), bought < 5);
  pull("grant diamonds 500");
  EXPECT_TRUE(grants(MILITARY_SUPPLY, 1, 4));
  EXPECT_FALSE(grants(MILITARY_SUPPLY, 1, 4)) << "one of the server's stock for each";
  EXPECT_EQ(info(MILITARY_SUPPLY)["military_supply"]["discount"]["server_list"][0]["buyed_num"].whole(), 1);
  EXPECT_FALSE(grants(MILITARY_SUPPLY, 4, 6));
}

TEST_F(Rebates, WhoeverWasLetIntoTheMilitarySupplyLateGoesOnWithIt) {
  const auto isOffered = [&] { return game.record("listed", commander)[MILITARY_SUPPLY].exists(); };
  // Four days after the start a commander who has not taken part is no longer let in; a recorded
  // day of progress is what keeps the event open to him.
  commander["offers"][MILITARY_SUPPLY]["since"] = worldTime() - 4 * kDay;
  EXPECT_FALSE(isOffered());
  commander["events"][MILITARY_SUPPLY]["days"] = 1;  // an older version of the game did so
  EXPECT_TRUE(isOffered());
}
}  // namespace
