// What attempts on the soul road cost, in diamonds.
#pragma once
#include <algorithm>
#include <cstdint>

namespace SoulRoad {

constexpr int64_t priceOf(int64_t purchaseOfTheDay) { return 2 * std::min<int64_t>(purchaseOfTheDay, 10); }

}  // namespace SoulRoad
