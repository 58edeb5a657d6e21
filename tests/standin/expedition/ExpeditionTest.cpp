// The expedition as the server keeps it: what lasts from fight to fight, what it refuses, and how hard it is.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/battle/Reports.h"
#include "standin/expedition/Run.h"
#include "standin/tank/Tanks.h"

namespace {
using namespace expedition;

// Starts with a level 40 commander who has 1000 diamonds and has already opened the expedition.
// The members depend on each other in this order: game, commander, map, first.
struct March : testing::Test {
  Game game;
  Commander& commander = enlist(40);
  const Value map = call("expedition.getList");
  const std::string first = map["formation"]["p_1"].text();

  Commander& enlist(int64_t level) {
    game.newcomers.level = level;
    Commander& made = game.enlist();
    made.receive(AwardType::DIAMOND, 0, 1000);
    return made;
  }
  Value call(const char* method) { return game.call(commander, method); }
  Value call(const char* method, const char* name, const Value& value) {
    return game.call(commander, method, Value::record({{name, value}}));
  }
  // Writes the wreck as a lost fight would leave it, so that no test has to lose one.
  void destroy(const std::string& uniqueId) {
    commander[kRun]["tanks"][uniqueId] = Value::record({{"status", 1}, {"current_blood", 0}});
  }
  // Type 2 is the expedition's formation. The reply is returned because a wreck is refused here.
  Value putFirstBack() {
    return game.call(commander, "formation.lineup",
                     Value::record({{"type", 2}, {"lineup_type", 1}, {"param1", "p_1"}, {"param2", first}}));
  }
};

TEST_F(March, OnlyTheCurrentNodeIsTakenAndAChestOnlyOnce) {
  // Of the 16 nodes, the six with a number are chests, counted from 1, and the ten zeros are
  // enemies.
  EXPECT_EQ(map["expedition_index_list"], Value::list({0, 0, 1, 0, 0, 2, 0, 0, 3, 0, 4, 0, 0, 5, 0, 6}));
  // With nothing passed only node 1 is open: 0 and 17 do not exist, 2 comes later and 3 is a
  // chest.
  for (const int position : {0, 2, 3, 17}) EXPECT_TRUE(isRefusal(call("Expedition.fight", "defkid", position)));
  for (const int position : {1, 3}) EXPECT_TRUE(isRefusal(call("Expedition.getAwards", "id", position)));
  for (const int position : {1, 2}) ASSERT_EQ(call("Expedition.fight", "defkid", position)["is_win"], 1);
  EXPECT_TRUE(isRefusal(call("Expedition.fight", "defkid", 3)));
  EXPECT_EQ(call("Expedition.getAwards", "id", 3)["award"].size(), 2);
  EXPECT_TRUE(isRefusal(call("Expedition.getAwards", "id", 3)));
  EXPECT_EQ(commander.balance(AwardType::EXPEDITION_COINS), 100);
  // Level 21 is still too low.
  EXPECT_TRUE(isRefusal(game.call(enlist(21), "expedition.getList")));
}

TEST_F(March, ASharedFightNumbersTheEnemyLikeTheScreen) {
  int64_t told = 0;
  game.onDeed(battle::kFought, [&](Commander&, const Deed& deed) { told = deed.details["place"].whole(); });
  // Skips the first three nodes. The fourth holds the third enemy, as 4 less one chest is 3.
  commander[kRun]["passed"] = 3;
  call("Expedition.fight", "defkid", 4);
  EXPECT_EQ(told, 3) << "the third node is a chest";
}

TEST_F(March, AWonChestThatWasNeverOpenedComesByMailAfterARestart) {
  // With 1 passed the chest is not reached yet, with 2 it stands open and unclaimed, and with 3 it
  // is already behind. Only the second case may bring mail.
  for (const int passed : {1, 2, 3}) {  // the chest is the third node
    commander[kRun]["passed"] = passed;
    const size_t before = commander["mail"]["inbox"].size();
    // Clearing the day's counters allows three restarts here, where a day grants two.
    commander["today"] = Value();
    call("Expedition.reStart");
    EXPECT_EQ(commander["mail"]["inbox"].size() - before, passed == 2) << passed;
  }
  const Value awards = call("mail.action", "sub_act", "receiveAllMail")["award"];
  EXPECT_EQ(awards.size(), 2) << awards;
  EXPECT_EQ(commander.balance(AwardType::EXPEDITION_COINS), 100);
}

TEST_F(March, WoundsAndEncouragementLastUntilARestart) {
  // The prepared fight shows the tank's values as it would enter battle; nothing is decided by it.
  const battle::Tank fresh = fightAgainst(game, commander, 1).left.tanks[0];
  // Blood is kept as a share of the full amount, so 0.5 halves it at the start of the next fight.
  commander[kRun]["tanks"][first] = Value::record({{"current_blood", 0.5}, {"morale", 3}});
  EXPECT_TRUE(isRefusal(call("expedition.setEncourage", "type", 1))) << "without whisky";
  for (int purchase = 0; purchase < 3; ++purchase) call("expedition.buyWhisky");
  for (const int kind : {0, 7}) EXPECT_TRUE(isRefusal(call("expedition.setEncourage", "type", kind)));
  EXPECT_EQ(call("expedition.setEncourage", "type", 1)["config"]["1"]["consume"], 100);

  const battle::Tank worn = fightAgainst(game, commander, 1).left.tanks[0];
  EXPECT_NEAR(worn.blood, fresh.blood / 2, 1);
  EXPECT_EQ(worn.morale, 3);
  // One encouragement of kind 1 adds 5 percent to the attack; the tolerance allows for rounding.
  EXPECT_NEAR(worn.attack, fresh.attack * 1.05, 1);

  EXPECT_EQ(call("Expedition.reStart")["remain_times"], 1);
  const battle::Tank again = fightAgainst(game, commander, 1).left.tanks[0];
  EXPECT_EQ(std::tie(again.blood, again.attack), std::tie(fresh.blood, fresh.attack));
  // Uses the second and last restart of the day, so the one after it is refused until tomorrow.
  call("Expedition.reStart");
  EXPECT_TRUE(isRefusal(call("Expedition.reStart")));
  moveWorldTime(kDay);
  EXPECT_EQ(call("expedition.getList")["remain_times"], 2);
}

TEST_F(March, WhoReplacesAWreckHasItsGearAndCrew) {
  const Value gunner = commander.receive(AwardType::PASSENGER, 8, 1)[0]["passenger"];
  commander["passenger"][gunner["unique_id"].text()]["tank_unique_id"] = Value(first).whole();
  // The same kind at level 40, so that gear and crew make the difference between the two tanks.
  const int64_t kind = commander["tank"][first]["tank_id"].whole(), spare = tank::addTank(commander, kind, 40);
  const battle::Tank before = fightAgainst(game, commander, 1).left.tanks[0];
  EXPECT_LT(tank::totalOf(commander, commander["tank"][spare]).attack, before.attack) << "in the garage it has none";
  destroy(first);
  // Reading the formation takes the wreck out of p_1, which leaves the position free for the
  // spare.
  call("Expedition.getFormation");
  game.call(commander, "formation.lineup",
            Value::record({{"type", 2}, {"lineup_type", 1}, {"param1", "p_1"}, {"param2", spare}}));
  const battle::Tank after = fightAgainst(game, commander, 1).left.tanks[0];
  EXPECT_EQ(after.uniqueId, spare);
  EXPECT_EQ(std::tie(after.attack, after.maxBlood), std::tie(before.attack, before.maxBlood));
}

TEST_F(March, AWreckStaysOutUntilItIsRevived) {
  const std::string second = map["formation"]["p_2"].text();
  EXPECT_TRUE(isRefusal(call("Expedition.resurrection", "tankid", first))) << "it lives";
  destroy(first), destroy(second);
  EXPECT_EQ(call("Expedition.getFormation")["formation"]["p_1"], 0);
  EXPECT_TRUE(isRefusal(putFirstBack()));

  const int64_t diamonds = commander.balance(AwardType::DIAMOND);
  EXPECT_EQ(call("Expedition.resurrection", "tankid", first)["fuhuo_times"], 1);
  EXPECT_LT(commander.balance(AwardType::DIAMOND), diamonds);
  EXPECT_FALSE(isRefusal(putFirstBack()));
  // The first revival used up the single one allowed, so a second wreck stays out.
  EXPECT_TRUE(isRefusal(call("Expedition.resurrection", "tankid", second))) << "one revival without VIP";

  call("Expedition.reStart");
  // A restart undoes the wrecks and brings back the formation that the expedition began with.
  EXPECT_EQ(call("Expedition.getFormation")["formation"], map["formation"]);
}

TEST_F(March, WhatServesIsToldAtLoginAndCannotBeDismantled) {
  const int64_t spare = tank::addTank(commander, 1);
  // The spare takes the place of first, so from now on first no longer serves.
  commander[kFormationField]["p_1"] = spare;
  EXPECT_TRUE(isRefusal(call("tank.apart", "id", std::to_string(spare) + ",")));
  const Value main = call("user.main");
  for (const Value& tank : main["tank"].items()) {
    if (tank["unique_id"] == spare) {
      EXPECT_EQ(tank["expedition_status"], 1);
    }
    if (tank["unique_id"].text() == first) {
      EXPECT_EQ(tank["expedition_status"], 0);
    }
  }
}

// An ordinary commander, who neither revives nor brings reserves.
TEST_F(March, TheEndTakesEncouragementAtEveryLevel) {
  constexpr int kRuns = 4, kEnemies = 10;
  for (const int64_t level : {22, 40, 70, 110, 150}) {
    Commander& marcher = enlist(level);
    // Returns how many of the ten enemies are beaten in a run on average. Each run begins with
    // healthy tanks and ends at the first defeat.
    const auto winsWith = [&](int encouragements) {
      int wins = 0;
      for (int run = 0; run < kRuns; ++run) {
        beginRun(game, marcher);
        muster(marcher);
        // Set directly, without whisky or its price, as only the effect on the fights is of
        // interest.
        for (const char* kind : {"1", "2", "3", "5"}) marcher[kRun]["encouraged"][kind] = encouragements;
        // The win is counted in the loop's step, which a break skips: falling to enemy 5 leaves 4
        // wins.
        for (int enemy = 1; enemy <= kEnemies; ++enemy, ++wins) {
          battle::Fight fight = fightAgainst(game, marcher, enemy);
          // Gives the forty fights different seeds from 1 to 40, the same for sober and encouraged
          // runs, so the result can be repeated and compared.
          fight.seed = run * kEnemies + enemy;
          const battle::Outcome outcome = battle::decide(fight);
          if (!outcome.isWon()) break;
          // Carries the damage into the next fight; without it each enemy would meet fresh tanks.
          keepWounds(marcher, fight, outcome);
        }
      }
      // The cast keeps fractions, so 38 wins in 4 runs are 9.5 and not 9.
      return double(wins) / kRuns;
    };
    const double sober = winsWith(0), encouraged = winsWith(5);
    EXPECT_GE(sober, 4) << level;
    EXPECT_LT(sober, kEnemies) << level;
    EXPECT_GE(encouraged, 9) << level;
  }
}
}  // namespace
