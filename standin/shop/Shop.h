// The deeds of the shops.
#pragma once
#include <string_view>

namespace shop {

inline constexpr std::string_view kBoughtGoods = "bought goods";  // so many of the award `type` and `id`
inline constexpr std::string_view kBoughtTank = "bought a tank";  // `tank_id`

}  // namespace shop
