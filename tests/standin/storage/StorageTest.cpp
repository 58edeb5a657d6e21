/*
 * Uses and sells items and compares the outcome with the item table. One test walks through every
 * row of "props", deriving from its flags and price what the server must answer; the others cover
 * the order that adds a free draw and the limits on amounts. The fixture sends ids as text and
 * leaves the type of the amount to the caller, so numbers and text can both be tried.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/Draw.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
struct StorageTest : testing::Test {
  Game game;
  Commander& commander = game.enlist();

  Value call(const char* method, int64_t id, const Value& num) {
    return game.call(commander, method, Value::record({{"props_id", std::to_string(id)}, {"num", num}}));
  }
  int64_t held(int64_t id) const { return commander["items"][id].whole(); }
};

TEST_F(StorageTest, EveryItemIsUsedOrSoldAsItsRowSays) {
  commander.pay(AwardType::ENERGY, 150);
  for (const auto& [key, row] : table("props").fields()) {
    SCOPED_TRACE(row["name"].text());
    const int64_t id = row["id"].whole();
    // Three are enough for the whole round: two to sell and one to use.
    commander.receive(AwardType::STORAGE, id, 3);

    const int64_t owned = held(id), silver = commander.balance(AwardType::SILVER);
    // Doubles as a condition and a factor. An item that can't be sold gives 0, so the silver must
    // stay as it was.
    const int64_t sold = row["sell_limit"].flag() ? 2 : 0;
    EXPECT_EQ(isRefusal(call("props.sell", id, 2)), !sold);
    EXPECT_EQ(commander.balance(AwardType::SILVER), silver + sold * row["price"].whole());

    // The recruit order is refused here whatever its row says.
    const bool isUsed = row["is_use"].flag() && id != Draw::kRecruitOrder;
    const Value reply = call("props.useprops", id, 1);
    EXPECT_EQ(isRefusal(reply), !isUsed);
    // The reinforcement order is used up without an award in the reply; its effect is a free draw.
    EXPECT_EQ(reply["award"].size() > 0, isUsed && id != Draw::kReinforcementOrder);
    EXPECT_EQ(held(id), owned - sold - isUsed);
  }
}

TEST_F(StorageTest, AReinforcementOrderIsOneMoreFreeDraw) {
  commander.receive(AwardType::STORAGE, Draw::kReinforcementOrder, 1);
  call("props.useprops", Draw::kReinforcementOrder, 1);
  // One draw is free anyway and the order adds the second, so the third is refused.
  for (const bool isFree : {true, true, false})
    EXPECT_EQ(isRefusal(game.call(commander, "recruit.reinforce", Value::record({{"type", 0}}))), !isFree);
}

TEST_F(StorageTest, AmountsAreChecked) {
  constexpr int kCan = 1, kBar = 5;
  commander.receive(AwardType::STORAGE, kCan, 25);
  commander.receive(AwardType::STORAGE, kBar, 2);
  for (const Value& num : {Value(0), Value("-1"), Value(3)}) EXPECT_TRUE(isRefusal(call("props.sell", kBar, num)));
  // He holds 25 cans, so 21 is refused for exceeding the limit of one request, not for lack of
  // cans. Twenty pass and give 20 * 50 = 1000 energy as a single award.
  for (const Value& num : {Value(0), Value("-1"), Value(21)}) EXPECT_TRUE(isRefusal(call("props.useprops", kCan, num)));
  EXPECT_EQ(call("props.useprops", kCan, 20)["award"], Value::list({awardOf(AwardType::ENERGY, 0, 1000)}));
}
}  // namespace
