// Where players meet in the escort: in a team, and on the road.
#include <gtest/gtest.h>

#include "standin/legion/Clan.h"

namespace {
// The order matters, as these are compared with the numbers from 0 to 3 that the server sends as
// status.
enum Status { kChoosing, kLoaded, kInTeam, kOnTheRoad };

struct EscortTest : testing::Test {
  Game game;
  Commander &ada = enlist("Ada", 12, 30), &boris = enlist("Boris", 12, 30);
  // The tests move a clock that is not part of the game object, so it has to be set back for the
  // next test.
  ~EscortTest() override { resetWorldTime(); }

  Commander& enlist(const char* name, int64_t clanId, int level) {
    game.newcomers.level = level;
    Commander& commander = game.enlist(name);
    legion::Clan clan(game, clanId);
    clan.admit(commander.id()), clan.save();
    return commander;
  }
  Value call(Commander& who, const std::string& method, const Value& p = Value::record()) {
    return game.call(who, "legionescort." + method, p);
  }
  // A convoy must be confirmed before its owner can take a seat. The answer to that is ignored,
  // because whoever tries a second seat has confirmed already. A partner of 0 names nobody.
  Value sit(Commander& who, int seat, int64_t partner = 0) {
    call(who, "confirmAppoint");
    return call(who, "joinTeam", Value::record({{"pos_one", 2}, {"pos_two", seat}, {"pos_two_other_kid", partner}}));
  }
  Value rob(Commander& who, const Commander& whom) {
    return call(who, "plunder", Value::record({{"escort_id", whom.id()}}));
  }
  int64_t statusOf(Commander& who) { return call(who, "get")["escort"]["status"].whole(); }
  // Looking also collects: a second call finds no award and gives 0.
  int64_t collect(Commander& who) { return call(who, "get")["award"][0]["num"].whole(); }
};

TEST_F(EscortTest, TwoSetOutTogetherAndTheRobbedOneBringsHomeTheRest) {
  sit(ada, 1);
  EXPECT_TRUE(isRefusal(sit(boris, 1)));
  EXPECT_TRUE(isRefusal(sit(boris, 2)));  // Boris's request doesn't name Ada, who is in the team
  EXPECT_EQ(statusOf(ada), kInTeam);
  // With both seats filled the team sets out at once, and its place in the list is empty again.
  EXPECT_EQ(sit(boris, 2, ada.id())["team_list"]["2"]["1"], 0);
  EXPECT_EQ(statusOf(ada), kOnTheRoad);
  EXPECT_EQ(statusOf(boris), kOnTheRoad);

  Commander &weak = enlist("Carl", 13, 28), &strong = enlist("Dora", 13, 70);
  // Carl keeps a single tank, so that he is sure to lose.
  weak["formation"] = Value::record({{"p_1", weak["formation"]["p_1"]}});
  EXPECT_TRUE(isRefusal(rob(boris, ada)));
  EXPECT_EQ(rob(weak, ada)["fight_result"]["end"]["is_win"], 0);
  // Two robberies succeed and a third is refused. Carl's failed attempt doesn't use up one of the
  // two, but the log has all three fights.
  const int64_t loot = rob(strong, ada)["award"][0]["num"].whole() + rob(strong, ada)["award"][0]["num"].whole();
  EXPECT_GT(loot, 0);
  EXPECT_TRUE(isRefusal(rob(strong, ada)));
  EXPECT_EQ(call(ada, "getLog")["log"].size(), 3u);
  EXPECT_EQ(game.call(ada, "RedPoint.get")["redpoint"]["remind_escort"], 1);

  ASSERT_TRUE(game.pull("pass 1800"));
  EXPECT_TRUE(isRefusal(rob(strong, boris)));
  // They carried the same, so what Ada brings home and what she lost add up to Boris's share.
  EXPECT_EQ(collect(ada) + loot, collect(boris));
  EXPECT_EQ(collect(ada), 0);
}

TEST_F(EscortTest, EachConvoyOfTheComputersIsRobbedTwiceAtMost) {
  ASSERT_TRUE(game.pull("pass 7200"));  // past midnight, so that one day sees two convoys of one commander
  Commander& strong = enlist("Dora", 13, 150);
  // The sixth page ends with a convoy of the smallest clan. Its members send one in turn, so the same commander soon
  // sends another.
  const Value convoy = call(ada, "getList", Value::record({{"page", 6}}))["escort_list"]["list"][3];
  const auto isRobbed = [&] {
    return !isRefusal(call(strong, "plunder", Value::record({{"escort_id", convoy["id"]}})));
  };
  EXPECT_TRUE(isRobbed());
  EXPECT_TRUE(isRobbed());
  EXPECT_FALSE(isRobbed());
  // Up to 44 half hours pass, 22 hours in all. Being robbed again shows that the limit belongs to
  // the convoy and not to its commander.
  int journeys = 0;
  while (++journeys < 45 && !isRobbed()) ASSERT_TRUE(game.pull("pass 1800"));
  EXPECT_LT(journeys, 45);
}

TEST_F(EscortTest, WhoChangesHisClanLeavesHisSeatAndTakesHisConvoyAlong) {
  const auto move = [&](Commander& who, int64_t clanId) {
    legion::Clan former = legion::clanOf(game, who), next(game, clanId);
    former.release(who.id()), former.save();
    next.admit(who.id()), next.save();
  };
  sit(ada, 1);
  // Changing the clan costs Ada her seat, so Boris can't join her any more, but her convoy stays
  // loaded.
  move(ada, 13);
  EXPECT_TRUE(isRefusal(sit(boris, 2, ada.id())));
  EXPECT_EQ(statusOf(ada), kLoaded);

  Commander& carl = enlist("Carl", 13, 70);
  sit(carl, 1), sit(ada, 2, carl.id());
  EXPECT_EQ(statusOf(ada), kOnTheRoad);
  // On the road the convoy goes with her. She is in Boris's clan again, and he can't rob a fellow
  // member.
  move(ada, 12);
  EXPECT_TRUE(isRefusal(rob(boris, ada)));
}
}  // namespace
