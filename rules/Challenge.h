// What the modes of the battle room ask of a commander.
#pragma once
#include <cstdint>

namespace Challenge {
inline constexpr int64_t kTriplePrice = 60;          // diamonds, for three times the prize of a classic battle
inline constexpr int64_t kWinsForInvasionChest = 3;  // wins over invaders in one day
}  // namespace Challenge
