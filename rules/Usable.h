// Whether the game has a use for an award. Alloys, souls and the material for advancement have none yet, for they lack
// screens. A player who is given some keeps them, but the shops leave them out.
#pragma once
#include <algorithm>

#include "base/Value.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"

inline bool isUsable(const Value& award) {
  using namespace AwardType;
  constexpr int kUseless[] = {ALLOY_1, ALLOY_2, ALLOY_3, ADVANCE_MATERAIL, TYPE_SOUL, TYPE_SOUL_FRAGMENT};
  constexpr int kTheirBoxes[] = {18, 19, 20, 21, 22, 26, 31, 32, 33, 71};  // boxes of useless goods, by their item ids
  if (award["type"].whole() == STORAGE) return std::ranges::count(kTheirBoxes, award["id"].whole()) == 0;
  return std::ranges::count(kUseless, award["type"].whole()) == 0;
}
