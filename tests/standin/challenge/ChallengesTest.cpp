// The challenge modes as the server keeps them: how hard they are, and what they refuse whatever a client shows.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/challenge/Mode.h"

using namespace challenge;

namespace {
// Holds one game and a commander of level 68 on whom most tests act. `game` must stay declared
// before `commander`, whose initialiser already enlists him in it.
struct Challenges : testing::Test {
  Game game;
  Commander& commander = enlist(68);

  // Every call also sets the clock back to the same hour, so a test that enlists somebody midway
  // loses the time it has moved. The level stays in game.newcomers for whoever is enlisted later.
  Commander& enlist(int64_t level) {
    setWorldTime(1'699'966'800);  // at one in the afternoon
    game.newcomers.level = level;
    Commander& made = game.enlist();
    made.receive(AwardType::DIAMOND, 0, 1000);
    return made;
  }
  Value call(const char* method, const Value& p = Value::record()) { return game.call(commander, method, p); }
  // The call is really carried out, so EXPECT_FALSE(refuses(...)) is also how the tests fight and
  // claim. `p` must be valid JSON, as the parsed result is dereferenced unchecked.
  bool refuses(const char* method, const char* p = "{}") { return isRefusal(call(method, *Value::parse(p))); }
  // Puts battle 10018 on offer by hand, so the test doesn't depend on what the server would offer.
  // The ASSERT leaves only this helper, not the test that called it.
  void winClassicBattle() {
    commander["classic"]["offer"] = Value::list({10018});
    ASSERT_FALSE(refuses("classicbattle.startfight", R"({"fuben_id": 10018})"));
  }
  // Finds the mails by a phrase of their text in the commander's whole JSON.
  size_t mails() { return count(commander.json(), "left on the field"); }
  static size_t count(const std::string& text, const std::string& words) {
    size_t found = 0;
    for (size_t at = text.find(words); at != std::string::npos; at = text.find(words, at + 1)) ++found;
    return found;
  }
};

// Fights each battle of the level's band with the seeds 0 to 49 and counts the wins, so that a
// change to the tables or the fighting can't make a mode hopeless unnoticed.
TEST_F(Challenges, AUsualCommanderWinsMostBattlesOfHisBand) {
  for (const int64_t level : {17, 20, 25, 30, 40, 45, 50, 60, 70, 75, 80, 100, 120, 145, 160}) {
    const Commander& usual = enlist(level);
    for (const auto& [id, row] : rowsOfBand("classicbattle", level).fields()) {
      battle::Fight fight = classicFight(game, usual, row);
      int wins = 0;
      for (fight.seed = 0; fight.seed < 50; ++fight.seed) wins += battle::decide(fight).isWon();
      const int ofTheHardest = level % 10 < 5 ? 0 : 5;  // wins demanded; none at a band's lower levels
      // Up to three stars, half of the 50 battles must be won. Above that 5 are enough, and only
      // from the band's middle on: level 25 has to win them, level 20 doesn't.
      EXPECT_GE(wins, row["battle_star"].whole() <= 3 ? 25 : ofTheHardest) << id;
    }
    for (const auto& [id, row] : rowsOfBand("invade_checkpoint", level).fields()) {
      battle::Fight fight{.left = battle::sideOf(game, usual), .right = battle::squadOf(game, "invade_monster", row)};
      int wins = 0;
      for (fight.seed = 0; fight.seed < 50; ++fight.seed) wins += battle::decide(fight).isWon();
      // An invader counts as the strongest if its sixth monster's id is a multiple of 4 *
      // kPositions. All others must be beaten in 20 of 50 battles.
      const bool isTheStrongest = row["monster6"].whole() % (4 * kPositions) == 0;  // nobody has to beat this invader
      EXPECT_GE(wins, isTheStrongest ? 0 : 20) << id;
    }
  }
}

TEST_F(Challenges, AUsualCommanderClimbsTheLaddersToTenLevelsBelowHisOwn) {
  for (const int64_t level : {50, 80, 120}) {
    const battle::Side formation = battle::sideOf(game, enlist(level));
    battle::Side loner = formation;
    // On the first two ladders one tank fights alone: the formation's strongest, in the second
    // place behind a default Tank. Only soul_road is climbed with the whole formation.
    loner.tanks = {battle::Tank(), std::ranges::max(formation.tanks, {}, fightPowerOf)};
    for (const std::string ladder : {"single_hero", "soldier_battle", "soul_road"}) {
      int fights = 0, wins = 0;
      for (const auto& [id, row] : table(ladder + "_checkpoint").fields()) {
        // Both ends belong to the window: at level 50 the checkpoints of levels 30 to 40 are
        // fought.
        if (row["level"].whole() > level - 10 || row["level"].whole() < level - 20) continue;
        battle::Fight fight{.left = ladder == "soul_road" ? formation : loner,
                            .right = battle::squadOf(game, ladder + "_monster", row)};
        for (fight.seed = 0; fight.seed < 10; ++fight.seed, ++fights) wins += battle::decide(fight).isWon();
      }
      // Wins must exceed three quarters, so 40 fights need 31. If no checkpoint fell into the
      // window, 0 > 0 would fail, and an empty ladder can't pass.
      EXPECT_GT(wins, fights * 3 / 4) << ladder << " at level " << level;
    }
  }
}

TEST_F(Challenges, AClassicPrizeIsPaidOnceAndNeverLost) {
  const char *once = R"({"fuben_id": 10018, "times": 1})", *thrice = R"({"fuben_id": 10018, "times": 3})";
  EXPECT_TRUE(refuses("classicbattle.startfight", R"({"fuben_id": 10018})")) << "not on offer";
  EXPECT_TRUE(refuses("classicbattle.getrewards", once));
  // Each round wins a prize, and the refused request for 30 times must leave it claimable. The
  // triple claim works three times; the fourth is refused, which leaves that prize lying for the
  // steps below.
  for (int triple = 1; triple <= 4; ++triple) {
    winClassicBattle();
    EXPECT_TRUE(refuses("classicbattle.getrewards", R"({"fuben_id": 10018, "times": 30})"));
    EXPECT_EQ(refuses("classicbattle.getrewards", thrice), triple == 4);
  }
  // Asking for the list sends the unclaimed prize by mail. The second request must not send it
  // again, and after the mail it can't be claimed by hand either.
  for (int visit = 0; visit < 2; ++visit) call("classicbattle.getlist");
  EXPECT_EQ(mails(), 1);
  EXPECT_TRUE(refuses("classicbattle.getrewards", once));
  // Four battles were fought above, so these bring the day to ten. The offer is then renewed by
  // hand, so that only the daily limit can refuse the eleventh.
  for (int fight = 5; fight <= 10; ++fight) winClassicBattle();
  commander["classic"]["offer"] = Value::list({10018});
  EXPECT_TRUE(refuses("classicbattle.startfight", R"({"fuben_id": 10018})")) << "ten a day";
}

TEST_F(Challenges, InvadersWaitTheirTimeAndTheChestOpensOnce) {
  for (int won = 0; won < 5; ++won) {
    // `won` is the number of fights before this round. The chest opens at 3; before that it is too
    // early, and at 4 it has been opened already.
    EXPECT_EQ(refuses("Invade.getAward"), won != 3);
    commander["today"]["invasion"]["fight_id"] = 1;
    EXPECT_TRUE(refuses("Invade.fight", R"({"fight_id": 2})"));
    // Stops one second short of the ten minutes, then adds that second, which pins the exact end
    // of the wait. The first round has no earlier fight to wait for, hence the condition below.
    moveWorldTime(10 * kMinute - 1);
    if (won > 0) EXPECT_TRUE(refuses("Invade.fight", R"({"fight_id": 1})"));
    moveWorldTime(1);
    EXPECT_FALSE(refuses("Invade.fight", R"({"fight_id": 1})"));
  }
  EXPECT_EQ(call("Invade.main")["fight_id"].whole(), 0);
  moveWorldTime(kDay);
  EXPECT_EQ(call("Invade.main")["left_times"].whole(), 5);
}

// Writes the day's invasion straight into the commander and asks for what would be mailed. A
// record without "paid" yields nothing; with four victories and 45 paid, only the 20 diamonds
// still owed come.
TEST_F(Challenges, TheInvasionsChestPaysForEachVictoryOnce) {
  const auto mailed = [&](const char* today) {
    commander["today"]["invasion"] = *Value::parse(today);
    return game.record("unclaimed", commander, Value::list());
  };
  EXPECT_EQ(mailed(R"({"win_list": [1, 2, 3], "is_receive": 1})"), Value::list()) << "in an older world";
  EXPECT_EQ(mailed(R"({"win_list": [1, 2, 3, 4], "is_receive": 1, "paid": 45})"),
            Value::list({awardOf(AwardType::DIAMOND, 0, 20)}));
}

TEST_F(Challenges, TheBossPaysRanksWhenItLeaves) {
  std::vector<int64_t> ranks;
  // Has to listen before the attack. The comparison below then demands exactly one placing, equal
  // to the rank that boss.get shows, so a second payment would fail too.
  game.onDeed(kPlacedAgainstBoss, [&](Commander&, const Deed& deed) { ranks.push_back(deed.details["rank"].whole()); });
  EXPECT_FALSE(refuses("boss.attack"));
  EXPECT_TRUE(refuses("boss.attack")) << "reloading";
  EXPECT_TRUE(refuses("boss.inspire", R"({"type": 3})"));
  // The fixture starts at one, so this is three in the afternoon, when the boss has left. Seven
  // hours later, at ten, the damage must be back at 0.
  moveWorldTime(2 * kHour);
  EXPECT_TRUE(refuses("boss.attack"));
  EXPECT_EQ(ranks, std::vector{call("boss.get")["my_rank"]["rank"].whole()});
  moveWorldTime(7 * kHour);
  EXPECT_EQ(call("boss.get")["my_rank"]["hurt"].whole(), 0);
}

// The commander is new and has beaten nothing, so he may neither start at checkpoint 2 nor raid
// checkpoint 1, nor line up a tank he doesn't own. Level 16 is just below the lowest level tried
// in the classic battles above.
TEST_F(Challenges, NobodyLeapsALadderOrEntersBelowItsLevel) {
  EXPECT_TRUE(refuses("soulroad.attack", R"({"checkpoint_id": 2})"));
  EXPECT_TRUE(refuses("soulroad.raids", R"({"checkpoint_id": 1})"));
  EXPECT_TRUE(refuses("soldierbattle.challenge"));
  EXPECT_TRUE(refuses("singlehero.lineup", R"({"unique_id": 987654})"));
  EXPECT_TRUE(isRefusal(game.call(enlist(16), "classicbattle.getlist")));
}
}  // namespace
