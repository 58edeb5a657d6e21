/*
 * Checks what a clan's shop offers, takes and refuses. The fixture founds a clan for Ada, who then
 * asks for the list and buys, and the answers are compared with the rows of the legion_shop table.
 * Offers hold until the end_time of the reply, so a test moves the world clock, and the destructor
 * sets it back.
 */
#include <gtest/gtest.h>

#include <set>

#include "rules/AwardType.h"
#include "standin/Clock.h"
#include "standin/Tables.h"
#include "standin/legion/Clan.h"

namespace {
struct WarShopTest : testing::Test {
  Game game;
  Commander& ada = game.enlist("Ada");
  WarShopTest() { legion::Clan::found(game, ada, "Ironsides"); }
  ~WarShopTest() override { resetWorldTime(); }

  Value shop() { return game.call(ada, "legion.shop"); }
  Value buy(const Value& id) { return game.call(ada, "legion.shop_buy", Value::record({{"id", id}})); }
  Value firstOffer() { return shop()["list"][0]; }
};

TEST_F(WarShopTest, AnOfferTakesItsPriceUntilItIsSoldOutForTheDay) {
  const Value row = table("legion_shop")[firstOffer()["id"].text()];
  for (int64_t bought = 0; bought < row["max_num"].whole(); ++bought) {
    EXPECT_TRUE(isRefusal(buy(row["id"]))) << "without tokens";
    // She gets the price of one purchase. If buying didn't take it, the check without tokens would
    // fail in the next round.
    ada.receive(row["exchange_award"]);
    EXPECT_EQ(buy(row["id"])["award"], row["award"]);
  }
  // She can pay again, so only the sold out offer can be the reason.
  ada.receive(row["exchange_award"]);
  EXPECT_EQ(buy(row["id"])["error_msg"], "Sold out.");
  EXPECT_EQ(firstOffer()["num"], row["max_num"]);

  const Value former = shop();
  setWorldTime(former["end_time"].whole() - 1);
  EXPECT_EQ(shop()["list"], former["list"]);
  moveWorldTime(1);
  EXPECT_EQ(firstOffer()["num"], 0);
  EXPECT_GT(shop()["end_time"].whole(), worldTime());
}

TEST_F(WarShopTest, OnlyWhatIsOnOfferIsSoldAndOnlyToMembers) {
  for (const int token : {28, 29, 30}) ada.receive(AwardType::STORAGE, token, 100);
  const Value list = shop()["list"];
  std::set<std::string> offered;
  for (const Value& offer : list.items()) offered.insert(offer["id"].text());
  EXPECT_EQ(offered.size(), 9);
  // The two sides must differ: a row is refused exactly when it isn't offered.
  for (const auto& [id, row] : table("legion_shop").fields()) EXPECT_NE(isRefusal(buy(id)), offered.contains(id)) << id;
  EXPECT_TRUE(isRefusal(buy(999)));
  EXPECT_TRUE(isRefusal(game.call(game.enlist("Boris"), "legion.shop")));
}
}  // namespace
