// The item shop and the tank shop. Some items cost more with each purchase, until the next day.
#include "rules/AwardType.h"
#include "rules/Shop.h"
#include "rules/Usable.h"
#include "standin/Game.h"
#include "standin/Tables.h"
#include "standin/shop/Shop.h"

namespace shop {
namespace {
// Goods are on sale only if the award they turn into is usable, which is tried with a single
// piece. The price list, the holdings and the purchase all ask this, so nothing is listed that
// buyGoods would refuse as unknown.
bool isSold(const Value& goods) { return goods.exists() && isUsable(Shop::goodsOf(goods, 1)); }
// The key of the daily purchase counter. Listing and buying must build it alike, or the price
// shown would differ from the price charged.
std::string counterOf(const std::string& id) { return "shop goods " + id; }

// The price of the next piece after `bought` pieces today. With `number` 10 and `increase` 5, the
// first costs 10 and the third 10 + 2 * 5 = 20.
int64_t priceOf(const Value& goods, int64_t bought) {
  return goods["number"].whole() + bought * goods["increase"].whole();
}

// Takes the payment and returns the record of it for the reply, so calling it twice would charge
// twice.
Value consume(Commander& commander, int currency, int64_t cost) {
  commander.pay(currency, cost);
  return Value::record({{"type", table("currency")[currency]["key"]}, {"num", cost}});
}

Value listPrices(Commander& commander, const Value&) {
  Value list = Value::list();
  for (const auto& [id, goods] : table("shop_props").fields())
    if (isSold(goods)) list.add(Value::record({{id, priceOf(goods, commander.today(counterOf(id)))}}));
  return Value::record({{"list", list}});
}

void tellHoldings(Commander& commander, Value& held) {
  for (const auto& [id, goods] : table("shop_props").fields())
    if (isSold(goods)) held["prices of the shop"][id] = priceOf(goods, commander.today(counterOf(id)));
}

Value buyGoods(const Game& game, Commander& commander, const std::string& id, int64_t count) {
  const Value& goods = table("shop_props")[id];
  if (!isSold(goods)) return game.refuse(Refusal::kNoSuchGoods);
  // The limit holds for one purchase, not for the day: the pieces bought earlier today raise the
  // price but aren't counted here.
  if (count < 1 || count > goods["max_buy_limit"].whole())
    return game.refuse("You can't buy that many at once.", "超出单次购买上限。");
  if (commander["recharge"]["vip_level"].whole() < goods["vip_limit"].whole()) return game.refuse(Refusal::kVipTooLow);

  // Must be read before countToday raises the counter, because the sum and `next_consume` both add
  // the new pieces themselves. With prices of 10 + 5 for each piece bought, 2 bought before and 3
  // now, the cost is 20 + 25 + 30 = 75, and the next piece costs 35.
  const int64_t before = commander.today(counterOf(id));
  int64_t cost = 0;
  for (int64_t number = 0; number < count; ++number) cost += priceOf(goods, before + number);
  commander.countToday(counterOf(id), count);
  const Value bought = Shop::goodsOf(goods, count);
  // The entries of a braced list are evaluated from left to right, so the payment comes before the
  // goods are received. Moving these calls into ordinary function arguments would lose that order.
  const Value reply = Value::record({{"consume", consume(commander, Shop::currencyOfGoods(goods), cost)},
                                     {"award", commander.receive(Value::list({bought}))},
                                     {"next_consume", priceOf(goods, before + count)}});
  commander.did(kBoughtGoods, count, bought);
  return reply;
}

Value buyTank(const Game& game, Commander& commander, const std::string& id) {
  const Value& offer = table("shop_tank")[id];
  if (!offer.exists()) return game.refuse(Refusal::kNoSuchGoods);
  // A tank has a fixed price, without a daily counter, and is sold one at a time. As with goods,
  // the braced list makes the payment come first.
  const Value reply =
      Value::record({{"consume", consume(commander, Shop::currencyOfTank(offer), offer["number"].whole())},
                     {"award", commander.receive(AwardType::TANK, offer["tank_id"].whole(), 1)}});
  commander.did(kBoughtTank, 1, Value::record({{"tank_id", offer["tank_id"]}}));
  return reply;
}
}  // namespace

void install(Game& game) {
  game.onMethod("shop.propsList", listPrices);
  game.onRecord("holdings", tellHoldings);
  game.onMethod("shop.propsShop", [&game](Commander& commander, const Value& p) {
    return buyGoods(game, commander, p["id"].text(), p["num"].whole());
  });
  game.onMethod("shop.tankShop",
                [&game](Commander& commander, const Value& p) { return buyTank(game, commander, p["id"].text()); });
}

}  // namespace shop
