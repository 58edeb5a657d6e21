// The deeds of the training grounds. Each tells the tank's `unique_id`.
#pragma once
#include <string_view>

namespace training {

inline constexpr std::string_view kBeganTraining = "began a training";
inline constexpr std::string_view kRushedTraining = "rushed a training";  // with diamonds
inline constexpr std::string_view kFedCards = "fed experience cards";     // so many
inline constexpr std::string_view kRaisedTank = "raised a tank";          // by so many levels, to its `level`
inline constexpr std::string_view kRefitted = "refitted a tank";

}  // namespace training
