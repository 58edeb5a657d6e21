// What others hear of formations.
#pragma once
#include <string_view>

namespace garage {

// A tank was put on a position of the main formation: `unique_id`, and `replaced`, the one that has left it, or 0.
// The reply tells both tanks as they are after this deed. Whoever moves gear adds `equip` to the commander's news.
inline constexpr std::string_view kPutTank = "put a tank into the formation";

}  // namespace garage
