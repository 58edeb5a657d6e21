// The training grounds: the experience that a tank needs to rise, and what slots, rushes and cards cost and give.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <string>

#include "base/Value.h"
#include "rules/AwardType.h"

namespace Training {

// --- Slots, counted from 1

inline constexpr int kSlots = 7;
inline constexpr int kClosed = -1, kFree = 0, kTraining = 1;  // a slot's `status`
inline constexpr std::array<int64_t, kSlots> kUnlockCosts{0, 0, 50, 100, 200, 200, 200};

inline std::string positionOf(int slot) { return "p_" + std::to_string(slot); }
inline int slotAt(const std::string& position) {  // 0 if the text names no slot
  for (int slot = 1; slot <= kSlots; ++slot)
    if (position == positionOf(slot)) return slot;
  return 0;
}

// By a slot's class, counted from 1: the experience that it gives in percent, and the diamonds for the next class.
inline constexpr int kBestClass = 5;
inline constexpr std::array<int64_t, kBestClass> kPercents{100, 150, 225, 300, 400};
inline constexpr std::array<int64_t, kBestClass - 1> kUpgradeCosts{50, 100, 200, 300};

// --- Trainings, of the types 1 to 4

inline constexpr int kTypes = 4;
inline int currencyOf(int type) { return type <= 2 ? AwardType::SILVER : AwardType::DIAMOND; }
inline int64_t feeOf(int type, int64_t base, int64_t commanderLevel) {
  return currencyOf(type) == AwardType::SILVER ? base * commanderLevel : base;
}

// The experience that a whole training gives, by its hours and its currency. It grows with the commander's level: from
// level 20 on faster than that level, and from level 30 on faster still. For a tank needs ever more experience to rise,
// and after each refit it climbs again from level 1. With less it would fall ever further behind its commander.
inline constexpr std::array<int64_t, kTypes> kHours{8, 24, 8, 24}, kGenerosity{100, 100, 125, 150};
inline int64_t expOf(int type, int64_t slotClass, int64_t commanderLevel) {
  int64_t anHour = 325 * commanderLevel;
  for (const int64_t steeperFrom : {20, 30}) anHour = anHour * std::max(commanderLevel, steeperFrom) / steeperFrom;
  return kHours[type - 1] * anHour * kPercents[slotClass - 1] / 100 * kGenerosity[type - 1] / 100;
}

// How much of a training's experience has been earned by now.
inline int64_t earnedOf(int64_t exp, int64_t start, int64_t end, int64_t now) {
  if (now >= end) return exp;
  return now <= start ? 0 : Value(double(exp) * (double(now) - start) / (double(end) - start)).whole();
}

// --- Rushes, which buy a tank experience for diamonds, and experience cards

inline int64_t rushCostAfter(int64_t rushes) { return std::clamp<int64_t>(rushes, 0, 24) + 1; }
inline int64_t rushExpAt(int64_t tankLevel) { return tankLevel * 650; }

inline constexpr int64_t kCardExp = 500;
inline constexpr std::array<int64_t, 4> kCardPacks{1, 5, 50, 500};  // how many cards the options 1 to 4 use up

// --- Levels

inline int64_t upgradeExp(int64_t level) {  // from this level to the next
  return Value(std::floor(30 * std::pow(double(level) + 1, 2.25) + 0.5)).whole();
}

// The highest level that a tank can have now: no higher than its commander's, nor past its next refit. `nextReform` is
// the row of tank_reform for that, or empty.
inline int64_t levelCap(int64_t commanderLevel, const Value& nextReform) {
  constexpr int64_t beyondAnybody = 1000;
  return std::min({commanderLevel, nextReform["level"].whole(commanderLevel), beyondAnybody});
}

// Whether it is its next refit that holds the tank at this cap, and not its commander's level.
inline bool isCappedByRefit(int64_t cap, const Value& nextReform) { return nextReform["level"].whole() == cap; }

struct Progress {
  int64_t level, exp;  // `exp` is counted within that level

  int64_t roomBelow(int64_t cap) const {
    int64_t room = -exp;
    for (int64_t step = std::max<int64_t>(level, 1); step < cap; ++step) room += upgradeExp(step);
    return room;
  }
  // The progress after a gain. A tank at its cap keeps experience that falls short of the next level, and loses the
  // rest.
  Progress after(int64_t gain, int64_t cap) const {
    Progress next{std::max<int64_t>(level, 1), exp + gain};
    while (next.level < cap && next.exp >= upgradeExp(next.level)) next.exp -= upgradeExp(next.level++);
    next.exp = std::min(next.exp, upgradeExp(next.level) - 1);
    return next;
  }
  int64_t gainUpTo(const Progress& later) const { return roomBelow(later.level) + later.exp; }
  int64_t lossOf(int64_t gain, int64_t cap) const { return gain - gainUpTo(after(gain, cap)); }
};

}  // namespace Training
