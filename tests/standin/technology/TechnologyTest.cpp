#include <gtest/gtest.h>

#include "standin/Game.h"
#include "standin/battle/Fight.h"
#include "standin/battle/Sides.h"

namespace {
struct TechnologyTest : testing::Test {
  Game game;
  Commander& commander = (game.newcomers.level = 35, game.enlist());

  bool does(const char* method, int id) {
    return !isRefusal(game.call(commander, method, Value::record({{"id", id}})));
  }
};

TEST_F(TechnologyTest, ItIsActivatedOnceAndResearchedWithBooks) {
  EXPECT_FALSE(does("technology.activation", 6)) << "it opens at level 40";
  EXPECT_FALSE(does("technology.activation", 99));
  commander.receive(AwardType::TECHNOLOGY_HAMMER, 0, 9);
  EXPECT_FALSE(does("technology.upgrade", 1));
  EXPECT_TRUE(does("technology.activation", 1));
  EXPECT_FALSE(does("technology.activation", 1));
  EXPECT_TRUE(does("technology.upgrade", 1));
  EXPECT_FALSE(does("technology.upgrade", 1)) << "a book short";
  EXPECT_EQ(commander.balance(AwardType::TECHNOLOGY_HAMMER), 4);
}

TEST_F(TechnologyTest, ResearchEndsAtHisLevelAndWinsFights) {
  const battle::Side before = battle::sideOf(game, commander);
  commander.receive(AwardType::TECHNOLOGY_HAMMER, 0, 100000);
  for (int id = 1; id <= 5; ++id) {
    ASSERT_TRUE(does("technology.activation", id));
    while (does("technology.upgrade", id)) continue;
    EXPECT_EQ(commander["technology"][id]["level"], 35);
  }
  const battle::Side after = battle::sideOf(game, commander);
  int wins = 0;
  for (int seed = 0; seed < 50; ++seed) {
    wins += battle::decide({.left = after, .right = before, .seed = seed}).isWon();
    wins += battle::decide({.left = before, .right = after, .seed = seed}).verdict == battle::Verdict::Defeat;
  }
  EXPECT_GT(wins, 70);
}
}  // namespace
