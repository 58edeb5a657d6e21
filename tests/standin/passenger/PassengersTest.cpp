/*
 * Plays the crew feature through the client's own calls and checks replies, stored records and the
 * sides that go into fights. Passengers are handed over as awards, which gives each a unique id;
 * the helpers then seat them on the commander's first tank or feed them to one another. Most
 * effects are read back by building the side anew after a change, so a value to compare with has
 * to be taken before it.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/battle/Sides.h"
#include "standin/garage/Lineup.h"
#include "standin/tank/Tanks.h"

namespace {
struct PassengersTest : testing::Test {
  Game game;
  // The comma sets the newcomer's level before enlist() reads it. Members are initialised in the
  // order of their declaration, so `game` must stay above `commander`, and `commander` above
  // `first`.
  Commander& commander = (game.newcomers = {.level = 45, .hasInvested = false}, game.enlist());
  const int64_t first = tank::tankAt(commander, 1)["unique_id"].whole();

  // Takes a row id such as 10 and returns the unique id of the piece received. The other helpers
  // want the unique id, while a side's `passenger` shows the row id.
  int64_t gain(int id) { return commander.receive(AwardType::PASSENGER, id, 1)[0]["passenger"]["unique_id"].whole(); }
  Value recruit(int pool) { return game.call(commander, "passenger.extract", Value::record({{"type", pool}})); }
  // Type 100 seats a passenger and 200 takes him off. The tank is always `first`; a test that
  // needs crew elsewhere writes the record itself.
  Value mount(int64_t who, int type = 100) {
    return game.call(commander, "passenger.joinformation",
                     Value::record({{"type", type}, {"tankid", first}, {"passengid", who}}));
  }
  Value upgrade(int64_t who, const Value& material) {
    return game.call(commander, "passenger.uplevel", Value::record({{"passengid", who}, {"material", material}}));
  }
};

TEST_F(PassengersTest, ADrawIsFreeOnceInAWhile) {
  // With an empty purse a draw can succeed only by being free, both here and after the two days
  // (172800 seconds) below.
  commander.pay(AwardType::DIAMOND, commander.balance(AwardType::DIAMOND));
  const Value reply = recruit(200);
  EXPECT_EQ(reply["passenger"]["collect"], Value::list({reply["award"][0]["id"]}));
  EXPECT_EQ(reply["extract"]["recruit200"]["status"], 200);
  EXPECT_EQ(reply["extract"]["recruit100"]["status"], 100);
  EXPECT_EQ(recruit(200)["error_code"], 1802);
  ASSERT_TRUE(game.pull("pass 172800"));
  EXPECT_FALSE(isRefusal(recruit(200)));
}

TEST_F(PassengersTest, ASeatHoldsOneAndTheGeneralShowsInFights) {
  const int64_t gunner = gain(10), captain = gain(1), colonel = gain(3);
  // Owning passengers is not enough: until one is seated the side shows 0.
  EXPECT_EQ(battle::sideOf(game, commander).passenger, 0);
  mount(gunner);
  EXPECT_EQ(battle::sideOf(game, commander).passenger, 10);
  mount(colonel);
  // Captain and colonel want the same seat. The newcomer gets it and the colonel drops out of the
  // list, while the gunner keeps his own.
  EXPECT_EQ(mount(captain)["joinlist"]["join"], Value::list({gunner, captain}));
  EXPECT_EQ(battle::sideOf(game, commander).passenger, 1);
  EXPECT_EQ(mount(captain, 200)["joinlist"]["join"], Value::list({gunner}));
}

TEST_F(PassengersTest, ATankTakesOverTheCrewOfTheOneItReplacesButForTakenSeats) {
  const int64_t gunner = gain(10), captain = gain(1), colonel = gain(3), relief = tank::addTank(commander, 19, 1);
  const auto tankOf = [&](int64_t who) { return commander["passenger"][who]["tank_unique_id"].whole(); };
  mount(gunner), mount(colonel);
  // mount() knows only the first tank, so the captain's place in the relief is written directly.
  commander["passenger"][std::to_string(captain)]["tank_unique_id"] = relief;
  // The move hangs on this deed alone: it names the tank put in and the one replaced, and the
  // lineup itself is not touched here.
  commander.did(garage::kPutTank, 1, Value::record({{"unique_id", relief}, {"replaced", first}}));
  EXPECT_EQ(tankOf(gunner), relief);
  EXPECT_EQ(tankOf(captain), relief);
  // The captain already holds the colonel's seat in the relief, so the colonel stays behind
  // instead of pushing him out.
  EXPECT_EQ(tankOf(colonel), first);
}

TEST_F(PassengersTest, CrewAndCollectionCountInFights) {
  // Positions count from 1, the array from 0. Each call builds the side afresh, so it shows the
  // changes made just before.
  const auto fights = [&](int position) { return battle::sideOf(game, commander).tanks[position - 1]; };
  const auto power = [&] { return commander["baseinfo"]["fight_power"].whole(); };
  const battle::Tank plain = fights(1), neighbour = fights(2);
  const int64_t before = power();
  const int64_t general = gain(30);  // whoever has collected him has attack +120 on all tanks
  EXPECT_GE(fights(2).attack, neighbour.attack + 120);
  commander["passenger"][std::to_string(general)]["level"] = 3;  // at level 3 he brings eight times what his row tells
  mount(general);
  // The bonus for collecting him and the one for his seat add up: 120 + 8 * 224 = 1912 attack.
  EXPECT_GE(fights(1).attack, plain.attack + 120 + 8 * 224);
  EXPECT_GE(fights(1).defense, plain.defense + 8 * 112);
  EXPECT_GE(fights(1).maxBlood, plain.maxBlood + 8 * 1120);
  // What he brings as crew goes to his own tank only; the neighbour gets just the bonus for the
  // collection.
  EXPECT_EQ(fights(2).defense, neighbour.defense);
  EXPECT_GT(power(), before + 2 * 8 * (224 + 112));
  gain(20);  // whoever has collected this passenger begins fights with morale +1
  EXPECT_EQ(fights(2).morale, neighbour.morale + 1);
}

TEST_F(PassengersTest, MaterialHandsOnAllThatItLearned) {
  const int64_t one = gain(6), other = gain(33);
  // Passenger 26 is spent on `one`, and `one` is then spent on `other`, who must receive the
  // experience gained in the first step too. Both materials are used up, so one entry is left in
  // the list.
  upgrade(one, Value::list({gain(26)}));
  const Value list = upgrade(other, Value::list({one}))["passenger"]["passengerlist"];
  ASSERT_EQ(list.size(), 1);
  EXPECT_EQ(list[0]["level"], 7);  // level 7 takes 1960 of the 2010 points of experience
  EXPECT_EQ(list[0]["exp"], 50);
}

TEST_F(PassengersTest, EnoughFragmentsMakeAWholeOne) {
  // Twenty of the 23 fragments become a whole passenger, who is listed first with 100; the
  // remaining three follow as an entry with 200.
  commander.receive(AwardType::PASSENGER_FRAGMENT, 5, 23);
  const Value list = game.call(commander, "passenger.getpassengerlist")["passenger"]["passengerlist"];
  EXPECT_EQ(list[0]["iscomplete"], 100);
  EXPECT_EQ(list[1]["iscomplete"], 200);
  EXPECT_EQ(list[1]["num"], 3);
}

TEST_F(PassengersTest, WhatCannotBeIsRefused) {
  const int64_t pupil = gain(1), nurse = gain(26), seated = gain(6);
  mount(seated);
  // All these calls are made before the first check, so each must be refused without changing
  // anything for the next. Passenger 26 can be material, but neither takes a seat nor learns; a
  // pupil cannot consume himself, a seated one or the same piece twice.
  for (const Value& reply : {recruit(300), mount(nurse), mount(9999), mount(pupil, 200), upgrade(pupil, Value::list()),
                             upgrade(pupil, Value::list({pupil})), upgrade(pupil, Value::list({seated})),
                             upgrade(pupil, Value::list({nurse, nurse})), upgrade(nurse, Value::list({pupil}))})
    EXPECT_TRUE(isRefusal(reply)) << reply;
  EXPECT_EQ(piecesOf(commander, "passenger").size(), 3);
  // Four materials are the most for one call. Five are tried first, because the accepted call uses
  // up the four that both lists share.
  const Value four = Value::list({nurse, gain(26), gain(26), gain(26)});
  Value five = four;
  five.add(gain(26));
  EXPECT_TRUE(isRefusal(upgrade(pupil, five)));
  EXPECT_FALSE(isRefusal(upgrade(pupil, four)));
  commander["baseinfo"]["level"] = 44;
  EXPECT_TRUE(isRefusal(recruit(100)));
}
}  // namespace
