// How the commander's energy comes back. The server and the client reckon it alike.
#pragma once
#include <algorithm>
#include <cstdint>

constexpr int64_t kEnergyPeriod = 240;  // seconds for one point
constexpr int64_t kEnergyLimit = 190;   // without VIP privileges

// `energy` is what it was at `uptime`. What lies above the limit stays, but nothing grows there.
inline int64_t energyAt(int64_t now, int64_t energy, int64_t uptime, int64_t limit) {
  if (energy > limit) return energy;
  const int64_t passed = std::max<int64_t>(0, now - std::max<int64_t>(0, uptime));
  return std::min(limit, energy + passed / kEnergyPeriod);
}
