/*
 * Has one commander look at another and checks whose data the reply holds. The field for
 * achievements in that reply belongs to the commander shown, so news of the onlooker's own must
 * not appear in it.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/tank/Tanks.h"

namespace {
TEST(ShowTest, TellsTheOthersStarsAndOnlyTheSoulsThatATankCarries) {
  Game game;
  Commander &anna = game.enlist("Anna"), &boris = game.enlist("Boris");
  // Two souls are received and only the first is mounted, so a count of one below proves that the
  // loose one is left out.
  const std::string mounted = boris.receive(AwardType::TYPE_SOUL, 24, 2)[0]["soul"]["unique_id"].text();
  boris["soul"][mounted]["tank_unique_id"] = tank::tankAt(boris, 1)["unique_id"];
  boris["soul"][mounted]["pos"] = "p_1";
  boris["achieve"]["4"] = 2;

  const Value shown = game.call(anna, "User.show", Value::record({{"uid", boris.id()}}));
  EXPECT_EQ(shown["user_info"]["nickname"], "Boris");
  EXPECT_EQ(shown["achieve"]["4"], 2);
  const Value& souls = shown["tank_list"]["1"]["soul"];
  EXPECT_EQ(souls.size(), 1u);
  EXPECT_EQ(souls["p_1"]["soul_id"], 24);
  EXPECT_TRUE(isRefusal(game.call(anna, "User.show", Value::record({{"uid", 99999}}))));
}

TEST(ShowTest, TheStarsThatTheOnlookerHasJustReachedWaitForHisNextReply) {
  Game game;
  Commander &anna = game.enlist("Anna"), &boris = game.enlist("Boris");
  anna["baseinfo"]["level"] = 70;
  for (const int kind : {53, 50}) anna.receive(AwardType::TANK, kind, 1);  // these two complete achievement 2

  EXPECT_FALSE(game.call(anna, "User.show", Value::record({{"uid", boris.id()}}))["achieve"].exists());
  // The achievement was not lost, only held back until a reply about herself.
  EXPECT_EQ(game.call(anna, "User.handbook")["achieve"]["2"], 1);
}
}  // namespace
