// What client and server both know of the expedition.
#pragma once
#include <algorithm>
#include <cstdint>

namespace Expedition {

inline constexpr int kFormation = 2;  // its `type` in formation.lineup

// What whisky buys, as `type` counts it. All are percent, but for the points of morale.
enum Encouragement { Attack = 1, Defense, Blood, Crit, BloodRecovery, MoraleRecovery };
inline constexpr int kEncouragements = MoraleRecovery;

// Each purchase of a day costs a diamond more than the last, up to a limit.
inline constexpr int64_t kWhiskyOfAPurchase = 100, kHighestWhiskyPrice = 25;
inline int64_t whiskyPrice(int64_t purchases) { return std::clamp<int64_t>(purchases, 0, kHighestWhiskyPrice - 1) + 1; }

// Diamonds for reviving a tank of so many stars: from 2, white, to 7, red.
inline int64_t getDiamondByQuality(int64_t star) {
  constexpr int64_t prices[] = {5, 20, 50, 100, 100};
  return star >= 3 && star <= 7 ? prices[star - 3] : 0;
}

}  // namespace Expedition
