/*
 * Looks up the words for manual bonuses and stars in tables of text ids, and puts a bonus's name
 * and amount together.
 */
#include "tank/ManualWords.h"

#include <algorithm>

#include "core/TextUtil.h"

namespace tank {

namespace {
// The names of bonuses, by the bonus's type, which counts from 1.
constexpr TextId kBonusNames[ManualBonus::kLast] = {3008_text, 3009_text, 3010_text, 3011_text, 3012_text,
                                                    1033_text, 1034_text, 1035_text, 1036_text, 1037_text};
constexpr TextId kStarNames[] = {1038_text, 1039_text, 1040_text, 1041_text, 1042_text, 1043_text, 1044_text};
}  // namespace

// Type 1 reads entry 0, so a type must not be greater than `kLast`.
std::string nameOf(const ManualBonus& bonus) { return bonus.type ? text(kBonusNames[bonus.type - 1]) : ""; }

std::string amountOf(const ManualBonus& bonus) {
  if (!bonus.type) return "";
  // An amount of 50 per mille is shown as 5 percent; other amounts are shown as they are.
  return "+" + (bonus.isPerMille() ? numberText(bonus.amount / 10) + "%" : numberText(bonus.amount));
}

std::string textOf(const ManualBonus& bonus) { return nameOf(bonus) + amountOf(bonus); }

std::string nameOfStar(int64_t star) {
  // A negative count takes the first name, and 9 takes the last one, entry 6.
  return text(kStarNames[std::clamp<int64_t>(star, 0, std::ssize(kStarNames) - 1)]);
}

}  // namespace tank
