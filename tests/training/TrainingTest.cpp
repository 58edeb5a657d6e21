/*
 * Checks training slots, from the clock to the buttons and the tank that trains there. Most tests
 * build records from JSON, set the server's time or the commander's level, and compare what the
 * training code works out. Models reached through model<>() work together: a tank finds its slot
 * by train_pos, and its limits depend on the user info.
 */
#include <gtest/gtest.h>

#include "core/Config.h"
#include "core/ServerClock.h"
#include "player/UserInfoModel.h"
#include "tank/GarageModel.h"
#include "tests/ui/TestScene.h"
#include "training/TrainingModel.h"

using namespace training;

namespace {
using TrainingTest = SceneTest;

TEST_F(TrainingTest, ASlotEarnsItsShareAndIsCompletedOneSecondAfterItsEnd) {
  TrainAreaEntity area;
  area.update(*Value::parse(R"({"unique_id":3,"status":1,"start_time":1000,"end_time":2000,"exp":6000})"));
  // Experience grows evenly between start and end: at 1500 half of the 1000 seconds are over, so
  // 3000 of 6000 are earned. It is 0 before the start and stays at 6000 after the end. At 2000
  // everything is earned, yet the slot counts as completed only from 2001.
  for (const auto [now, earned] : {std::pair{900, 0}, {1500, 3000}, {2000, 6000}, {2001, 6000}, {9000, 6000}}) {
    setServerTime(now);
    EXPECT_EQ(area.hasExp(), earned) << now;
    EXPECT_EQ(area.isCompleted(), now > 2000) << now;
  }
  // The update changes the start alone, so start and end are both 2000. A share of a length of 0
  // can't be divided out; the whole experience is expected.
  area.update(Value::record({{"start_time", 2000}}));
  EXPECT_EQ(area.hasExp(), 6000) << "a training without any length";
}

TEST_F(TrainingTest, OnlyTheFirstLockedSlotUnlocksAndTheBestClassOffersNothing) {
  using enum TrainingModel::Action;
  TrainingModel grounds;
  // The list keeps seven slots, whatever the server sends: p_5 to p_7 are untold and offer
  // nothing, and p_9 has no place. Locked slots have status -1, and of these p_3 comes first, so
  // p_4 must wait.
  grounds.getTrainList(*Value::parse(R"({"times":30,"train":{"p_1":{"status":0,"class":5},"p_2":{"status":1,"class":3},
      "p_3":{"status":-1,"class":1},"p_4":{"status":-1,"class":99},"p_9":{"status":0}}})"));
  const auto actions = [&] {
    std::vector<TrainingModel::Action> all;
    for (const TrainAreaEntity& area : grounds.trainList) all.push_back(grounds.getBtnStatus(area));
    return all;
  };
  EXPECT_TRUE(grounds.getNextRapidCost().starts_with("25"));
  EXPECT_EQ(actions(), (std::vector{None, Upgrade, Unlock, None, None, None, None}));
  // The block tells only the status, so p_3 keeps class 1 and can be upgraded. That makes p_4 the
  // first locked slot.
  grounds.updateOneAreaInfo(*Value::parse(R"({"train":{"p_3":{"status":0}}})"), 3);
  EXPECT_EQ(actions(), (std::vector{None, Upgrade, Upgrade, Unlock, None, None, None}));
}

TEST_F(TrainingTest, WhatATrainingHasEarnedFillsTheRoomOfItsTank) {
  model<player::UserInfoModel>().userInfoEntity =
      std::make_shared<player::UserInfoEntity>(*Value::parse(R"({"baseinfo":{"level":10}})"));
  const tank::TankPtr tank = model<tank::GarageModel>().updateTank(
      *Value::parse(R"({"unique_id":3,"tank_id":18,"level":9,"is_train":1,"train_pos":"p_1"})"));
  // The slot yields twice the room over 1000 seconds, so the tank is full at half time, 1500, and
  // not yet at 1499.
  const int64_t room = Training::upgradeExp(9);
  model<TrainingModel>().getTrainList(
      Value::record({{"train", Value::record({{"p_1", Value::record({{"unique_id", 3},
                                                                     {"status", 1},
                                                                     {"start_time", 1000},
                                                                     {"end_time", 2000},
                                                                     {"exp", 2 * room}})}})}}));
  for (const auto [now, isFull] : {std::pair{1000, false}, {1499, false}, {1500, true}, {2000, true}}) {
    setServerTime(now);
    EXPECT_EQ(isCurTankExpFull(*tank), isFull) << now;
  }
}

TEST_F(TrainingTest, ATankIsHeldByItsRefitOrByItsCommander) {
  const int64_t refit = config("tank_reform")[1]["level"].whole();
  // One level below the refit's limit the commander is what holds the tank; from the limit on it
  // is the refit.
  for (const int64_t commander : {refit - 1, refit, refit + 1}) {
    model<player::UserInfoModel>().userInfoEntity =
        std::make_shared<player::UserInfoEntity>(Value::record({{"baseinfo", Value::record({{"level", commander}})}}));
    const tank::TankPtr tank =
        model<tank::GarageModel>().updateTank(*Value::parse(R"({"unique_id":3,"tank_id":18,"level":9})"));
    EXPECT_EQ(isCappedByRefit(*tank), commander >= refit) << commander;
  }
}

TEST_F(TrainingTest, ABatchTellsItsFreshTanksOfTheBetterKinds) {
  TrainingModel grounds;
  grounds.massRapidIfo(*Value::parse(R"({"tank":{"1":{"tank_id":98,"level":1},"2":{"tank_id":98,"level":2},
                                                "3":{"tank_id":18,"level":1}}})"));
  // Of the three tanks one remains: the second is past level 1, and the third is fresh but of a
  // lower kind.
  ASSERT_EQ(grounds.separateTank.size(), 1);
  EXPECT_GT(grounds.separateTank[0].quality, 3);
}

TEST(CardChoice, IsOfferedOnlyWithRoomAndCardsToSpare) {
  // Both limits are strict: a room of 2500 or a stock of 5 cards is still too little.
  for (const auto [room, cards, isOffered] : {std::tuple{2501, 6, true}, {2500, 100, false}, {1'000'000, 5, false}})
    EXPECT_EQ(CardChoice::canSelectCard(room, cards, 2), isOffered) << room << " " << cards;
}

TEST(CardChoice, TakesTheLargestPacksThatHeHasAndTheTankCanUse) {
  constexpr int64_t ample = 1'000'000;
  struct Case {
    int64_t owned, room;
    const char* expected;
  };
  for (const Case& c : {Case{0, ample, ""}, Case{5, ample, "2"}, Case{54, ample, "1|3"}, Case{520, ample, "1|2|4"},
                        Case{600, ample, "1|2|3|4"}, Case{600, 2500, "2"}, Case{600, 1, "1"}, Case{600, 0, ""}}) {
    CardChoice choice;
    choice.toggle(1, 1);
    // The scheme replaces what was toggled before, as the case with no cards shows. Larger packs
    // are tried first and skipped if they don't fit: 54 cards give 1|3, without 2. Even a room of
    // 1 takes the smallest pack, but a room of 0 takes none.
    choice.optimalMassRapidScheme(c.owned, c.room);
    EXPECT_EQ(choice.getSelectCardList(), c.expected) << c.owned << " cards, room for " << c.room;
  }
}
}  // namespace
