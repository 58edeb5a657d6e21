// The four posts of a clan: the number 1 is the highest, 51 the lowest. And the rights that hang on them.
#pragma once
#include <cstdint>

namespace Legion {
// Only the lowest post can have several holders.
inline constexpr int64_t kCommander = 1, kDeputy = 2, kChiefOfStaff = 3, kPrivate = 51;

constexpr bool canAudit(int64_t post) { return post <= kChiefOfStaff; }  // may decide on applications to join
constexpr bool canModify(int64_t post) { return post <= kDeputy; }       // may change the clan's notice
constexpr bool canKick(int64_t post, int64_t other) {
  return post == kCommander ? other != kCommander : post == kDeputy && other > kChiefOfStaff;
}

inline constexpr int64_t kMostMembers = 50, kFoundingPrice = 100;  // the price is in diamonds
inline constexpr int64_t FARM_MAX_NUM = 50;                        // harvests of a clan in a day
// How a banquet begins: early, for diamonds, or with all its seats taken.
inline constexpr int B_P_FORCED_TYPE = 1, B_P_NORMAL_TYPE = 2;

inline constexpr int kInNoClan = 4301;  // the error code for what only members may do
}  // namespace Legion
