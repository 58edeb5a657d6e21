// How the commander's energy grows back. Server and client both use this.
#pragma once
#include <algorithm>
#include <cstdint>

constexpr int64_t kEnergyPeriod = 240;  // seconds for one point
constexpr int64_t kEnergyLimit = 190;   // without VIP privileges

// The energy at `now`, when it was `energy` at `uptime`. Energy above the limit stays, but doesn't grow.
inline int64_t energyAt(int64_t now, int64_t energy, int64_t uptime, int64_t limit) {
  if (energy > limit) return energy;
  const int64_t passed = std::max<int64_t>(0, now - std::max<int64_t>(0, uptime));
  return std::min(limit, energy + passed / kEnergyPeriod);
}
