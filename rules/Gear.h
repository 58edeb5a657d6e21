// What gear gives a tank, and what strengthening it costs. `row` is a row of the table equip; `constant` is the record
// of that name in the reply to a login.
#pragma once
#include <array>
#include <cmath>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"
#include "rules/TankBonus.h"

namespace Gear {

// --- Slots count from 1; the `type` of a row is its slot. Requests, replies and loadouts use these names instead

inline constexpr std::array kComponents = {"gun", "bullet", "armor", "engine"};
inline constexpr int kSlots = kComponents.size();

inline const char* componentOf(int64_t slot) { return slot >= 1 && slot <= kSlots ? kComponents[slot - 1] : ""; }
inline int slotOf(std::string_view component) {  // 0 if the name is no slot's
  for (int slot = 1; slot <= kSlots; ++slot)
    if (component == componentOf(slot)) return slot;
  return 0;
}

// The attribute that a piece, an alloy or a suit raises, as the table of suits numbers it. The first three are also the
// kinds of alloy, and count in points; the others are per mille.
enum Raised { kAttack = 1, kDefense, kBlood, kCrit, kHit, kDodge };
inline Raised raisedBy(int64_t slot) { return slot == 4 ? kBlood : slot == 3 ? kDefense : kAttack; }

inline void addProValue(int64_t raised, double value, TankBonus& bonus) {
  double* const fields[] = {&bonus.attack, &bonus.defense, &bonus.blood, &bonus.crit, &bonus.hit, &bonus.dodge};
  if (raised >= kAttack && raised <= kDodge) *fields[raised - 1] += value;
}

// --- A piece

inline double propertyOf(const Value& row, int64_t level, const Value& constant) {
  const Value& ratios = constant["equip_grow_ratio"][componentOf(row["type"].whole())];
  const double ratio = ratios.exists() ? ratios[row["quality"].text()].number(1) : 0;
  return row["initial"].number() + ratio * (double(level) - 1);
}

// The silver for strengthening a piece by a level. `upgrade` is the row of equip_upgrade for the level to reach.
inline int64_t upgradeCostOf(const Value& row, const Value& upgrade, const Value& constant) {
  const double byType = constant["equip_type"][componentOf(row["type"].whole())].number();
  const double byQuality = constant["equip_quality"][row["quality"].text()].number(1);
  return Value(std::floor(upgrade["base"].number() * byType * byQuality)).whole();
}

// --- Alloys: a piece has a socket for each kind

inline constexpr int kAlloyKinds = 3;
inline std::string socketOf(int64_t kind) { return "p_" + std::to_string(kind); }
inline std::string alloyKey(int64_t kind, int64_t level) {  // a row's key in the table alloy
  return std::to_string(kind) + "_" + std::to_string(level);
}

// --- Suits: tier 1 takes two pieces, tier 3 all four, and the tiers add up

inline constexpr int kTiers = 3;

struct SuitBonus {
  int64_t raised, value;
};
inline std::vector<SuitBonus> bonusesOf(const Value& suit, int tier) {
  std::vector<SuitBonus> bonuses;
  for (int number = 1; number <= (tier == kTiers ? 6 : 2); ++number) {
    const std::string place = std::to_string(tier) + "_" + std::to_string(number);
    if (const int64_t raised = suit["type_" + place].whole())
      bonuses.push_back({raised, suit["param_" + place].whole()});
  }
  return bonuses;
}

// --- All that a tank wears

struct Worn {
  Value row;
  int64_t level;
  std::array<int64_t, kAlloyKinds> alloys{};  // what the alloy of each kind adds
};

inline TankBonus bonusOf(const std::vector<Worn>& pieces, const Value& suits, const Value& constant) {
  TankBonus bonus;
  std::map<int64_t, int> piecesOfSuit;
  for (const Worn& piece : pieces) {
    addProValue(raisedBy(piece.row["type"].whole()), propertyOf(piece.row, piece.level, constant), bonus);
    for (int kind = 1; kind <= kAlloyKinds; ++kind) addProValue(kind, double(piece.alloys[kind - 1]), bonus);
    if (const int64_t suitId = piece.row["suit_id"].whole()) ++piecesOfSuit[suitId];
  }
  for (const auto& [suitId, count] : piecesOfSuit)
    for (int tier = 1; tier < count && tier <= kTiers; ++tier)
      for (const SuitBonus& more : bonusesOf(suits[suitId], tier)) addProValue(more.raised, double(more.value), bonus);
  return bonus;
}

}  // namespace Gear
