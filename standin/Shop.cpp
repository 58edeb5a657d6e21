// The item shop. Some prices rise with each purchase and fall back the next day.
#include "standin/Clock.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
constexpr int kItem = 1;
// A goods row's `currency_type`, less 1, is the index into this list and into kNames, so both must
// keep the same order.
constexpr int kCurrencies[] = {AwardType::DIAMOND, AwardType::SILVER, AwardType::BLUE_IRON, AwardType::PURPLE_IRON};
constexpr const char* kNames[] = {"diamond", "silver", "blue_iron", "purple_iron"};

int64_t today() { return worldTime() / 86400; }

// A count from a former day reads as 0 but stays stored until noteBought replaces it, so merely
// showing prices writes nothing.
int64_t boughtToday(const Commander& commander, const std::string& id) {
  const Value& shop = commander["shop"];
  return shop["day"].whole() == today() ? shop["bought"][id].whole() : 0;
}

int64_t priceOf(const Value& goods, int64_t bought) {
  return goods["number"].whole() + bought * goods["increase"].whole();
}

// The first purchase of a new day replaces the whole record, which drops the former counts of the
// other goods too.
void noteBought(Commander& commander, const std::string& id, int64_t count) {
  const int64_t bought = boughtToday(commander, id);
  if (commander["shop"]["day"].whole() != today())
    commander["shop"] = Value::record({{"day", today()}, {"bought", Value::record()}});
  commander["shop"]["bought"][id] = bought + count;
}
}  // namespace

void installShop(Game& game) {
  // Each entry is a record with one field, from the goods' id to the price of this commander's
  // next piece.
  game.onMethod("shop.propsList", [](Commander& commander, const Value&) {
    Value list = Value::list();
    for (const auto& [id, goods] : table("shop_props").fields())
      list.add(Value::record({{id, priceOf(goods, boughtToday(commander, id))}}));
    return Value::record({{"list", list}});
  });
  game.onMethod("shop.propsShop", [&game](Commander& commander, const Value& p) {
    const std::string id = p["id"].text();
    const Value& goods = table("shop_props")[id];
    const int64_t count = p["num"].whole(), before = boughtToday(commander, id);
    if (count < 1 || count > goods["max_buy_limit"].whole())
      return game.refuse("You can't buy that many at once.", "超出单次购买上限。");
    if (commander["recharge"]["vip_level"].whole() < goods["vip_limit"].whole())
      return game.refuse("Your VIP level is too low.", "VIP等级不足。");

    // Each piece has its own price. With `number` 10, `increase` 5 and two bought earlier today,
    // three more cost 20 + 25 + 30 = 75, and `next_consume` is then 35.
    int64_t cost = 0;
    for (int64_t number = 0; number < count; ++number) cost += priceOf(goods, before + number);
    const int64_t currency = goods["currency_type"].whole() - 1;
    // Should this throw, neither the count nor the goods have changed yet.
    commander.pay(kCurrencies[currency], cost);
    noteBought(commander, id, count);
    const int type = goods["shop_type"].whole() == kItem ? AwardType::STORAGE : AwardType::EQUIP;
    const Value award = Value::record({{"type", type}, {"id", goods["shop_id"]}, {"num", count}});
    return Value::record({{"award", commander.receive(Value::list({award}))},
                          {"next_consume", priceOf(goods, before + count)},
                          {"consume", Value::record({{"type", kNames[currency]}, {"num", cost}})}});
  });
}
