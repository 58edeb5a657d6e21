// What colours mean: the quality of tanks, gear and items, and whether a number has risen or fallen.
#pragma once
#include <optional>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace ColorMapUtil {

Color qualityMapColor(const Value& quality);                      // white for one that has no colour of its own
std::optional<Color> qualityMapColorFor3b(const Value& quality);  // only for those of goods, 1 to 6

inline constexpr Color GAIN{46, 167, 14}, LOSS{255, 0, 56};
inline constexpr Color SOFT_GREEN{120, 220, 90};  // of all green words that have no colour of their own, as in layouts

}  // namespace ColorMapUtil
