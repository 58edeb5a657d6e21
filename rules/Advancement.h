// A tank can advance by up to ten levels, apart from the level that experience gives it. Each brings a common bonus,
// which is the same for all tanks, and a special one that depends on the tank's kind: more of one attribute, or a
// star-up that turns the tank into a better kind.
#pragma once
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "base/Value.h"
#include "rules/TankBonus.h"

// The `type` of a special bonus. Its `param` is an amount, per mille for chances and factors.
enum class Special {
  Attack = 1,
  Defense,
  Blood,
  Wear,
  AntiWear,
  Hit,
  Dodge,
  Crit,
  StarUp,  // `param` is the kind that the tank becomes
  Morale,
  CritHurt,
  AttackFactor,
  DefenseFactor,
  BloodFactor,
  DisarmAnti,
};

struct Advancement {
  static constexpr int64_t kHighestLevel = 10, kStarUpLevel = 6;

  // `table` is a function that gives a table by its name, such as `config`.
  explicit Advancement(auto& table)
      : growUpList(table("advance_grow_up")),
        commonAttr(table("advance_common_attr")),
        specialAttr(table("advance_special_attr")) {}
  const Value &growUpList, &commonAttr, &specialAttr;

  // The row is empty for a kind that cannot advance, or for level 0.
  const Value& atGrowUp(int64_t tankId) const { return growUpList[tankId]; }
  const Value& atCommonAttr(int64_t level) const { return commonAttr[std::min(level, kHighestLevel)]; }

  // The special bonuses of a kind of tank, from level 1 on.
  std::vector<Value> atScepcailList(int64_t tankId) const {
    std::vector<Value> specials;
    for (int slot = 1; slot <= kHighestLevel; ++slot) {
      const Value& special = specialAttr[atGrowUp(tankId)["special_id" + std::to_string(slot)].whole()];
      if (!special.exists()) break;
      specials.push_back(special);
    }
    return specials;
  }
  // The special bonus that a kind gets at that level; beyond its highest level, the last one.
  Value atSpecailByLevel(int64_t tankId, int64_t level) const {
    const std::vector<Value> specials = atScepcailList(tankId);
    return level < 1 || specials.empty() ? Value() : specials[std::min<size_t>(level, specials.size()) - 1];
  }

  // The sums of a tank's special bonuses up to this level, by type.
  std::map<Special, double> getAdvanceAddList(int64_t tankId, int64_t level) const {
    std::map<Special, double> sums;
    for (int64_t reached = 1; reached <= std::min(level, kHighestLevel); ++reached) {
      const Value special = atSpecailByLevel(tankId, reached);
      const auto type = Special(special["type"].whole());
      if (special.exists() && type != Special::StarUp) sums[type] += special["param"].number();
    }
    return sums;
  }

  TankBonus bonusOf(int64_t tankId, int64_t level) const {
    using enum Special;
    std::map<Special, double> sums = getAdvanceAddList(tankId, level);
    const Value& common = atCommonAttr(level);
    return {.attack = sums[Attack] + common["attack_plus"].number(),
            .defense = sums[Defense] + common["defense_plus"].number(),
            .blood = sums[Blood] + common["blood_plus"].number(),
            .attackFactor = 1 + sums[AttackFactor] / 1000,
            .defenseFactor = 1 + sums[DefenseFactor] / 1000,
            .bloodFactor = 1 + sums[BloodFactor] / 1000,
            .wear = sums[Wear],
            .antiWear = sums[AntiWear],
            .crit = sums[Crit],
            .hit = sums[Hit],
            .dodge = sums[Dodge],
            .critHurt = sums[CritHurt],
            .disarmAnti = sums[DisarmAnti],
            .morale = sums[Morale]};
  }

  // The materials that reaching this level has cost, without the silver. Dismantling gives them back. `quality` is the
  // tank's before any star-up.
  struct Sources {
    int64_t advance_material = 0, purple_iron = 0, orange_iron = 0;
  };
  Sources sourcesOf(int64_t quality, int64_t level) const {
    constexpr int purple = 4;
    Sources spent;
    for (int64_t reached = 1; reached <= std::min(level, kHighestLevel); ++reached) {
      const Value& price = commonAttr[reached];
      spent.advance_material += price["advance_material"].whole();
      if (quality == purple) spent.purple_iron += price["purple_iron"].whole();
      if (quality > purple) spent.orange_iron += price["orange_iron"].whole();
    }
    return spent;
  }
};
