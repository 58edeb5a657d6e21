// What a checkpoint of the campaign costs and how it looks, by its row of the table checkpoint.
#pragma once
#include <array>
#include <string>

#include "base/Value.h"

// An elite checkpoint is the last one of its scene, and can be attacked only so many times a day.
inline bool isEliteCheckpoint(const Value& checkpoint) { return checkpoint["type"].whole() == 2; }

// The picture of the checkpoint's landscape; empty where it has none.
inline std::string checkpointPicture(const Value& checkpoint) {
  const std::string number = checkpoint["icon"].text(), season = checkpoint["season"].text();
  if (Value(number).whole() < 1) return "";
  return "Resources/campaign/" + number + (season.empty() ? "" : "_" + season) + ".jpg";
}

// The energy for an attack, and for each run of a raid, which repeats a won checkpoint without a fight.
inline int64_t checkpointEnergy(const Value& checkpoint) { return isEliteCheckpoint(checkpoint) ? 15 : 5; }

inline constexpr std::array<int, 3> kRaidRuns{1, 5, 10};
