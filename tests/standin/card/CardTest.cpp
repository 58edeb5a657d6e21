// The card draws as the server keeps them: the odds, what the screen promises, the free draws and the milestones.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "rules/AwardType.h"
#include "rules/Draw.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
// Gives each test a game of its own. Draws go in through game.call, as requests by name, so the
// tests see the server's replies and refusals and not the inner workings of the draw.
struct Cards : testing::Test {
  Game game;

  // The type travels as a plain number, which lets a test also send one that the server has to
  // refuse.
  Value draw(Commander& commander, Draw draw) {
    return game.call(commander, std::string("recruit.") + draw.name(), Value::record({{"type", int(draw.type)}}));
  }
  Commander& rich() {
    Commander& commander = game.enlist();
    commander.receive(AwardType::DIAMOND, 0, 10'000'000);
    commander.receive(AwardType::STORAGE, Draw::kRecruitOrder, 100'000);
    return commander;
  }
  static bool holds(const Value& reply, int type) {
    return std::ranges::any_of(reply["award"].items(), [&](const Value& one) { return one["type"].whole() == type; });
  }
};

// Compares 3000 single draws on each side with the pool's weights, added up by type of award.
// Rows, total weight and tank weight are pinned as well, so a change to a pool has to be repeated
// here.
TEST_F(Cards, DrawsFollowTheWeightsOfTheirPool) {
  constexpr int draws = 3000;
  struct Case {
    Draw::Side side;
    const char* pool;
    size_t rows;
    int64_t total, tanks;
  };
  for (const Case& c :
       {Case{Draw::Left, "recruit_one", 42, 539, 232}, Case{Draw::Right, "recruit_two", 65, 2563, 369}}) {
    std::map<int64_t, int64_t> weights, drawn;  // by the type of award
    int64_t total = 0;
    for (const auto& [id, row] : table(c.pool).fields()) {
      weights[row["award"][0]["type"].whole()] += row["weight"].whole();
      total += row["weight"].whole();
    }
    EXPECT_EQ(table(c.pool).size(), c.rows);
    EXPECT_EQ(total, c.total);
    EXPECT_EQ(weights[AwardType::TANK], c.tanks);

    Commander& commander = rich();
    for (int i = 0; i < draws; ++i) {
      // Only the first award is counted, just as the weights above were filed under each row's
      // first award.
      ++drawn[draw(commander, {c.side, Draw::Single})["award"][0]["type"].whole()];
      commander["tank"] = Value::record();  // a full garage only slows the test down
    }
    for (const auto& [type, weight] : weights) {
      const double expected = double(draws) * weight / total;
      // The margin is four times the root of the expected count. Tanks on the left: 3000 * 232 /
      // 539 is about 1291, so some 144 more or fewer pass. A type that was never drawn reads as 0
      // here.
      EXPECT_NEAR(drawn[type], expected, 4 * std::sqrt(expected)) << c.pool << ", type " << type;
    }
  }
}

// By weight a tank is only 369 of 2563 on the right, about one in seven. Fifteen fresh commanders
// who each get one from every type of draw can't owe that to luck.
TEST_F(Cards, WhatTheScreenPromisesComes) {
  for (int player = 0; player < 15; ++player) {
    Commander& commander = rich();
    for (const Draw::Type type : {Draw::Free, Draw::Single, Draw::Ten})
      EXPECT_TRUE(holds(draw(commander, {Draw::Right, type}), AwardType::TANK)) << type;
    const Value ten = draw(commander, {Draw::Left, Draw::Ten});
    EXPECT_EQ(ten["award"].size(), 10u);
    EXPECT_TRUE(holds(ten, AwardType::STORAGE));
  }
}

TEST_F(Cards, FreeDrawsWaitTheirTimeAndPaidOnesTheirPrice) {
  Commander& commander = game.enlist();
  // Moves on to the next midnight, so that the five waits of ten minutes below stay within one day
  // and no new day renews the free draws halfway.
  moveWorldTime(kDay - secondOfDay(worldTime()));
  EXPECT_TRUE(isRefusal(draw(commander, {Draw::Left, Draw::Ten})));
  EXPECT_EQ(draw(commander, {Draw::Right, Draw::Ten})["error_code"].whole(), 1802);
  EXPECT_TRUE(isRefusal(draw(commander, {Draw::Right, Draw::Type(3)})));

  EXPECT_EQ(draw(commander, {Draw::Right, Draw::Free})["recruit"]["recruit2"]["total_times"].whole(), 1);
  // Five free draws on the left, counted down from 4 to 0. Each is followed by one that comes too
  // early, then by the wait that allows the next.
  for (int left = 4; left >= 0; --left) {
    EXPECT_EQ(draw(commander, {Draw::Left, Draw::Free})["recruit"]["recruit1"]["left_times"].whole(-1), left);
    EXPECT_TRUE(isRefusal(draw(commander, {Draw::Left, Draw::Free})));
    moveWorldTime(10 * kMinute);
  }
  // In the first pass the day's free draws are spent on both sides; the last wait is over, so on
  // the left it is the count that refuses. A day later both are back.
  for (const bool isNextDay : {false, true}) {
    for (const Draw free : {Draw{Draw::Left, Draw::Free}, Draw{Draw::Right, Draw::Free}}) {
      // The red point has to be read before the draw, because the draw uses up what it announces.
      EXPECT_EQ(game.call(commander, "RedPoint.get")["red_point"][free.name()].whole(), isNextDay);
      EXPECT_EQ(isRefusal(draw(commander, free)), !isNextDay);
    }
    moveWorldTime(kDay);
  }
}

// Ten draws on the right reach milestone 1 and light the red point; the claim puts it out.
// Afterwards 1 is refused as already claimed, and the other ids are refused too.
TEST_F(Cards, AMilestoneIsClaimedOnceWhenReached) {
  Commander& commander = rich();
  const auto claim = [&](int id) {
    return game.call(commander, "recruit.getChievementAward", Value::record({{"id", id}}));
  };
  EXPECT_TRUE(isRefusal(claim(1)));
  EXPECT_EQ(draw(commander, {Draw::Right, Draw::Ten})["recruit"]["recruit2"]["redpoint"].whole(), 1);
  const Value claimed = claim(1);
  EXPECT_EQ(claimed["award"][0]["tank"]["tank_id"].whole(), 37);
  EXPECT_EQ(claimed["recruit"]["recruit2"]["redpoint"].whole(), 0);
  for (const int id : {0, 1, 2, 6}) EXPECT_TRUE(isRefusal(claim(id))) << id;
}
}  // namespace
