// The figures of the mines that client and server share.
#pragma once
#include <algorithm>
#include <cstdint>

namespace Mine {

inline constexpr int kTopGrade = 5;
// A mine's output and its owner's plunder are upgraded apart, each from grade 1, at index 0, to 5. These are the output
// in percent of that at grade 1, the loot in percent of what a victim's mine exposes, and the diamonds to the next
// grade.
inline constexpr int64_t kOutputPercent[] = {100, 150, 225, 300, 400}, kPlunderPercent[] = {30, 50, 70, 90, 120},
                         kUpgradeCost[] = {100, 200, 400, 600, 0};

// A commander has up to kMostOil barrels of oil. Each plunder burns one, and every kOilPeriod seconds bring one back.
inline constexpr int64_t kMostOil = 4, kOilPeriod = 1800;
inline constexpr int kTargets = 5;
enum TargetType { Player = 1, Garrison };
enum Kind { Silver = 1, Rare };  // kinds of mines, as the log of plunders numbers them

// A commander's own mine counts whole steps of ten seconds.
inline double stored(double balance, double perSecond, int64_t seconds, double capacity) {
  return std::max(0.0, std::min(balance + perSecond * double(seconds / 10 * 10), capacity));
}
inline bool canHarvest(double stored, double capacity) { return capacity > 0 && stored / capacity > 0.1; }

// Rare mines: pages, places on a page (a lead mine takes the room of two), and the seconds until a mine is full.
inline constexpr int kPages = 10, kPlaces = 9;
inline constexpr int64_t kFillTime = 7200;
enum RareType { Normal = 1, Lead };

inline int64_t rarePerMinute(int64_t type, int64_t levelParam) {
  return levelParam * (type == Normal ? 120 : type == Lead ? 180 : 0);
}
inline int64_t rareGathered(int64_t perMinute, int64_t seconds) {
  return perMinute * std::clamp<int64_t>(seconds, 0, kFillTime) / 60;
}

}  // namespace Mine
