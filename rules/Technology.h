// One level of a technology: what it gives every tank, and what researching it costs.
#pragma once
#include <cstdint>
#include <string>

#include "base/Value.h"
#include "rules/TankBonus.h"

struct TechnologyLevel {
  static constexpr int64_t kExpOfBook = 10;
  enum Attribute { kAttack = 1, kDefense, kBlood, kAttackFactor, kDefenseFactor, kBloodFactor };

  // `values` is the table technology_value. A technology or level that it doesn't hold gives nothing and costs nothing.
  TechnologyLevel(const Value& values, int64_t id, int64_t level) {
    const auto column = [&](const char* name) { return values[level].optional(name + std::to_string(id)); };
    attribute = column("attribute").whole();
    value = column("value").number();
    books = column("tech_hammer").whole();
    exp = column("exp").whole();
  }

  int64_t attribute;
  double value;   // an amount, or a factor: 1.05
  int64_t books;  // for one research
  int64_t exp;    // the experience that completes the level

  bool exists() const { return attribute >= kAttack && attribute <= kBloodFactor; }
  bool isFactor() const { return attribute >= kAttackFactor; }

  TankBonus bonus() const {
    TankBonus bonus;
    double* const fields[] = {&bonus.attack,       &bonus.defense,       &bonus.blood,
                              &bonus.attackFactor, &bonus.defenseFactor, &bonus.bloodFactor};
    if (exists()) *fields[attribute - 1] = value;
    return bonus;
  }
};
