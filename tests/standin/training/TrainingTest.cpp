// The training grounds as the server keeps them: what they give, and what they refuse whatever a client shows.
#include "rules/Training.h"

#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/tank/Tanks.h"

namespace {
// Gives every test a rich level 52 commander and one extra tank to train. Requests go through
// call(), which turns a slot's number into its position, so tests can name slots that don't exist.
// The members depend on each other in the order they are declared.
struct Grounds : testing::Test {
  Game game;
  Commander& commander = enlist();
  const int64_t uid = tank::addTank(commander, 9);

  Commander& enlist() {
    game.newcomers.level = 52;
    Commander& made = game.enlist();
    // Plenty of both currencies, so that refusals in these tests have other reasons than the
    // price.
    for (const int currency : {AwardType::DIAMOND, AwardType::SILVER}) made.receive(currency, 0, 100000);
    return made;
  }
  Value call(const std::string& method, int slot, Value p = Value::record()) {
    p["position"] = Training::positionOf(slot);
    return game.call(commander, "train." + method, p);
  }
  Value start(int slot, int type = 1) {
    return call("start", slot, Value::record({{"unique_id", uid}, {"type", type}}));
  }
  Value feed(const char* options) { return call("massRapid", 1, Value::record({{"exp_card", options}})); }
  Value reform() { return game.call(commander, "tank.reform", Value::record({{"id", uid}})); }
  int64_t tankHas(const char* field) { return commander["tank"][uid][field].whole(); }
  static int64_t code(const Value& reply) { return reply["error_code"].whole(); }
};

TEST_F(Grounds, ATrainingGivesItsShareOfTheTimeAndNoMore) {
  // A training lasts 8 hours: 2 hours give a quarter, and 100 no more than 8 do. Drawn at once it
  // gives nothing, yet the fee of 200 silver per commander level, 10400 here, is still paid.
  for (const auto [hours, share] : {std::pair{0, 0.0}, {2, 0.25}, {8, 1.0}, {100, 1.0}}) {
    const int64_t silver = commander.balance(AwardType::SILVER), exp = start(1)["train"]["p_1"]["exp"].whole();
    EXPECT_EQ(silver - commander.balance(AwardType::SILVER), 200 * 52);
    moveWorldTime(hours * kHour);
    // The red point appears after 8 hours have been exceeded, not at the very moment they are
    // full.
    EXPECT_EQ(game.call(commander, "RedPoint.get")["red_point"]["train"].whole(), hours > 8);
    EXPECT_EQ(call("draw", 1)["exp"]["add_exp"].whole(), int64_t(exp * share)) << hours;
    EXPECT_EQ(tankHas("is_train"), 0);
  }
  // The level's total and the rest beyond it make up all that was learnt. The shares add up to 0 +
  // 1/4 + 1 + 1 = 9/4 of a full training of 8 * 76162, which is 1370916.
  EXPECT_EQ(table("tank_level")[tankHas("level")]["exp_all"].whole() + tankHas("exp"), 8 * 76'162 * 9 / 4);
}

TEST_F(Grounds, RefusesWhatCannotBe) {
  EXPECT_EQ(code(start(3)), 1703);
  EXPECT_EQ(code(call("upgrade", 3)), 1703);
  EXPECT_EQ(code(call("unlock", 4)), 1702);
  for (const char* method : {"draw", "rapid", "massRapid"}) EXPECT_EQ(code(call(method, 1)), 1706) << method;
  // A slot that doesn't exist, an unknown type, a slot already open, and a refit for a tank that
  // isn't ready.
  for (const Value& reply : {start(8), start(1, 5), call("unlock", 1), reform()}) EXPECT_TRUE(isRefusal(reply));

  ASSERT_FALSE(isRefusal(start(1)));
  // The slot is free, but the tank is already training in the first one.
  EXPECT_EQ(code(start(2)), 1705);
  EXPECT_EQ(code(feed("4")), 1708);
  // With cards in hand, the options below are refused for what they say and not for lack of cards.
  commander.receive(AwardType::EXP_CARD, 0, 10);
  for (const char* options : {"", "0", "5", "1|1", "x"}) EXPECT_TRUE(isRefusal(feed(options))) << options;
}

TEST_F(Grounds, ATankIsWorthAllThatItHasLearnt) {
  start(1);
  const int64_t spare = commander.receive(AwardType::TANK, 18, 1)[0]["tank"]["unique_id"].whole();
  // Level 4 is written directly. The tank is then worth what the three steps from level 1 take:
  // 143 + 355 + 679 = 1177.
  commander["tank"][std::to_string(spare)]["level"] = 4;
  const auto feedTank = [&](int64_t uniqueId) {
    return call("massRapid", 1, Value::record({{"exp_card", ""}, {"tank", std::to_string(uniqueId)}}));
  };
  EXPECT_TRUE(isRefusal(feedTank(uid))) << "it trains itself";
  const Value reply = feedTank(spare);
  EXPECT_EQ(reply["exp"]["add_exp"], 143 + 355 + 679);
  EXPECT_EQ(reply["eated_tank"], Value::list({spare}));
  EXPECT_TRUE(isRefusal(feedTank(spare))) << "it is gone";

  const int64_t refitted = tank::addTank(commander, 18), refitLevel = table("tank_reform")[1]["level"].whole();
  // Its present level alone would make it worth little. Counting the levels before the refit lifts
  // the trained tank to the level at which that refit is due.
  commander["tank"][std::to_string(refitted)]["reform_stage"] = 1;
  feedTank(refitted);
  EXPECT_EQ(tankHas("level"), refitLevel) << "what it learnt before its refit counts, too";
}

TEST_F(Grounds, SlotsOpenInTurnForVipsAndRiseToTheFifthClass) {
  // The replies are ignored on purpose: without the VIP level not all of these succeed, and the
  // last slot stays closed. The same requests open it once he has the highest level.
  for (int slot = 3; slot <= 7; ++slot) call("unlock", slot);
  EXPECT_EQ(call("get", 1)["train"]["p_7"]["status"].whole(), Training::kClosed);
  commander["recharge"]["vip_level"] = int64_t(table("vip_privilege").size());
  for (int slot = 3; slot <= 7; ++slot) call("unlock", slot);

  // Noted after the slots were unlocked, so that only the four upgrades count towards the 650.
  const int64_t plain = start(7)["train"]["p_7"]["exp"].whole(), diamonds = commander.balance(AwardType::DIAMOND);
  for (const int percent : {150, 225, 300, 400})
    EXPECT_EQ(call("upgrade", 7)["train"]["p_7"]["exp"].whole(), plain * percent / 100);
  EXPECT_EQ(code(call("upgrade", 7)), 1704);
  EXPECT_EQ(diamonds - commander.balance(AwardType::DIAMOND), 650);
}

TEST_F(Grounds, RushesGrowDearerUpTo25AndBeginAnewEachDay) {
  start(1);
  const int64_t diamonds = commander.balance(AwardType::DIAMOND);
  EXPECT_EQ(call("rapid", 1)["exp"]["add_exp"].whole(), 650);
  for (int rush = 2; rush <= 27; ++rush) call("rapid", 1);
  // The price rises by one with each rush, from 1 to 25, which adds up to 325. Rushes 26 and 27
  // cost 25 each, so the total is 375.
  EXPECT_EQ(diamonds - commander.balance(AwardType::DIAMOND), 25 * 26 / 2 + 50);
  moveWorldTime(kDay);
  EXPECT_EQ(call("get", 1)["times"].whole(), 0);
}

TEST_F(Grounds, ATankStopsAtItsRefitAndThenAtItsCommander) {
  commander.receive(AwardType::EXP_CARD, 0, 100000);
  // Feeds batches of cards until one is refused; the bound of 40 keeps the loop finite. The tank
  // is left in its slot, which is why it has to be drawn before anything else can be done with it.
  const auto fillUp = [&] {
    start(1);
    for (int batch = 0; batch < 40 && !isRefusal(feed("4")); ++batch) continue;
  };
  fillUp();
  // Before its refit the tank stops at 50, although its commander is at 52.
  EXPECT_EQ(tankHas("level"), 50);
  // A refit is refused while the tank trains. Drawing frees it, but at its limit it can't start
  // again until it has been refitted.
  EXPECT_EQ(code(reform()), 1705);
  call("draw", 1);
  EXPECT_TRUE(isRefusal(start(1)));

  EXPECT_EQ(reform()["tank"][uid]["level"].whole(), 1);
  fillUp();
  // The refit took it back to level 1, and now the commander's level is the limit.
  EXPECT_EQ(tankHas("level"), 52);
  EXPECT_EQ(code(call("rapid", 1)), 1707);
}
}  // namespace
