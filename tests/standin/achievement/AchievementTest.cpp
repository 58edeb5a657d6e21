/*
 * Plays the handbook, the comments on its tanks and the stars of achievements through the game's
 * own calls, and checks the replies. The fixture gives each test a fresh Game, and its helper adds
 * the "User." prefix and parses the parameters from JSON text. One test raises the commander's
 * level directly in his record and lets the next call notice it; the other fills a list of
 * comments and reads it back by pages.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Game.h"
#include "standin/tank/Tanks.h"

namespace {

struct ManualTest : testing::Test {
  Game game;
  Value call(Commander& commander, const std::string& method, const std::string& p = "{}") {
    return game.call(commander, "User." + method, *Value::parse(p));
  }
};

TEST_F(ManualTest, ASetEarnsItsStarAtTheLevelOfAchievementsAndSteelBuysTheOthers) {
  game.newcomers.level = 59;
  Commander& commander = game.enlist();
  for (const int kind : {48, 86}) tank::addTank(commander, kind);
  const auto starUp = [&] { return call(commander, "achieve_up", R"({"achieve_id":6})"); };
  // The four sums are the prices of stars 2 to 5, 8650 in all, and the balance he already has is
  // subtracted so that he ends at exactly that. One unit is taken away further down: after 1150 +
  // 1600 + 2400 he has 3499 left, too little for the last star at 3500.
  commander.receive(AwardType::ORANGE_IRON, 0, 1150 + 1600 + 2400 + 3500 - commander.balance(AwardType::ORANGE_IRON));
  EXPECT_GT(call(commander, "handbook")["handbook"].size(), 2) << "all pictures, not only the new ones";
  EXPECT_TRUE(isRefusal(starUp()));

  const int64_t power = tank::fightPower(commander);
  // The level is written past any call, so the first star has to arrive with the next reply, even
  // one that is about comments.
  commander["baseinfo"]["level"] = 60;
  const Value news = call(commander, "comment_list");
  EXPECT_EQ(news["achieve"]["6"], 1);
  EXPECT_EQ(news["handbook"], Value::list());
  EXPECT_GT(tank::fightPower(commander), power);

  commander.pay(AwardType::ORANGE_IRON, 1);
  for (const int star : {2, 3, 4}) EXPECT_EQ(starUp()["star"], star);
  EXPECT_TRUE(isRefusal(starUp())) << "one steel short";
  commander.receive(AwardType::ORANGE_IRON, 0, 1);
  EXPECT_EQ(starUp()["star"], 5);
  EXPECT_TRUE(isRefusal(starUp())) << "the last star";
}

TEST_F(ManualTest, CommentsAreCheckedPagedAndLikedOnce) {
  Commander& commander = game.enlist();
  for (const char* p :
       {R"({"tank_id":9999,"comment":"a"})", R"({"tank_id":1,"comment":""})", R"({"tank_id":1,"comment":"a\nb"})",
        R"({"tank_id":1,"comment":"12345678901234567890123456789012345678901"})"})
    EXPECT_TRUE(isRefusal(call(commander, "handbook_comment", p))) << p;
  ASSERT_FALSE(isRefusal(call(commander, "handbook_comment", R"({"tank_id":1,"comment":"Mine"})")));
  EXPECT_FALSE(isRefusal(call(commander, "handbook_nice", R"({"id":1})")));
  EXPECT_TRUE(isRefusal(call(commander, "handbook_nice", R"({"id":1})")));
  // Counting starts at 2 because "Mine" was the first. Up to 20 are accepted, whichever tank they
  // are about, and the 21st is refused although its 40 characters are within the limit that 41
  // broke above.
  for (int written = 2; written <= 21; ++written) {
    const char* longest = R"({"tank_id":2,"comment":"1234567890123456789012345678901234567890"})";
    EXPECT_EQ(isRefusal(call(commander, "handbook_comment", longest)), written > 20) << written;
  }

  ASSERT_TRUE(game.pull("comments 1 100"));
  const Value first = call(commander, "comment_list", R"({"tank_id":1,"page":1})");
  EXPECT_EQ(first["list"][0]["comment"], "Mine") << "a liked one outlasts those that nobody likes";
  EXPECT_EQ(first["list"][0]["nice_num"], 1);
  EXPECT_EQ(first["nextpage"], 2);
  const Value last = call(commander, "comment_list", R"({"tank_id":1,"page":10})");
  EXPECT_EQ(last["list"].size(), 10);
  EXPECT_EQ(last["nextpage"], -1);
}

}  // namespace
