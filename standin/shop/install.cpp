// The item shop. Some prices rise with each purchase and fall back the next day.
#include "standin/Game.h"
#include "standin/Tables.h"

namespace shop {
namespace {
constexpr int kItem = 1;
constexpr int kCurrencies[] = {AwardType::DIAMOND, AwardType::SILVER, AwardType::BLUE_IRON, AwardType::PURPLE_IRON};
constexpr const char* kNames[] = {"diamond", "silver", "blue_iron", "purple_iron"};

std::string counterOf(const std::string& id) { return "shop goods " + id; }

int64_t priceOf(const Value& goods, int64_t bought) {
  return goods["number"].whole() + bought * goods["increase"].whole();
}
}  // namespace

void install(Game& game) {
  game.onMethod("shop.propsList", [](Commander& commander, const Value&) {
    Value list = Value::list();
    for (const auto& [id, goods] : table("shop_props").fields())
      list.add(Value::record({{id, priceOf(goods, commander.today(counterOf(id)))}}));
    return Value::record({{"list", list}});
  });
  game.onMethod("shop.propsShop", [&game](Commander& commander, const Value& p) {
    const std::string id = p["id"].text();
    const Value& goods = table("shop_props")[id];
    const int64_t count = p["num"].whole(), before = commander.today(counterOf(id));
    if (count < 1 || count > goods["max_buy_limit"].whole())
      return game.refuse("You can't buy that many at once.", "超出单次购买上限。");
    if (commander["recharge"]["vip_level"].whole() < goods["vip_limit"].whole())
      return game.refuse("Your VIP level is too low.", "VIP等级不足。");

    int64_t cost = 0;
    for (int64_t number = 0; number < count; ++number) cost += priceOf(goods, before + number);
    const int64_t currency = goods["currency_type"].whole() - 1;
    commander.pay(kCurrencies[currency], cost);
    commander.countToday(counterOf(id), count);
    const int type = goods["shop_type"].whole() == kItem ? AwardType::STORAGE : AwardType::EQUIP;
    return Value::record({{"award", commander.receive(type, goods["shop_id"].whole(), count)},
                          {"next_consume", priceOf(goods, before + count)},
                          {"consume", Value::record({{"type", kNames[currency]}, {"num", cost}})}});
  });
}

}  // namespace shop
