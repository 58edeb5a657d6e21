/*
 * Checks what souls do to a tank and what the server lets a commander do with them. The fixture
 * enlists a level 40 commander; each test gives him souls through the award path and then sends
 * requests through game.call, as a client would. Effects are read back from freshly computed
 * totals, from the battle side or from the reply itself. Souls are addressed by the unique id
 * their award returned, not by the number of their kind.
 */
#include "standin/soul/Souls.h"

#include <gtest/gtest.h>

#include "rules/FeatureAwards.h"
#include "standin/battle/Sides.h"
#include "standin/tank/Tanks.h"

namespace {
constexpr int kFragments = AwardType::TYPE_SOUL_FRAGMENT, kMoraleSoul = 1, kWearSoul = 6, kLifeSoul = 16;

struct SoulsTest : testing::Test {
  Game game;
  // The comma sets the newcomers' level before enlist() reads it. Members are built in the order
  // of their declaration, so game has to stay above commander, and commander above first.
  Commander& commander = (game.newcomers.level = 40, game.enlist());
  const int64_t first = tank::tankAt(commander, 1)["unique_id"].whole();

  int64_t gain(int id) { return commander.receive(AwardType::TYPE_SOUL, id, 1)[0]["soul"]["unique_id"].whole(); }
  Value call(const char* method, int64_t soul, const char* slot = "p_1") {
    return game.call(commander, method, Value::record({{"unique_id", soul}, {"tank_unique_id", first}, {"pos", slot}}));
  }
  Value apart(const Value& ids) { return game.call(commander, "soul.apart", Value::record({{"unique_ids", ids}})); }
  TankAttributes total() { return tank::totalOf(commander, tank::tankAt(commander, 1)); }
};

TEST_F(SoulsTest, OneThatIsDisplacedComesBackInTheSameReply) {
  const int64_t wear = gain(kWearSoul), life = gain(kLifeSoul);
  const TankAttributes bare = total();
  call("soul.load", wear);
  EXPECT_EQ(total().wear, bare.wear + 1);

  // Both souls go to p_1, so loading the second pushes out the first. The reply's list opens with
  // the displaced one, whose empty pos tells the client that it is free again.
  const Value changed = call("soul.load", life)["soul"];
  EXPECT_EQ(changed[0]["unique_id"], wear);
  EXPECT_EQ(changed[0]["pos"], "");
  EXPECT_EQ(total().wear, bare.wear);
  // Totals are rounded, so 2% of the already rounded figure can miss the result by a little.
  EXPECT_NEAR(total().blood, bare.blood * 1.02, 2);
  call("soul.unload", life);
  EXPECT_EQ(total().blood, bare.blood);
}

TEST_F(SoulsTest, DismantlingReturnsWhatTheUpgradesTook) {
  const int64_t soul = gain(kMoraleSoul);
  EXPECT_TRUE(isRefusal(call("soul.upgrade", soul)));
  commander.receive(kFragments, 0, 5000);
  // Six upgrades lead from level 1 to 7. The next one is refused although thousands of fragments
  // are left, so 7 is the highest level.
  for (int level = 2; level <= 7; ++level) EXPECT_EQ(call("soul.upgrade", soul)["soul"][0]["level"], level);
  EXPECT_TRUE(isRefusal(call("soul.upgrade", soul)));

  const int morale = battle::sideOf(game, commander).tanks[0].morale;
  call("soul.load", soul);
  EXPECT_EQ(battle::sideOf(game, commander).tanks[0].morale, morale + 1);
  EXPECT_TRUE(isRefusal(apart(Value::list({soul}))));
  call("soul.unload", soul);
  // Naming a soul twice must not pay twice. The whole request is refused and the soul survives it,
  // or the next line would have nothing to dismantle.
  EXPECT_TRUE(isRefusal(apart(Value::list({soul, soul}))));
  EXPECT_EQ(apart(Value::list({soul}))["award"][0]["num"], 1270);
  // If he began with no fragments, the upgrades took 1260 of the 5000. The 1270 returned are those
  // and 10 more: 3740 + 1270 = 5010.
  EXPECT_EQ(commander.balance(kFragments), 5010);
}

TEST_F(SoulsTest, WhatCannotBeIsRefused) {
  const int64_t soul = gain(kWearSoul);
  for (const Value& reply : {call("soul.load", soul, "p_9"), call("soul.load", soul, "p_8"), call("soul.load", 9999),
                             call("soul.unload", soul), apart({})})
    EXPECT_TRUE(isRefusal(reply)) << reply;
}

TEST_F(SoulsTest, TheyOutlastTheirTank) {
  const int64_t soul = gain(kWearSoul), spare = tank::addTank(commander, 9);
  // Spelled out because call() names the first tank, while this soul must sit in the spare one.
  game.call(commander, "soul.load", Value::record({{"unique_id", soul}, {"tank_unique_id", spare}, {"pos", "p_1"}}));
  // The tank is taken straight out of the record, so nothing tells the soul of it. The next list
  // sent to the client still has to show the soul as free.
  commander["tank"].remove(std::to_string(spare));
  EXPECT_EQ(game.call(commander, "shop.propsList")["soul"][0]["pos"], "");
}
}  // namespace
