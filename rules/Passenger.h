// Passengers, the crew of the tanks: what recruiting them costs, and how they learn from each other.
#pragma once
#include <cmath>
#include <string>

#include "base/Value.h"
#include "rules/AwardType.h"

namespace Passenger {

// The kinds of passengers are numbered from 1. A tank has one seat for each kind below kNurse; nurses sit on no tank,
// and are only used up to train others.
inline constexpr int kGeneral = 1, kSeats = 5, kNurse = 6;
// Yes and no between client and server: whether a passenger sits on a tank (`isjoin`), whether he is whole or just
// fragments (`iscomplete`), whether the next draw from a pool is free (the pool's `status`), and whether the request
// passenger.joinformation puts him on a tank or takes him off (`type`).
inline constexpr int kYes = 100, kNo = 200;
inline constexpr int kFragmentsOfOne = 20;
inline constexpr size_t kMostMaterial = 4;

struct Pool {
  int type;  // the pool's number in the request passenger.extract
  const char *name, *table;
  int currency;
  int64_t price;
  int64_t cooldown;  // seconds from one free draw to the next
};
inline constexpr Pool kPools[] = {{100, "recruit100", "passenger_low", AwardType::SILVER, 20000, 8 * 3600},
                                  {200, "recruit200", "passenger_high", AwardType::DIAMOND, 200, 48 * 3600}};

// What a passenger adds to the tank on which he sits.
struct Bonus {
  int64_t atk = 0, def = 0, hp = 0;
  Bonus& operator+=(const Bonus& more) { return atk += more.atk, def += more.def, hp += more.hp, *this; }
  bool operator==(const Bonus&) const = default;
};
inline Bonus bonusAt(const Value& row, int64_t level) {
  const double factor = std::pow(double(level + 1), 1.5);
  const auto raised = [&](const char* column) { return int64_t(row[column].number() * factor); };
  return {raised("attack"), raised("defense"), raised("blood")};
}

// Below, `levels` is the table passenger_level and `row` one of the table passenger.

struct Training {
  int64_t level, exp;  // the experience within that level
};

inline int64_t figureOf(const Value& levels, const Value& row, int64_t level, const char* column) {
  const std::string series = row["type"].whole() == kGeneral ? "jiang_" : "za_";
  return levels[level][series + column + row["quality"].text()].whole();
}
inline int64_t expToRise(const Value& levels, const Value& row, int64_t level) {
  return figureOf(levels, row, level, "exp_");
}
inline bool isAtTop(const Value& levels, int64_t level) { return level >= int64_t(levels.size()); }

// The experience that a passenger passes on when he is used up to train another one: all that he has learned.
inline int64_t worthOf(const Value& levels, const Value& row, Training training) {
  return row["exp"].whole() + figureOf(levels, row, training.level, "exp_sum_") + training.exp;
}

inline Training afterLearning(const Value& levels, const Value& row, Training training, int64_t exp) {
  training.exp += exp;
  while (training.level > 0 && !isAtTop(levels, training.level) &&
         training.exp >= expToRise(levels, row, training.level))
    training.exp -= expToRise(levels, row, training.level++);
  if (isAtTop(levels, training.level)) training.exp = 0;
  return training;
}

}  // namespace Passenger
