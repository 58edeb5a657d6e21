#pragma once
#include "core/Http.h"

namespace shop::ShopService {

void propsList(const Answer& answer);  // fetches the present prices
// Credits the goods, without showing them. `consume` of the reply tells what was paid.
void buyProp(int64_t id, int64_t num, const Answer& answer);
// By its row in shop_tank. Puts the tank into the garage, without showing it.
void exchangeTank(int64_t id, const Answer& answer);

}  // namespace shop::ShopService
