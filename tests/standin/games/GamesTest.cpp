// What the server grants in the small games, day after day, and what it refuses whatever a client asks.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Game.h"
#include "standin/Tables.h"

using namespace ModuleType;

namespace {
// Drives the small games through client calls and uses levers for what a player would need days to
// reach. Each test starts at level 40, a minute past 13 o'clock, which is a meal time for the pot.
struct Games : testing::Test {
  Game game;
  Commander& commander = game.enlist();

  Games() {
    commander["login"] = 1;  // game.pull() acts on whoever logged in last
    pull("level 40");
    passUntil(13);
    for (const char* name : {ASSEMBLY, ARNY_ASSAULT, QUIZ}) pull(std::string("offer ") + name);
  }
  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  void passUntil(int64_t hour) {  // until this hour of the next day
    // The rest of today, then the hour and one minute more, to be clearly past it. From 13:01 to
    // hour 1 that is 10:59 plus 1:01, so twelve hours.
    pull("pass " + std::to_string(kDay - secondOfDay(worldTime()) + hour * kHour + kMinute));
  }
  Value call(const char* method, const Value& p = Value::record()) { return game.call(commander, method, p); }
  Value info(const char* name) {
    return call("Activity.getInfo", Value::record({{"activity_name", name}}))["activity_info"];
  }
  Value claim(const char* name, int id = 1) {
    return call("Activity.getaward", Value::record({{"activity_name", name}, {"id", id}}));
  }
  Value review(int kind) { return call("Inspection.set", Value::record({{"type", kind}})); }
  Value startQuiz() { return call("Activity.quiz", Value::record({{"status", 100}})); }
  // Both the question and the choice are echoed to the server, so the same answer can be sent
  // twice.
  Value answer(const Value& question, const Value& choice) {
    return call("Activity.quiz", Value::record({{"status", 200}, {"titleid", question}, {"answerid", choice}}));
  }
};

TEST_F(Games, TheGunnerHitsThreeTargetsOfHisLevelADay) {
  // Target 1 is not one of those for level 40.
  EXPECT_TRUE(isRefusal(claim(GUNNER_TRAIN, 1)));
  // A target that was hit disappears from the data and cannot be hit again until the next day.
  EXPECT_FALSE(claim(GUNNER_TRAIN, 9)["activity_info"]["extends_data"]["9"].exists());
  EXPECT_TRUE(isRefusal(claim(GUNNER_TRAIN, 9)));
  claim(GUNNER_TRAIN, 10);
  EXPECT_EQ(claim(GUNNER_TRAIN, 11)["activity_info"]["free_times"], Value(0));
  EXPECT_TRUE(isRefusal(claim(GUNNER_TRAIN, 12)));
  passUntil(1);
  EXPECT_FALSE(isRefusal(claim(GUNNER_TRAIN, 9)));
  pull("level 121");
  EXPECT_FALSE(isRefusal(claim(GUNNER_TRAIN, 17))) << "above all bands he keeps the last one";
}

TEST_F(Games, EachCallCostsMoreThanTheLastUpToTwentyADay) {
  pull("grant silver 1000000");
  pull("grant energy 4000");
  // Leaves exactly 9 diamonds, one short of the first price of 10. The silver would suffice, and
  // the refusal must not take it.
  pull("grant diamonds " + std::to_string(9 - commander.balance(AwardType::DIAMOND)));
  const int64_t silver = commander.balance(AwardType::SILVER);
  EXPECT_EQ(claim(ASSEMBLY)["error_code"], Value(1802));
  EXPECT_EQ(commander.balance(AwardType::SILVER), silver);
  pull("grant diamonds 5000");
  for (int made = 0; made < 20; ++made) {
    const Value price = info(ASSEMBLY);
    // The price grows by 2700 with each call: 8100, then 10800, and 59400 for the twentieth.
    // Together that is 675,000, which the granted million covers.
    EXPECT_EQ(price["silver"], Value(8100 + 2700 * made));
    const int64_t diamonds = commander.balance(AwardType::DIAMOND);
    const Value reply = claim(ASSEMBLY), prize = reply["award"][0];
    EXPECT_EQ(reply["left_times"], Value(19 - made));
    // The prize may itself be diamonds, which have to be added back before the balances agree.
    const int64_t won = prize["type"].whole() == AwardType::DIAMOND ? prize["num"].whole() : 0;
    EXPECT_EQ(commander.balance(AwardType::DIAMOND), diamonds - price["diamond"].whole() + won);
  }
  EXPECT_TRUE(isRefusal(claim(ASSEMBLY)));
  passUntil(1);
  EXPECT_EQ(info(ASSEMBLY)["diamond"], Value(10));
}

TEST_F(Games, SuppliesEarnPacksOverTheWholeRun) {
  // Four supplies are not enough, but one more on the next day earns two packs, so the count lasts
  // beyond midnight. The reply names the packs still left after each claim.
  pull("supplied 4");
  EXPECT_TRUE(isRefusal(claim(ARNY_ASSAULT)));
  passUntil(1);
  pull("supplied 1");
  EXPECT_EQ(claim(ARNY_ASSAULT)["activity_info"]["giftnum"], Value(1));
  EXPECT_EQ(claim(ARNY_ASSAULT)["activity_info"]["giftnum"], Value(0));
  EXPECT_TRUE(isRefusal(claim(ARNY_ASSAULT)));
}

TEST_F(Games, EachKindIsReviewedOnceADayAndTheLogKeepsEight) {
  pull("grant diamonds " + std::to_string(19 - commander.balance(AwardType::DIAMOND)));
  EXPECT_EQ(review(2)["error_code"], Value(1802));
  EXPECT_TRUE(isRefusal(review(5)));
  // Pays exactly three days of kinds 2, 3 and 4 at 170 a day. Ending at 19 again shows that the
  // refused reviews cost nothing.
  pull("grant diamonds 510");
  for (int day = 0; day < 3; ++day, passUntil(1)) {
    for (int kind : {2, 3, 4}) EXPECT_FALSE(isRefusal(review(kind)));
    EXPECT_TRUE(isRefusal(review(2)));
  }
  EXPECT_EQ(commander.balance(AwardType::DIAMOND), 19);
  // Nine reviews were made, so the log has let one go.
  EXPECT_EQ(call("Inspection.getList")["list"].size(), 8u);
}

TEST_F(Games, EachMealIsEatenOnceAndOpensOnePot) {
  EXPECT_EQ(call("Pot.main")["list"].size(), 5u);
  EXPECT_TRUE(isRefusal(call("Pot.getAward")));
  const int64_t energy = commander.energy();
  // The status is 1 while a meal waits, 2 once it is eaten, 3 when the pot has been opened and 0
  // between meals.
  EXPECT_EQ(call("Pot.eat")["status"], Value(2));
  EXPECT_EQ(commander.energy(), energy + 30);
  EXPECT_TRUE(isRefusal(call("Pot.eat")));
  EXPECT_EQ(call("Pot.getAward")["status"], Value(3));
  EXPECT_TRUE(isRefusal(call("Pot.getAward")));
  // 14:01 is after this meal, and three hours later, at 17:01, the next one has begun.
  pull("pass 3600");
  EXPECT_EQ(call("Pot.main")["status"], Value(0));
  EXPECT_TRUE(isRefusal(call("Pot.eat")));
  pull("pass 10800");
  EXPECT_EQ(call("Pot.main")["status"], Value(1));
}

TEST_F(Games, AQuizPaysOnceAndCountsNoAnswerTwice) {
  const int64_t silver = commander.balance(AwardType::SILVER);
  Value reply = startQuiz();
  for (int number = 1; number <= 20; ++number) {
    // Only the first question is answered wrongly, so 19 right answers at 10 points each make 190.
    const Value question = reply["titleid"], choice = number == 1 ? "none" : table("quiz")[question.whole()]["correct"];
    reply = answer(question, choice);
    // Sends the same answer again; the total must stay at this question's number. The loop goes on
    // with the reply to the first sending.
    EXPECT_EQ(answer(question, choice)["userinfo"]["total"], Value(number));
  }
  EXPECT_EQ(reply["userinfo"]["score"], Value(190));
  EXPECT_EQ(reply["userinfo"]["rank"], Value(1));
  EXPECT_EQ(startQuiz()["userinfo"]["status"], Value(300));
  // Neither the repeated last answer nor the new start may pay again, so the gain is a single
  // award.
  EXPECT_EQ(commander.balance(AwardType::SILVER) - silver, 40 * reply["award"][0]["num"].whole());
  // At 7:01 the quiz has not opened and the status stays 100; an hour later it starts afresh.
  passUntil(7);
  EXPECT_EQ(startQuiz()["userinfo"]["status"], Value(100)) << "too early, which is no refusal";
  pull("pass 3600");
  EXPECT_EQ(startQuiz()["userinfo"]["status"], Value(200));
}
}  // namespace
