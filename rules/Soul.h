// Souls. Each is of one of eight types, and raises that type's attribute of the tank on which it is mounted.
#pragma once
#include <algorithm>
#include <map>

#include "base/Value.h"
#include "rules/TankBonus.h"

namespace Soul {

enum Type { Morale = 1, Wear, AntiWear, Blood, Dodge, Crit, CritHurt, DisarmAnti };

// The column of soul_level that holds the values for a type.
inline const char* columnOf(int64_t type) {
  constexpr const char* kColumns[] = {"morale",     "wear",      "anti_wear", "blood_rate",
                                      "dodge_rate", "crit_rate", "crit_hurt", "disarm_anti_rate"};
  return kColumns[std::clamp<int64_t>(type, Morale, DisarmAnti) - 1];
}
inline bool isPerMille(int64_t type) { return type >= Blood; }

using Sums = std::map<int64_t, double>;  // the values of one tank's souls, by type

// What a tank's souls add to it. Morale is left out, for it counts only in fights.
inline TankBonus bonusOf(Sums sums) {
  return {.bloodFactor = 1 + sums[Blood] / 1000,
          .wear = sums[Wear],
          .antiWear = sums[AntiWear],
          .crit = sums[Crit],
          .dodge = sums[Dodge],
          .critHurt = sums[CritHurt],
          .disarmAnti = sums[DisarmAnti]};
}

}  // namespace Soul
