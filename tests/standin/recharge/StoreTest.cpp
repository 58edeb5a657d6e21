// What the server grants for orders, VIP levels, month cards and gift codes, and what it refuses whatever a client
// asks.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Game.h"
#include "standin/recharge/Ledger.h"

namespace {
// The clock belongs to the whole process, so the destructor sets it back for the tests that
// follow.
struct StoreTest : testing::Test {
  Game game;
  Commander& commander = (game.newcomers.level = 30, game.enlist());
  ~StoreTest() override { resetWorldTime(); }

  Value ask(const char* method, const char* name, const Value& value) {
    return game.call(commander, method, Value::record({{name, value}}));
  }
  std::string order(const char* product) { return ask("Payment.begin", "product_id", product)["token"].text(); }
  Value finish(const std::string& token) { return ask("Payment.finish_payment", "token", token); }
  // An order has to be begun, reported as paid by the store and then finished by the client, in
  // this order.
  void buy(const char* product) {
    const std::string token = order(product);
    game.pull("paid " + token);
    finish(token);
  }
  int64_t gained() const { return commander.balance(AwardType::DIAMOND) - atFirst; }
  // Declared after `commander`, whose balance it reads. It leaves out what a newcomer owns, so
  // gained() tells only what a test has added.
  const int64_t atFirst = commander.balance(AwardType::DIAMOND);
};

TEST_F(StoreTest, AnOrderIsCreditedWhenPaidAndOnlyOnce) {
  EXPECT_TRUE(isRefusal(ask("Payment.begin", "product_id", "moon")));
  EXPECT_TRUE(isRefusal(finish("made up")));
  const std::string token = order("diamond60");
  EXPECT_EQ(finish(token)["error_code"].whole(), 1827);
  EXPECT_EQ(gained(), 0);

  ASSERT_TRUE(game.pull("paid " + token));
  // A repeated finish gives the same answer but credits nothing more: 60 and the first purchase's
  // bonus of 60 make 120.
  for (int time = 0; time < 2; ++time) EXPECT_EQ(finish(token)["recharge"]["payment_diamond_added"].whole(), 60);
  EXPECT_EQ(gained(), 120);
  buy("diamond60");
  EXPECT_EQ(gained(), 180) << "only the first purchase has a bonus";
}

TEST_F(StoreTest, OldOrdersAreForgottenUnlessTheyAreOwed) {
  const std::string cancelled = order("diamond60"), owed = order("diamond60");
  // Makes the store's answer lag: the first finish below still gets 1827 although the order is
  // paid, and the second succeeds.
  game.pull("pending 1");
  game.pull("paid " + owed);
  game.pull("pass " + std::to_string(100 * kDay));
  // Old orders are cleared when a new one is begun. The unpaid one goes; the paid one stays
  // however old it is, because its diamonds are still due.
  order("diamond60");
  EXPECT_FALSE(commander["orders"][cancelled].exists());
  EXPECT_EQ(finish(owed)["error_code"].whole(), 1827);
  EXPECT_FALSE(isRefusal(finish(owed)));
}

TEST_F(StoreTest, WhatTheStoreTellsIsCreditedAtOnceOrAtTheNextLoginAndCountsFromItsOrder) {
  const std::string token = order("diamond60"), late = order("diamond300");
  const int64_t ordered = worldTime();
  const auto logIn = [&] { commander.did(Deed::kLoggedIn); };
  game.pull("pass 345600");
  // The report alone credits the order, with no finish from the client. The finish and the login
  // after it must not add to the 120.
  game.pull("paid " + token);
  EXPECT_EQ(gained(), 120) << "on whichever device he plays now";
  EXPECT_FALSE(isRefusal(finish(token))) << "the one on which he paid asks for it all the same";
  logIn();
  EXPECT_EQ(gained(), 120);
  // The purchase counts from the second in which the order was begun, not from its payment four
  // days later, so one second further on it is no longer included.
  EXPECT_EQ(recharge::diamondsBought(commander, ordered), 60);
  EXPECT_EQ(recharge::diamondsBought(commander, ordered + 1), 0);

  // With an answer pending the report credits nothing, and the logins have to fetch it. Then 300
  // and a first bonus of 300 bring 120 to 720.
  game.pull("pending 1");
  game.pull("paid " + late);
  EXPECT_EQ(gained(), 120);
  logIn();
  logIn();
  EXPECT_EQ(gained(), 720);
}

TEST_F(StoreTest, AReceiptIsCreditedOnceWhoeverShowsItAndWithWhicheverOrder) {
  const auto json = [](const char* text) { return Value::parse(text).value(); };
  const auto show = [&](Commander& who, const std::string& token, const Value& receipt) {
    const Value p = Value::record({{"token", token}, {"data", receipt}});
    return !isRefusal(game.call(who, "payment.beginAppstorePayCheck", p));
  };
  const std::string token = order("diamond60");
  // None of these is a receipt for a product on sale: they are empty, of the wrong kind, without
  // the fields, or name an unknown product.
  for (const Value& none : {Value(), Value(7), Value("7"), Value(""), Value("receipt"), json("{}"), json("[1]"),
                            json(R"({"receipt": "a", "product": "moon"})")})
    EXPECT_FALSE(show(commander, token, none)) << none.json();

  const char* first = R"({"receipt": "a", "product": "diamond60"})";
  for (const int time : {1, 2}) {
    EXPECT_TRUE(show(commander, token, first)) << "the first reply may be lost";
    EXPECT_EQ(gained(), 120) << time;
  }
  // The order is already used, but a new receipt stands for a purchase of its own, so it brings 60
  // more, now without the bonus.
  EXPECT_TRUE(show(commander, token, R"({"receipt": "b", "product": "diamond60"})"));
  EXPECT_EQ(gained(), 180) << "the order was credited by another receipt";
  // The product on the receipt decides, not the one ordered: 300 and its own first bonus make 180
  // + 600 = 780.
  EXPECT_TRUE(show(commander, token, R"({"receipt": "c", "product": "diamond300"})"));
  EXPECT_EQ(gained(), 780) << "it names another product";

  const std::string told = order("diamond60");
  ASSERT_TRUE(game.pull("paid " + told));
  // The report has already added 60, giving 840. Receipt d is taken as proof of that payment and
  // adds nothing; e cannot be the same one and brings 60.
  for (const auto& [receipt, all] : {std::pair(R"({"receipt": "d", "product": "diamond60"})", 840),
                                     {R"({"receipt": "e", "product": "diamond60"})", 900}}) {
    EXPECT_TRUE(show(commander, told, receipt));
    EXPECT_EQ(gained(), all) << "the first is for the payment that the store has told of itself";
  }

  // Receipt a in other clothes: reordered, with another field, or wrapped in a reply. It is known
  // by its content, so a fresh order does not help, nor does another commander.
  for (const Value& again : {Value(first), Value(R"( {"product":"diamond60" ,"receipt":"a"} )"),
                             json(R"({"receipt": "a", "product": "diamond60", "more": 1})"),
                             json(R"({"status": true, "data": "{\"receipt\":\"a\",\"product\":\"diamond60\"}"})")})
    EXPECT_FALSE(show(commander, order("diamond60"), again)) << again.json();
  Commander& other = game.enlist();
  const Value begun = game.call(other, "Payment.begin", Value::record({{"product_id", "diamond60"}}));
  EXPECT_FALSE(show(other, begun["token"].text(), first));
}

TEST_F(StoreTest, VipAwardsAreForLevelsHeldAndNotTwice) {
  const auto draws = [&](const char* method, int level) { return !isRefusal(ask(method, "vip_level", level)); };
  commander["recharge"]["vip_level"] = 2;
  for (const char* method : {"recharge.drawGiftAward", "recharge.drawDailyAward"}) {
    // Neither level 0 nor one above the commander's 2 has an award to draw.
    EXPECT_FALSE(draws(method, 0) || draws(method, 3)) << method;
    EXPECT_TRUE(draws(method, 2)) << method;
    EXPECT_FALSE(draws(method, 2)) << method;
  }
  // A new day renews the daily award, while the gift of a level is drawn once for good.
  game.pull("pass 86400");
  EXPECT_FALSE(draws("recharge.drawGiftAward", 2));
  EXPECT_TRUE(draws("recharge.drawDailyAward", 2));
}

TEST_F(StoreTest, AMonthCardPaysOnceOnEachOfItsDays) {
  const Value claim = Value::record({{"activity_name", "month_card"}, {"id", 1}});
  buy("vodoradov");
  // A second card lengthens the first: 30 + 30 days. It does not pay double on the same day.
  buy("vodoradov");
  int paid = 0;
  // Two taps on each of 62 days make 124 claims. One a day succeeds for 60 days; the second taps
  // and the last two days bring nothing.
  for (int day = 0; day < 62; ++day, game.pull("pass 86400"))
    for (int tap = 0; tap < 2; ++tap) paid += !isRefusal(game.call(commander, "Activity.getaward", claim));
  EXPECT_EQ(paid, 60);
  EXPECT_EQ(ask("Activity.getInfo", "activity_name", "month_card")["activity_info"]["1"]["status"].whole(), 1);
}

TEST_F(StoreTest, AGiftCodeServesOnce) {
  // Capitals make no difference, so the second spelling is the same code again and the 100
  // diamonds come once.
  for (const char* code : {"welcome", "WELCOME", "nonsense", ""}) ask("cdkey.exchange_cdkey", "cdkey", code);
  EXPECT_EQ(gained(), 100);
}
}  // namespace
