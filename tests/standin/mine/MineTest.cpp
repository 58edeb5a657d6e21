// The mines as the server keeps them: what they pay, whom a plunder reaches, and what is refused.
#include <gtest/gtest.h>

#include <set>

#include "rules/AwardType.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Sides.h"
#include "standin/legion/Clan.h"
#include "standin/mine/Mines.h"
#include "standin/recharge/Ledger.h"

namespace {
constexpr int64_t kHourly = 4800;  // what a mine yields in an hour at level 20

// A weak commander of level 20 and a strong one of level 29, close enough to be offered to each
// other for plunder. Tests move the clock and compare the silver with sums worked out from the
// hourly yield.
struct Mines : testing::Test {
  Game game;
  Commander &weak = enlist(20), &strong = enlist(29);

  Commander& enlist(int64_t level) {
    game.newcomers.level = level;
    Commander& made = game.enlist();
    // The first look at the mine sets it going. Without it the computer's raids would pass him by,
    // as a later test shows for a stranger.
    game.call(made, "mining.myMining");
    return made;
  }
  static int64_t silverOf(const Commander& commander) { return commander.balance(AwardType::SILVER); }
  // The owner is the one whom the caller believes to hold the mine; 0 stands for nobody.
  Value rare(Commander& commander, const std::string& method, const Value& id, int64_t owner = 0) {
    return game.call(commander, "RareMineral." + method, Value::record({{"id", id}, {"owner_id", owner}}));
  }
  // Returns the first mine without an owner on the second page, or a null value if there is none.
  // An occupied mine drops out, so a second call finds another.
  Value freeMine() {
    for (const Value& row : game.call(weak, "RareMineral.getList", Value::record({{"page", 2}}))["list"].items())
      if (row["owner_id"].whole() == 0) return row["_id"];
    return {};
  }
  Value plunder(int64_t id, int type = Mine::Player) {
    return game.call(strong, "mining.plunder", Value::record({{"plunderid", id}, {"type", type}}));
  }
};

TEST_F(Mines, AHarvestNeedsMoreThanATenthAndAnUpgradeLeavesThePastAlone) {
  // A fresh mine already holds three hours' work: 3 * 4800 = 14,400.
  EXPECT_EQ(game.call(weak, "mining.harvest")["outSilverNum"].whole(), 3 * kHourly);
  // 4320 seconds are exactly a tenth of twelve hours. More than a tenth is needed, so on the limit
  // itself both ways of collecting are still refused.
  moveWorldTime(4320);
  EXPECT_TRUE(isRefusal(game.call(weak, "mining.harvest")));
  EXPECT_TRUE(isRefusal(game.call(weak, "mining.twowork")));
  EXPECT_EQ(game.call(weak, "RedPoint.get")["red_point"]["mining"].whole(), 0);
  weak.receive(AwardType::DIAMOND, 0, 5000);
  for (const char* upgrade : {"mining.upProduct", "mining.upPlunder"})
    EXPECT_TRUE(isRefusal(game.call(weak, upgrade))) << upgrade << " without a VIP level";
  recharge::setVipLevel(weak, recharge::privileges().getMAxVipLevel());
  game.call(weak, "mining.upProduct");
  moveWorldTime(kHour);
  EXPECT_EQ(game.call(weak, "RedPoint.get")["red_point"]["mining"].whole(), 1);
  const int64_t silver = silverOf(weak);
  game.call(weak, "mining.harvest");
  // The 1.2 hours before the upgrade count at the old rate, 5760, and the hour after it at one and
  // a half times the rate, 7200. Together they make 12,960.
  EXPECT_EQ(silverOf(weak) - silver, 12 * kHourly / 10 + 15 * kHourly / 10);
  // The refused attempt above left the grade at 1. The steps to grades 2, 3, 4 and 5 succeed, and
  // the one to 6 is refused.
  for (int grade = 2; grade <= 6; ++grade) EXPECT_EQ(isRefusal(game.call(weak, "mining.upPlunder")), grade == 6);
}

TEST_F(Mines, APlunderReachesItsVictimAsMessageLogLineAndReasonForRevenge) {
  EXPECT_TRUE(isRefusal(plunder(weak.id()))) << "before he was offered";
  // Asking for the list is what makes its entries open to plunder.
  game.call(strong, "mining.myPlunder");
  const Value fight = plunder(weak.id());
  ASSERT_EQ(fight["is_win"].whole(), 1);
  // Of the 14,400 in the mine half can be reached, and 30 percent of those 7200 are taken: 2160.
  const int64_t loot = 3 * kHourly / 2 * 30 / 100;
  EXPECT_EQ(fight["award"][0]["num"].whole(), loot);
  EXPECT_EQ(fight["oil"].whole(), 3);
  EXPECT_TRUE(isRefusal(plunder(weak.id()))) << "twice";

  const Value line = game.call(weak, "Mining.combat")["log"][0];
  // In the log defId is the opponent of whoever reads it. For the victim that is the attacker, so
  // both ids agree; for the attacker it is the victim.
  EXPECT_EQ(line["attackId"], line["defId"]);
  EXPECT_EQ(line["defName"].text(), strong.nickname());
  EXPECT_EQ(game.call(strong, "Mining.combat")["log"][0]["defId"].whole(), weak.id());
  // The log line itself serves as the request, since it carries what the replay needs.
  EXPECT_EQ(game.call(weak, "user.show_combat", line)["combat"]["end"]["is_win"].whole(), 1);
  EXPECT_EQ(game.call(weak, "RedPoint.getRemind", Value::record({{"type", "remind_rare"}}))["list"].size(), 1u);
  const Value targets = game.call(weak, "mining.myPlunder");
  EXPECT_EQ(targets["revenge_list"], Value::list({strong.id()}));
  EXPECT_EQ(targets["plunderList"][0]["id"].whole(), strong.id());

  moveWorldTime(kHour);
  EXPECT_TRUE(isRefusal(game.call(weak, "mining.harvest")));
  // What remains is 14,400 - 2160 = 12,240.
  EXPECT_EQ(game.call(weak, "mining.twowork")["award_silver"].whole(), 3 * kHourly - loot);
}

TEST_F(Mines, PlayersAreOfferedToEachOtherUpToTenLevelsApart) {
  // Seen from level 29, level 39 is ten levels away and still offered, while 40 is eleven away and
  // is not.
  for (const int64_t level : {39, 40}) {
    const Commander& other = enlist(level);
    const Value targets = game.call(strong, "mining.refresh")["plunderList"];
    EXPECT_EQ(std::ranges::count(targets.items(), other.id(), [](const Value& row) { return row["id"].whole(); }),
              level == 39);
  }
}

TEST_F(Mines, ARefreshBringsOtherPlayersUntilEachHasBeenOffered) {
  for (int i = 0; i < 5; ++i) enlist(25);  // with `weak` there are six players to plunder
  std::set<int64_t> offered;
  // Each refresh brings three players, so two of them reach all six if nobody is repeated too
  // early.
  for (const size_t count : {3, 6}) {
    for (const Value& row : game.call(strong, "mining.refresh")["plunderList"].items())
      if (row["id"].whole() >= kFirstPlayerId) offered.insert(row["id"].whole());
    EXPECT_EQ(offered.size(), count);
  }
}

TEST_F(Mines, RefreshesCostVitalityAfterThreeAndPlunderNeedsOil) {
  const int64_t energy = strong.energy();
  for (int i = 0; i < 3; ++i) game.call(strong, "mining.refresh");
  // This is the fourth refresh, the first that costs energy. The entry at index 4 is a garrison
  // and not a commander.
  const Value garrison = game.call(strong, "mining.refresh")["plunderList"][4];
  EXPECT_EQ(strong.energy(), energy - 1);
  while (mine::burnOil(strong)) continue;
  EXPECT_TRUE(isRefusal(plunder(garrison["id"].whole(), Mine::Garrison)));
  moveWorldTime(Mine::kOilPeriod);
  // One period gives enough oil for a raid. The attempt refused for lack of oil hasn't used up the
  // target.
  EXPECT_EQ(plunder(garrison["id"].whole(), Mine::Garrison)["is_win"].whole(), 1);
}

TEST_F(Mines, ARareMineChangesHandsWithAllItsSilver) {
  const Value id = freeMine();
  ASSERT_FALSE(isRefusal(rare(weak, "occupation", id)));
  EXPECT_TRUE(isRefusal(rare(weak, "occupation", freeMine()))) << "a second one";
  EXPECT_TRUE(isRefusal(rare(strong, "occupation", id)));
  EXPECT_TRUE(isRefusal(rare(strong, "harvest", id)));
  // A request based on an outdated list must not hit whoever holds the mine now.
  EXPECT_TRUE(isRefusal(rare(strong, "plunder", id, 7))) << "of another owner than he saw";
  moveWorldTime(kHour);
  const Value fight = rare(strong, "plunder", id, weak.id());
  // An hour's yield of 14,400 goes to the new owner in full, unlike the share taken from an
  // ordinary mine.
  EXPECT_EQ(fight["silver"].whole(), 2 * 120 * 60);
  EXPECT_EQ(fight["raremineral_info"]["owner_id"].whole(), strong.id());
  EXPECT_TRUE(isRefusal(rare(weak, "harvest", id)));

  moveWorldTime(Mine::kFillTime);
  EXPECT_EQ(game.call(strong, "RedPoint.get")["red_point"]["raremineral"].whole(), 1);
  // He outgrows level 29 while holding the mine. The harvest still succeeds and sets the mine
  // free, and the list that comes with it is the one for level 30.
  strong["baseinfo"]["level"] = 30;
  const Value harvest = rare(strong, "harvest", id);
  EXPECT_GT(harvest["event_id"].whole(), 0);
  EXPECT_EQ(harvest["raremineral_info"]["owner_id"].whole(), 0);
  EXPECT_EQ(harvest["list"]["list"][0]["level_key"].whole(), 30);
}

TEST_F(Mines, TheComputerRaidsOnlyThoseWhoHaveSeenTheirMine) {
  // Enlisted through the game directly, so the call that opens his mine hasn't been made.
  Commander& stranger = game.enlist();
  moveWorldTime(2 * kDay);
  EXPECT_GT(game.call(weak, "Mining.combat")["log"].size(), 0u);
  EXPECT_EQ(game.call(stranger, "Mining.combat")["log"].size(), 0u);
  EXPECT_FALSE(stranger["messages"]["remind_rare"].exists());
}

TEST_F(Mines, NobodyIsRaidedByHisOwnClan) {
  legion::Clan clan = legion::Clan::found(game, weak, "Miners");
  // Forty clanmates of her own level would be likely raiders if the clan weren't taken into
  // account.
  for (int number = 0; number < 40; ++number) clan.admit(battle::computerHeldOfLevel(weak.level(), number));
  clan.save();
  // Post 0 means that the raider isn't a member. The choice may vary, hence the hundred draws.
  for (int raid = 0; raid < 100; ++raid) EXPECT_EQ(clan.postOf(mine::raiderOf(game, weak).id()), 0);
}

TEST_F(Mines, AnOrdinaryCommanderBeatsMostOfTheComputersButNotAll) {
  for (const int64_t level : {20, 55, 100}) {
    Commander& commander = enlist(level);
    int wins = 0;
    for (int seed = 0; seed < 60; ++seed)
      wins += battle::decide({.left = battle::sideOf(game, commander),
                              .right = mine::defenceOf(game, mine::raiderOf(game, commander).id()),
                              .seed = seed})
                  .isWon();
    EXPECT_GT(wins, 30) << level;
    // The upper bound demands at least one defeat in sixty, so that the computers remain opponents
    // to be reckoned with.
    EXPECT_LT(wins, 60) << level;
  }
}
}  // namespace
