// The price of a supply that isn't free.
#pragma once
#include <algorithm>
#include <cstdint>

namespace Supply {
inline int64_t priceAfter(int64_t bought) { return std::min<int64_t>(bought + 1, 25); }  // in diamonds
}  // namespace Supply
