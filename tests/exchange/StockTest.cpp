/*
 * Feeds replies of a shop one after another to the stock model and checks which goods count as
 * sold out, since a reply may name just some of them.
 */
#include "exchange/ExchangeShop.h"
#include "tests/ui/TestScene.h"

namespace {
constexpr exchange::Shop kShop{.table = "arena_shop",
                               .stockMethod = "",
                               .exchangeMethod = "",
                               .currency = 0,
                               .titleUrl = "",
                               .lastPage = 1,
                               .soldOut = 1_text,
                               .tooPoor = 1_text,
                               .title = 1_text,
                               .beforeCost = 1_text,
                               .afterCost = 1_text,
                               .cancel = 1_text,
                               .confirm = 1_text};
}  // namespace

// Goods 1 to 3 are asked about after each reply. Good 3 is named by none of them and so is never
// sold out.
TEST(ExchangeStock, WhatAReplyDoesntNameKeepsItsStock) {
  startLogin("cid", "sign");
  auto& stock = model<exchange::StockModel>();
  const auto soldOutAfter = [&stock](const char* reply) {
    stock.updateGoodsList(kShop, Value::parse(reply).value());
    std::vector<int> ids;
    for (int id = 1; id <= 3; ++id)
      if (stock.isSoldOut(kShop, id)) ids.push_back(id);
    return ids;
  };
  using Ids = std::vector<int>;
  EXPECT_EQ(soldOutAfter(R"({"shopInfo": [{"id": 1, "remain_times": 0}, {"id": 2, "remain_times": 1}]})"), Ids{1});
  // The reply speaks of good 2 alone, so good 1 stays sold out from the reply before.
  EXPECT_EQ(soldOutAfter(R"({"shopInfo": [{"id": 2, "remain_times": 0}]})"), (Ids{1, 2}));
  EXPECT_EQ(soldOutAfter("{}"), (Ids{1, 2}));
  // Stock can come back: with 5 remaining, good 1 is for sale again, while good 2 keeps its 0.
  EXPECT_EQ(soldOutAfter(R"({"shopInfo": [{"id": 1, "remain_times": 5}]})"), Ids{2});
  endLogin();
}
