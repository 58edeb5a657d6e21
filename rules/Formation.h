// The six positions in which tanks stand for a battle: "p_1" to "p_6".
#pragma once
#include <array>

// The commander's level at which each of them opens.
inline constexpr std::array kPositionLevels = {1, 1, 3, 6, 10, 15};
