// The deeds of the shops, with the fields of their details.
#pragma once
#include <string_view>

namespace shop {

inline constexpr std::string_view kBoughtGoods = "bought goods";  // `count` of the award `type` and `id`
inline constexpr std::string_view kBoughtTank = "bought a tank";  // `tank_id`

}  // namespace shop
