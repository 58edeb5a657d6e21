/*
 * Sells the goods of a table and limits how many a commander gets in a day. addShop hooks a shop
 * into the game: its stock goes into the holdings record, one method tells the stock, another
 * exchanges. No stock is stored; each call works it out from the table and the commander's
 * counters of the day.
 */
#include "standin/exchange/Shop.h"

#include "rules/Usable.h"
#include "standin/Tables.h"

namespace exchange {

namespace {
constexpr int64_t kPlenty = 999;

// The table's name keeps goods with equal ids in two shops from sharing a counter.
std::string counterOf(const Shop& shop, const Value& goods) { return shop.table + (" " + goods["id"].text()); }

int64_t remainOf(const Shop& shop, const Commander& commander, const Value& goods) {
  // Unlimited goods are counted too, but their stock stays at kPlenty and so never sells out.
  if (goods["purchase_type"].whole() == 0 || goods["arg"].whole() == 0) return kPlenty;
  return std::max<int64_t>(goods["arg"].whole() - commander.today(counterOf(shop, goods)), 0);
}

Value stockOf(const Shop& shop, const Commander& commander) {
  Value stock = Value::list();
  for (const auto& [id, goods] : table(shop.table).fields())
    if (isUsable(goods["award"][0]))
      stock.add(Value::record({{"id", goods["id"]}, {"remain_times", remainOf(shop, commander, goods)}}));
  return stock;
}
}  // namespace

void addShop(Game& game, const Shop& shop) {
  // The handlers outlive this call, so each holds its own copy of the shop.
  game.onRecord("holdings", [shop](Commander& commander, Value& held) {
    for (const Value& goods : stockOf(shop, commander).items())
      held[std::string("stock of ") + shop.table][goods["id"].text()] = goods["remain_times"];
  });
  game.onMethod(shop.stockMethod, [shop](Commander& commander, const Value&) {
    return Value::record({{"shopInfo", stockOf(shop, commander)}});
  });
  game.onMethod(shop.exchangeMethod, [&game, shop](Commander& commander, const Value& p) {
    const Value& goods = table(shop.table)[p["id"].text()];
    if (!goods.exists() || !isUsable(goods["award"][0])) return game.refuse(Refusal::kNoSuchGoods);
    // Both refusals come before the payment, so they cost nothing.
    if (remainOf(shop, commander, goods) == 0) return game.refuse(Refusal::kSoldOut);
    commander.pay(shop.currency, goods["cost"].whole());
    commander.countToday(counterOf(shop, goods));
    const Value award = commander.receive(goods["award"]);
    // Taken after countToday, so the client sees the lowered stock.
    return Value::record({{"award", award}, {"shopInfo", stockOf(shop, commander)}});
  });
}

}  // namespace exchange
