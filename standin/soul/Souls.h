// A commander's souls. They lie in commander["soul"], by their unique ids; there each has `soul_id`, `level`, and while
// it is mounted `tank_unique_id` and its slot as `pos`.
#pragma once
#include <string_view>

#include "rules/Soul.h"
#include "standin/Commander.h"

namespace soul {

inline constexpr std::string_view kMounted = "mounted a soul";       // `soul_id`
inline constexpr std::string_view kUpgraded = "upgraded a soul";     // `soul_id`, to its `level`
inline constexpr std::string_view kDismantled = "dismantled souls";  // so many

Value soulsOn(const Commander& owner, int64_t tankUid);  // their records, by "p_1" to "p_8"
Soul::Sums sumsOf(const Commander& owner, int64_t tankUid);
int moraleOf(const Commander& owner, int64_t tankUid);  // whole points that they add at the start of a fight

}  // namespace soul
