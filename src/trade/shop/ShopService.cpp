/*
 * Sends the shops' requests. For each, a first function brings the reply into the models, and
 * `answer` is the caller's part. Screens redraw from the models in `answer`, so they rely on the
 * first having run before.
 */
#include "shop/ShopService.h"

#include "award/AwardCommand.h"
#include "shop/PropShopModel.h"

namespace shop {
using namespace award;

void ShopService::propsList(const Answer& answer) {
  Http::ask(
      "shop.propsList", {}, [](const Value& reply) { model<PropShopModel>().updateAllConsume(reply["list"]); }, answer);
}

void ShopService::buyProp(int64_t id, int64_t num, const Answer& answer) {
  const auto take = [id](const Value& reply) {
    AwardCommand::add(reply["award"]);
    auto* goods = model<PropShopModel>().getShopPropsEntityById(id);
    // Only a positive `next_consume` replaces the price; otherwise the old one stays.
    if (const int64_t next = reply["next_consume"].whole(); goods && next > 0) goods->number = next;
  };
  Http::send("shop.propsShop", Value::record({{"id", id}, {"num", num}}), take, answer);
}

void ShopService::exchangeTank(int64_t id, const Answer& answer) {
  const auto take = [](const Value& reply) { AwardCommand::add(reply["award"]); };
  Http::send("shop.tankShop", Value::record({{"id", id}}), take, answer);
}

}  // namespace shop
