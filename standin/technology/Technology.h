// A commander's technologies lie in commander["technology"], by their ids; each has `id`, `level` and
// `current_level_exp`. Newcomers and the computer's commanders have none.
#pragma once
#include <string_view>

#include "standin/Commander.h"

namespace technology {

// Deeds, each with the technology's `id` and the `level` that it has now.
inline constexpr std::string_view kActivated = "activated a technology";
inline constexpr std::string_view kResearched = "researched a technology";  // whether it rose by that or not

Value levelsOf(const Commander& commander);  // by id, as others are told of them

}  // namespace technology
