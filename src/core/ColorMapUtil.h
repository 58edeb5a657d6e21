// What colours mean: the quality of tanks, gear and items, and whether a number has risen or fallen.
#pragma once
#include <optional>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace ColorMapUtil {

Color qualityMapColor(const Value& quality);                      // white for a quality without a colour
std::optional<Color> qualityMapColorFor3b(const Value& quality);  // nothing for qualities other than 1 to 6

inline constexpr Color GAIN{46, 167, 14}, LOSS{255, 0, 56};
inline constexpr Color SOFT_GREEN{120, 220, 90};  // for green words that mean neither a gain nor a quality

}  // namespace ColorMapUtil
