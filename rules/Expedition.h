// What client and server share about the expedition.
#pragma once
#include <algorithm>
#include <cstdint>

namespace Expedition {

inline constexpr int kFormation = 2;  // the expedition's formation: its `type` in the request formation.lineup

// The encouragements that whisky buys; requests name them by these numbers as `type`. All are in percent, only morale
// is in points.
enum Encouragement { Attack = 1, Defense, Blood, Crit, BloodRecovery, MoraleRecovery };
inline constexpr int kEncouragements = MoraleRecovery;

// The price of whisky in diamonds. It rises by one with each purchase of the day, up to a limit.
inline constexpr int64_t kWhiskyOfAPurchase = 100, kHighestWhiskyPrice = 25;
inline int64_t whiskyPrice(int64_t purchases) { return std::clamp<int64_t>(purchases, 0, kHighestWhiskyPrice - 1) + 1; }

// Diamonds for reviving a tank of so many stars: from 2, white, to 7, red.
inline int64_t getDiamondByQuality(int64_t star) {
  constexpr int64_t prices[] = {5, 20, 50, 100, 100};
  return star >= 3 && star <= 7 ? prices[star - 3] : 0;
}

}  // namespace Expedition
