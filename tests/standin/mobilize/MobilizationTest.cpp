/*
 * Follows a clan's mobilizations, common goals that a member founds for diamonds and that others
 * join. Deeds reported through did() add to the goals of those who take part, and once a goal is
 * reached each participant collects his own share. The helper found() puts a row on offer before
 * founding it, so most tests don't depend on the random offers. Mobilizations are numbered from 1
 * within a clan, which is why the tests can name them "1" and "2".
 */
#include <gtest/gtest.h>

#include <set>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/campaign/Campaign.h"
#include "standin/legion/Clan.h"
#include "standin/supply/Supply.h"

namespace {
constexpr int64_t kFewSupplies = 1, kFewCheckpoints = 2, kMoreSupplies = 9;  // rows of legion_sport

// Ada and Boris are alone in a clan of level 5.
struct MobilizationTest : testing::Test {
  Game game;
  Commander &ada = enlist("Ada"), &boris = enlist("Boris");

  // Runs when both commanders have been enlisted. The level is raised because a newly founded clan
  // is refused mobilizations.
  MobilizationTest() {
    legion::Clan clan = legion::Clan::found(game, ada, "Ironsides");
    clan.admit(boris.id());
    clan["level"] = 5;
    clan.save();
  }
  Commander& enlist(const char* name) {
    game.newcomers.level = 30;
    Commander& commander = game.enlist(name);
    commander.receive(AwardType::DIAMOND, 0, 1000);
    return commander;
  }
  Value call(Commander& who, const std::string& method, const Value& which = {}) {
    // Founding takes the number of a table row and the other calls take that of a running
    // mobilization, so the same value is sent under both names.
    return game.call(who, "LegionSport.sport_" + method, Value::record({{"id", which}, {"unique_id", which}}));
  }
  int64_t refusalOf(Commander& who, const std::string& method, const Value& which) {
    // 0 stands for success; other numbers are the client's error codes.
    return call(who, method, which)["error_code"].whole();
  }
  int64_t found(Commander& who, int64_t row) {
    who["mobilization offers"] = Value::list({row});
    return refusalOf(who, "create", row);
  }
  Value listed(Commander& who, const char* uid) { return call(who, "list")["list"][uid]; }
};

TEST_F(MobilizationTest, ParticipantsFillItAndEachCollectsHisShareOnce) {
  // Ada's silver also serves as the starting point for Boris, who was enlisted with the same
  // means.
  const int64_t diamonds = ada.balance(AwardType::DIAMOND), silver = ada.balance(AwardType::SILVER);
  ASSERT_EQ(found(ada, kFewSupplies), 0);
  EXPECT_EQ(ada.balance(AwardType::DIAMOND), diamonds - 50);
  boris.did(supply::kTookSupply, 5);  // doesn't count, for Boris hasn't responded yet
  ASSERT_EQ(refusalOf(boris, "join", "1"), 0);
  boris.did(supply::kTookSupply, 20), ada.did(supply::kTookSupply, 9), ada.did(campaign::kRaided, 5);
  // 20 from Boris and 9 from Ada. His 5 from before he joined are left out, and so are her raids,
  // which this goal doesn't ask for.
  EXPECT_EQ(listed(ada, "1")["num"], 29);
  EXPECT_EQ(refusalOf(ada, "award", "1"), 4323);

  // Takes the count from 29, which was refused, to 32, which is past the goal.
  ada.did(supply::kTookSupply, 3);
  EXPECT_EQ(listed(boris, "1")["status"], 2);
  call(ada, "award", "1");
  EXPECT_EQ(refusalOf(ada, "award", "1"), 4320);
  // Having collected, she can't join again for a second share; the code is the same as for
  // collecting twice.
  EXPECT_EQ(refusalOf(ada, "join", "1"), 4320);
  EXPECT_FALSE(listed(ada, "1").exists());
  call(boris, "award", "1");
  // The prize grows with the level, here 30: the founder gets 81,000 silver and the other
  // participant a tenth of it, 8100.
  EXPECT_EQ(ada.balance(AwardType::SILVER), silver + 30 * 2700);
  EXPECT_EQ(boris.balance(AwardType::SILVER), silver + 30 * 270);
  const legion::Clan clan = legion::clanOf(game, ada);
  EXPECT_EQ(clan["exp"], 103);
  EXPECT_EQ(clan["members"][boris.id()]["contribution"], 3);
}

TEST_F(MobilizationTest, ADismissedClanOwesPrizesAndTheFoundersDiamonds) {
  const Value &reached = table("legion_sport")[kFewSupplies], &givenUp = table("legion_sport")[kFewCheckpoints];
  found(ada, kFewSupplies), found(ada, kFewCheckpoints);
  call(boris, "join", "1"), call(boris, "join", "2");
  // Fills the first mobilization and leaves the second unfinished, so the dismissal meets both
  // cases at once.
  boris.did(supply::kTookSupply, 100), call(boris, "list");
  game.call(ada, "Legion.dismiss");
  const auto mailed = [](const Commander& who) { return who["mail"]["inbox"]["1"]["item"]; };
  EXPECT_EQ(mailed(boris), Value::list({awardOf(AwardType::SILVER, 0, reached["join_money"].whole() * 30)}));
  // For the finished one the founder gets her prize, and for the unfinished one the diamonds she
  // paid come back. Boris paid nothing for the second, so his letter holds just the prize.
  EXPECT_EQ(mailed(ada), Value::list({awardOf(AwardType::SILVER, 0, reached["create_money"].whole() * 30),
                                      awardOf(AwardType::DIAMOND, 0, givenUp["create_cost_diamond"].whole())}));
}

TEST_F(MobilizationTest, OneGoesOnWithoutItsFounderWhoHasHisDiamondsBackOnce) {
  // Being removed and leaving of his own accord take different calls but must end alike. The
  // second pass founds another row, as the first one is still running.
  for (const bool isRemoved : {true, false}) {
    found(boris, isRemoved ? kFewSupplies : kFewCheckpoints);
    const std::string uid = isRemoved ? "1" : "2";
    ASSERT_EQ(refusalOf(ada, "join", uid), 0);
    isRemoved ? game.call(ada, "Legion.kick", Value::record({{"id", boris.id()}})) : game.call(boris, "Legion.leave");
    // Ada has joined, so the mobilization has a participant left and goes on.
    EXPECT_TRUE(listed(ada, uid.c_str()).exists());
    // Looks at his latest mail, since the second pass finds the one from the first still in his
    // inbox.
    EXPECT_EQ(boris["mail"]["inbox"][boris["mail"]["last_id"].text()]["item"],
              Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
    legion::Clan clan = legion::clanOf(game, ada);
    clan.admit(boris.id()), clan.save();
    EXPECT_FALSE(listed(boris, uid.c_str()).exists());
    EXPECT_NE(refusalOf(boris, "join", uid), 0) << "or he would profit from it for nothing";
  }
}

TEST_F(MobilizationTest, EliteCheckpointsAreNotTheMainCampaign) {
  found(ada, kFewCheckpoints);
  for (const bool isElite : {true, false}) ada.did(campaign::kRaided, 4, Value::record({{"is_elite", isElite}}));
  // Of eight raids only the four outside the elite checkpoints count.
  EXPECT_EQ(listed(ada, "1")["num"], 4);
}

TEST_F(MobilizationTest, ADeedCountsAlsoInACallThatChangesTheClan) {
  legion::onMemberMethod(game, "work", [](legion::Clan& clan, Commander& member, const Value&) {
    // The deed is counted while the handler is changing the same clan. Saving the handler's change
    // must not overwrite that count.
    return clan.learn(1), member.did(supply::kTookSupply), Value::record();
  });
  found(ada, kFewSupplies);
  game.call(ada, "work");
  EXPECT_EQ(listed(ada, "1")["num"], 1);
}

TEST_F(MobilizationTest, TheRulesOfFoundingHoldWhateverTheClientShows) {
  EXPECT_TRUE(isRefusal(call(ada, "create", kFewSupplies)));  // this mobilization isn't on offer
  found(ada, kFewSupplies);
  // 4321 refuses a second mobilization for the same deed. One for checkpoints beside one for
  // supplies is allowed, as the test of the dismissed clan relies on.
  EXPECT_EQ(found(ada, kMoreSupplies), 4321);
  // 4322 says that this very row is already running in the clan, whoever founded it.
  EXPECT_EQ(found(boris, kFewSupplies), 4322);
  EXPECT_EQ(found(boris, kMoreSupplies), 0);
  // Joining is bound by the same rule as founding: Ada already takes part in one for supplies.
  EXPECT_EQ(refusalOf(ada, "join", "2"), 4321);
  ada.pay(AwardType::DIAMOND, ada.balance(AwardType::DIAMOND));
  // Nothing but the missing diamonds stands in the way here, hence a code of its own.
  EXPECT_EQ(found(ada, kFewCheckpoints), 1802);

  Commander& clara = enlist("Clara");
  legion::Clan::found(game, clara, "Saplings");
  EXPECT_TRUE(isRefusal(call(clara, "list")));
}

TEST_F(MobilizationTest, OnlyTheDaysFirstRefreshIsFree) {
  const int64_t diamonds = ada.balance(AwardType::DIAMOND);
  const Value first = call(ada, "list");
  EXPECT_EQ(first["initiate"].size(), 4);
  EXPECT_EQ(call(ada, "list")["initiate"], first["initiate"]);
  // The flag speaks of the next refresh. This one was still free, as the balance below shows.
  EXPECT_EQ(call(ada, "refresh")["is_free"], false);
  EXPECT_NE(call(ada, "refresh")["initiate"], first["initiate"]);
  // Two refreshes have been made, and 20 diamonds are the price of the second alone.
  EXPECT_EQ(ada.balance(AwardType::DIAMOND), diamonds - 20);
  ASSERT_TRUE(game.pull("pass 86400"));
  EXPECT_EQ(call(ada, "list")["is_free"], true);
}

TEST_F(MobilizationTest, NoGoalIsOfferedThatNeedsTheEscortOrTheBunker) {
  std::set<int64_t> types;
  for (int refresh = 0; refresh < 30; ++refresh)
    for (const Value reply = call(ada, "refresh"); const Value& id : reply["initiate"].items())
      types.insert(table("legion_sport")[id.whole()]["type"].whole());
  // Equality asks for more than the absence of other types: each of these six has to turn up
  // within thirty refreshes.
  EXPECT_EQ(types, (std::set<int64_t>{1, 2, 3, 4, 6, 8}));
}

TEST_F(MobilizationTest, OneEndsWhenAllItsParticipantsHaveLeft) {
  found(boris, kFewSupplies);
  game.call(boris, "Legion.leave");
  EXPECT_FALSE(listed(ada, "1").exists());
}

TEST_F(MobilizationTest, TheComputersMembersFoundAndFillThemAsHoursPass) {
  Commander& clara = enlist("Clara");
  legion::Clan clan(game, 9);
  clan.admit(clara.id());
  clan.save();
  Value list = call(clara, "list")["list"];
  // The computer's members act as time passes and it isn't known in which hour, so the clan is
  // looked at hourly for up to a day.
  for (int hour = 0; hour < 24 && !list.size(); ++hour) game.pull("pass 3600"), list = call(clara, "list")["list"];
  ASSERT_GT(list.size(), 0);
  const std::string uid = (*list.fields().begin()).first;
  ASSERT_EQ(refusalOf(clara, "join", uid), 0);
  for (int day = 0; day < 2; ++day) ASSERT_TRUE(game.pull("pass 86400"));
  // Clara has done nothing towards the goal. That she can collect shows that the others reached it
  // within two days.
  EXPECT_EQ(refusalOf(clara, "award", uid), 0);
}
}  // namespace
