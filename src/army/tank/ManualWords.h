// Words for the bonuses and the stars of the tank manual.
#pragma once
#include <string>

#include "rules/Manual.h"

namespace tank {

// Words for a bonus: its name, its amount, or both. Empty for a bonus of the type None.
std::string nameOf(const ManualBonus& bonus);    // "Critical Chance"
std::string amountOf(const ManualBonus& bonus);  // "+1.5%"
std::string textOf(const ManualBonus& bonus);    // "Critical Chance+1.5%", "Attack+50"

std::string nameOfStar(int64_t star);  // how many stars an achievement has, in words: "Not Reached", "1 Star"

}  // namespace tank
