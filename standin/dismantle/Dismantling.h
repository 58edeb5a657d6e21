// What others hear of dismantling.
#pragma once
#include <string_view>

namespace dismantle {

// Deeds, one for each piece, with its record as it was.
inline constexpr std::string_view kDismantledTank = "dismantled a tank";
inline constexpr std::string_view kDismantledGear = "dismantled gear";

}  // namespace dismantle
