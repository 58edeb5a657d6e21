#pragma once
#include <string_view>

namespace supply {

inline constexpr std::string_view kTookSupply = "took a supply";  // a deed

}  // namespace supply
