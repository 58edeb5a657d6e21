// The six positions in which tanks stand for a battle: "p_1" to "p_6".
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

// The commander's level at which each position opens.
inline constexpr std::array kPositionLevels = {1, 1, 3, 6, 10, 15};

// What a formation holds for a position without a tank. For all others it holds the tank's unique id.
inline constexpr int64_t kLocked = -1, kEmpty = 0;

// Positions count from 1; the first three are the front row.
inline constexpr int kPositions = kPositionLevels.size();
inline std::string positionKey(int position) { return "p_" + std::to_string(position); }
inline int positionOf(std::string_view key) {  // 0 if the key is no position's
  for (int position = 1; position <= kPositions; ++position)
    if (key == positionKey(position)) return position;
  return 0;
}

// What formation.lineup is asked for: which formation (`type`), and what to do in it (`lineup_type`).
inline constexpr int kMainFormation = 1;
namespace LineupType {
inline constexpr int PUT = 1;       // on the position `param1` the tank `param2`, from outside the formation
inline constexpr int EXCHANGE = 2;  // what stands on the two positions; one may be empty
}  // namespace LineupType
