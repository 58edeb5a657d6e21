// The arena's figures that client and server share.
#pragma once
#include <cstdint>

namespace Arena {
inline constexpr int64_t kAttemptPrice = 20;  // diamonds
inline constexpr int64_t kWinsForBox = 5;     // in a day
}  // namespace Arena
