/*
 * Follows gear as it is put on, moved between tanks, strengthened and taken off, and checks both
 * the commander's record and the reply that tells the client of it. The helpers addGear, wear and
 * embed prepare a state directly, while load and call go through the game as a client does. Alloys
 * belong to the gun's place rather than to the gun, so they pass on to the gun that takes over.
 */
#include "standin/equip/Gear.h"

#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/garage/Lineup.h"
#include "standin/tank/Tanks.h"

using namespace equip;

namespace {
// A commander of level 3, whose tanks have no gear yet.
struct GearTest : testing::Test {
  Game game;
  Commander& commander = (game.newcomers.level = 3, game.enlist());
  const int64_t first = tank::tankAt(commander, 1)["unique_id"].whole();
  const int64_t second = tank::tankAt(commander, 2)["unique_id"].whole();

  Value load(int64_t tankUid, const char* component, int64_t gearUid) {
    return game.call(commander, "equip.equipment", Value::record({{"tank_unique_id", tankUid}, {component, gearUid}}));
  }
  Value call(const char* method, int64_t gearUid, const char* component = "gun") {
    return game.call(commander, method, Value::record({{"unique_id", gearUid}, {"type", component}}));
  }
  Value gear(int64_t uniqueId) const { return commander["equip"][uniqueId]; }
};

TEST_F(GearTest, LoadingTellsAllThatMoved) {
  const int64_t old = addGear(commander, 1), better = addGear(commander, 25), alloy = addAlloy(commander, 2, 1);
  wear(commander, first, old), wear(commander, second, better), embed(commander, old, alloy);
  // Taken before loading, since the reply states the difference in fighting power and not the
  // total.
  const int64_t power = tank::fightPower(commander);

  const Value reply = load(first, "gun", better);
  EXPECT_EQ(reply["tank"][first]["equip"]["gun"], better);
  EXPECT_EQ(reply["tank"][second]["equip"]["gun"], 0);
  EXPECT_EQ(reply["equip"]["gun"], Value::list({gear(old), gear(better)}));
  EXPECT_EQ(gear(old)["tank_unique_id"], 0);
  // The alloy has left slot p_2 of the old gun and is now in the better one.
  EXPECT_EQ(gear(old)["alloy"]["p_2"], 0);
  EXPECT_EQ(reply["alloy"][0]["equip_unique_id"], better);
  EXPECT_EQ(reply["add_fight_power"], tank::fightPower(commander) - power);

  // Unloading leaves the alloy in the gun, so there is none to report. It comes free only when the
  // gun is removed.
  const Value unloaded = call("equip.unload", better);
  EXPECT_EQ(unloaded["alloy"], Value::list());
  EXPECT_LT(unloaded["add_fight_power"].whole(), 0);
  removeGear(commander, better);
  EXPECT_EQ(commander["alloy"][alloy]["pos"], "");
}

TEST_F(GearTest, WhatCannotBeIsRefused) {
  const int64_t gun = addGear(commander, 25), finished = addGear(commander, 25, 6);
  // Leaves one silver, too little for the next step of strengthening.
  commander.pay(AwardType::SILVER, commander.balance(AwardType::SILVER) - 1);
  const Value before = commander["equip"];
  // In order: unknown tank, gun in the armor's place, unknown gear, a gun that no tank wears, a
  // wrong component, too little silver, and a gun already at the cap of 6.
  for (const Value& reply :
       {load(999, "gun", gun), load(first, "armor", gun), load(first, "gun", 999), call("equip.unload", gun),
        call("equip.strengthen", gun, "engine"), call("equip.strengthen", gun), call("equip.strengthen", finished)})
    EXPECT_TRUE(isRefusal(reply)) << reply;
  EXPECT_EQ(commander["equip"], before);
}

TEST_F(GearTest, StrengtheningIsPaidAndStopsAtTheCap) {
  commander.receive(AwardType::SILVER, 0, 100'000);
  int64_t spent = 0, crits = 0;
  const int64_t silver = commander.balance(AwardType::SILVER);
  for (int number = 0; number < 20; ++number) {
    const int64_t gun = addGear(commander, 25);
    // Strengthens until the first refusal, which is not counted. A critical success is a matter of
    // chance, so twenty guns are raised to make one as good as certain.
    for (Value reply; !isRefusal(reply = call("equip.strengthen", gun));) crits += reply["is_crit"].whole();
    EXPECT_EQ(gear(gun)["level"], 6);
    spent += gear(gun)["silver"].whole();
  }
  EXPECT_GT(spent, 0);
  // Each gun remembers the silver spent on it, and the sum must match what left the purse.
  EXPECT_EQ(commander.balance(AwardType::SILVER), silver - spent);
  EXPECT_GT(crits, 0);
}

TEST_F(GearTest, ATankTakesOverTheGearOfTheOneItReplaces) {
  const int64_t gun = addGear(commander, 25), relief = tank::addTank(commander, 26);
  wear(commander, first, gun);
  commander["formation"]["p_1"] = relief;
  // The formation was written by hand above, so the deed has to be announced for the gear to move.
  commander.did(garage::kPutTank, 1, Value::record({{"unique_id", relief}, {"replaced", first}}));
  EXPECT_EQ(commander["tank"][first]["equip"]["gun"], 0);
  EXPECT_EQ(commander.news["equip"]["gun"][0]["tank_unique_id"], relief);
}
}  // namespace
