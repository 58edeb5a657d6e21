#pragma once
#include "core/Http.h"

namespace shop::ShopService {

void propsList(const Answer& answer);  // fetches the present prices
// Buys `num` of the goods in the item shop with this ShopPropEntity::id, and credits them without showing them. The
// reply's `consume` tells what was paid.
void buyProp(int64_t id, int64_t num, const Answer& answer);
// Buys a tank; `id` is its row in the table shop_tank. The tank comes into the garage, without being shown.
void exchangeTank(int64_t id, const Answer& answer);

}  // namespace shop::ShopService
