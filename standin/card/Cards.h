// The deeds of card extraction.
#pragma once
#include <string_view>

namespace card {

// So many, 1 or 10. `side` is 1 where recruit orders pay and 2 where diamonds do; `is_free` tells a free draw.
inline constexpr std::string_view kDrewCards = "drew cards";

}  // namespace card
