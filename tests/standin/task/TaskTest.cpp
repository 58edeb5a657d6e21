/*
 * Follows daily tasks, chains of one-time tasks and monthly sign-ins through the server's replies.
 * Deeds are done by calling ordinary methods, rewards are claimed by category (1 daily, 2
 * one-time) and task id, and entryOf picks a task out of the lists that replies carry. Time is
 * moved with the "pass" command, in seconds, since daily lists are dealt anew only when a day has
 * gone by. Some tests write a chain's stored place directly to stand for commanders of older
 * worlds.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Game.h"
#include "standin/recharge/Ledger.h"
#include "standin/technology/Technology.h"

namespace {

struct TaskTest : testing::Test {
  Game game;
  Commander& commander = enlisted();

  Commander& enlisted() {
    game.newcomers.level = 30;
    return game.enlist();
  }
  Value call(const std::string& method) { return game.call(commander, method); }
  Value claim(int category, int id) {
    return game.call(commander, "DailyTask.getReward", Value::record({{"category", category}, {"task_id", id}}));
  }
  // Gives an empty value when the list or the task is absent, so that exists() tells whether a
  // task is listed and comparisons with a number fail.
  static Value entryOf(const Value& reply, const char* list, int id) {
    for (const Value& entry : reply["task"][list].items())
      if (entry["task_id"] == id) return entry;
    return {};
  }
};

TEST_F(TaskTest, ADailyTaskMovesWithItsDeedIsPaidOnceAndComesAnew) {
  constexpr int kSupplies = 3;
  const Value dealt = call("DailyTask.index")["task"]["rand_list"];
  EXPECT_EQ(dealt.size(), 2);
  EXPECT_FALSE(call("supply.show")["task"].exists()) << "nothing has changed";
  for (int taken = 1; taken <= 5; ++taken) {
    // Tried with 0 to 4 supplies taken, so each claim comes too early. The reply to the supply
    // itself brings the new count, with no request for the tasks.
    EXPECT_TRUE(isRefusal(claim(1, kSupplies)));
    EXPECT_EQ(entryOf(call("supply.supply"), "daily_task_list", kSupplies)["complete_times"], taken);
  }
  const Value paid = claim(1, kSupplies);
  // Status goes from 0, open, to 1, reached, to 2, paid.
  EXPECT_EQ(entryOf(paid, "daily_task_list", kSupplies)["status"], 2);
  EXPECT_GT(paid["user_exp"]["add_exp"].whole(), 0);
  EXPECT_TRUE(isRefusal(claim(1, kSupplies)));

  game.pull("pass 86400");
  // Any method's reply can bring the new day's list. The action "getlist" marks it as a whole
  // list, where the count starts from 0.
  const Value nextDay = call("supply.show");
  EXPECT_EQ(nextDay["task"]["action"], "getlist");
  EXPECT_EQ(entryOf(nextDay, "daily_task_list", kSupplies)["complete_times"], 0);
}

TEST_F(TaskTest, AChainIsClaimedLinkByLinkToItsEnd) {
  commander["baseinfo"]["level"] = 90;
  // His level would do for the second link, so it is the order alone that refuses it.
  EXPECT_TRUE(isRefusal(claim(2, 2))) << "the first comes first";
  for (int link = 1; link <= 5; ++link) EXPECT_FALSE(isRefusal(claim(2, link))) << link;
  for (int link = 1; link <= 5; ++link) EXPECT_TRUE(isRefusal(claim(2, link))) << link;
}

TEST_F(TaskTest, WhoeverHasEndedAChainGoesOnWhenOthersJoinIt) {
  constexpr char kPromotion[] = "1";
  constexpr int kLast = 89;
  const auto isListed = [&](int id) { return entryOf(call("DailyTask.index"), "one_times_list", id).exists(); };
  // High enough for the links that joined the chain later, so that only the stored place decides
  // what he may claim.
  commander["baseinfo"]["level"] = 150;
  commander["tasks"]["links"][kPromotion] = 0;  // in an older world: he has claimed all five links that there were
  // The chain runs from link 5 on to 87. A stored 0 means that he ended it when it had five links,
  // so he goes on at 87 instead of starting over.
  for (int link = 87; link <= kLast; ++link) EXPECT_FALSE(isRefusal(claim(2, link))) << link;
  EXPECT_FALSE(isListed(kLast)) << "the chain has come to its end";
  EXPECT_FALSE(isListed(1));
  // A negative number keeps the last link claimed at the chain's end. With -88 the next one is 89;
  // had it been the last, nothing would be listed.
  commander["tasks"]["links"][kPromotion] = -88;  // he has claimed all links up to 88, which was the last one then
  EXPECT_TRUE(isListed(kLast));
}

TEST_F(TaskTest, AChainOfTwoGroupsKeepsHisPlaceAsWhenItWasOne) {
  constexpr char kVeterans[] = "6";
  // Walks through one snapshot of the list, so a link opened by a claim shows up only in the next
  // call. This is why every call below returns a single link.
  const auto claimOpen = [&] {  // claims the chain's open links, and returns them
    std::vector<int64_t> claimed;
    for (const Value& entry : call("DailyTask.index")["task"]["one_times_list"].items())
      if (entry["type"] == 105 && !isRefusal(claim(2, int(entry["task_id"].whole()))))
        claimed.push_back(entry["task_id"].whole());
    return claimed;
  };
  using Links = std::vector<int64_t>;
  commander["login"] = 1;
  commander["baseinfo"]["level"] = 150;
  // With all six tanks at level 150 every link of the chain is reached, and only the order holds
  // him back.
  for (int position = 1; position <= 6; ++position)
    ASSERT_TRUE(game.pull("tank " + std::to_string(position) + " level 150"));
  // The chain goes from its first group, 22 to 25, straight on to its second, which begins at 90.
  for (const int64_t link : {22, 23, 24, 25, 90, 91, 92, 93, 94}) EXPECT_EQ(claimOpen(), Links{link});
  EXPECT_EQ(claimOpen(), Links{});
  // The stored place is read in three ways: 0 and -25 both mean that the first group is done, so
  // 90 is next, while a positive number is the open link itself.
  for (const auto& [kept, open] : {std::pair{0, 90}, {-25, 90}, {92, 92}}) {
    commander["tasks"]["links"][kVeterans] = kept;
    EXPECT_EQ(claimOpen(), Links{open}) << kept;
  }
}

TEST_F(TaskTest, AMilestoneOfTheFormationStaysReachedWhenAWeakerTankJoinsIt) {
  constexpr int kVeterans = 22;  // all tanks at level 20
  const auto putIn = [&](int level) { ASSERT_TRUE(game.pull("tank 3 level " + std::to_string(level))); };
  commander["login"] = 1;
  putIn(19);
  EXPECT_EQ(entryOf(call("DailyTask.index"), "one_times_list", kVeterans)["status"], 0);
  putIn(20);
  // This request has to come while the tank is at level 20, because it is what lets the server
  // notice the milestone. Without it the tank would drop to level 1 unseen.
  EXPECT_EQ(entryOf(call("supply.show"), "one_times_list", kVeterans)["status"], 1);
  putIn(1);
  EXPECT_FALSE(isRefusal(claim(2, kVeterans)));
  // Claiming opens the next link, which shows progress of its own.
  EXPECT_EQ(entryOf(call("DailyTask.index"), "one_times_list", kVeterans + 1)["complete_times"], 1);
}

TEST_F(TaskTest, AMonthCardIsRewardedOnce) {
  constexpr int kMonthCardTask = 38;
  EXPECT_TRUE(isRefusal(claim(2, kMonthCardTask)));
  recharge::credit(commander, {.card = "1", .cardDays = 30});
  EXPECT_FALSE(isRefusal(claim(2, kMonthCardTask)));
  EXPECT_TRUE(isRefusal(claim(2, kMonthCardTask)));
}

TEST_F(TaskTest, ResearchIsAskedForOnlyWhileThereIsEnoughOfIt) {
  constexpr int kResearch = 7;
  const auto isDealt = [&] { return entryOf(call("DailyTask.index"), "daily_task_list", kResearch).exists(); };
  const auto give = [&](int technology, int level) {
    EXPECT_TRUE(technology::giveTechnology(commander, {std::to_string(technology), std::to_string(level)}));
  };
  const auto research = [&](int technology) {
    // Topped up before each research, so that a refusal can't come from a lack of books.
    commander.receive(AwardType::TECHNOLOGY_HAMMER, 0, 100);
    EXPECT_FALSE(isRefusal(game.call(commander, "technology.upgrade", Value::record({{"id", technology}}))));
  };
  EXPECT_TRUE(isDealt());
  for (const int technology : {1, 2, 3, 4}) give(technology, 30);
  EXPECT_TRUE(isDealt()) << "what a day has brought stays";
  // Today's list stays as it was dealt, so a change in what is left to research shows only after
  // the next deal.
  game.pull("pass 86400");
  EXPECT_FALSE(isDealt());
  give(1, 29);
  game.pull("pass 86400");
  EXPECT_FALSE(isDealt()) << "two researches are left of three";
  give(2, 29), research(1);
  game.pull("pass 86400");
  EXPECT_TRUE(isDealt()) << "just three are left";
  // The task asks for three researches: it is refused after none, one and two of them, and paid
  // after the third.
  for (const int technology : {1, 2, 2}) {
    EXPECT_TRUE(isRefusal(claim(1, kResearch)));
    research(technology);
  }
  EXPECT_FALSE(isRefusal(claim(1, kResearch)));
}

TEST_F(TaskTest, SignInsCountByTheMonth) {
  EXPECT_EQ(call("Sign.sign")["award"].size(), 1) << "the first asks for VIP 1 to double";
  EXPECT_TRUE(isRefusal(call("Sign.sign")));
  recharge::setVipLevel(commander, 2);
  for (int count = 2; count <= 10; ++count) {
    EXPECT_TRUE(isRefusal(call("Sign.getExtra")));
    game.pull("pass 86400");
    const Value reply = call("Sign.sign");
    EXPECT_EQ(reply["sign_num"], count);
    // At VIP 2 the award is doubled by a second entry, except on the 5th and 10th sign-in. The
    // extra reward is refused up to the ninth and opens with the tenth.
    EXPECT_EQ(reply["award"].size(), count % 5 ? 2 : 1) << count;
  }
  EXPECT_EQ(call("Sign.getExtra")["award"].size(), 3);
  EXPECT_TRUE(isRefusal(call("Sign.getExtra")));

  // The loop has moved the clock by nine days and this adds ten. The test counts on a start
  // between 12 and 21 November, so that the loop stays within that month and this step leaves it.
  game.pull("pass 864000");
  const Value december = call("Sign.get");
  EXPECT_EQ(december["sign_num"], 0);
  EXPECT_EQ(december["days"], 31);
  EXPECT_EQ(december["is_extra_claimed"], false);
}

}  // namespace
