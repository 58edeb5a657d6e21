// How strong a tank is: this follows from the row of its kind, its level, its talent, and all bonuses.
//
//   const TankBasics basics = basicsOf(row, level, reformRatioOf(reforms[stage]));
//   const TankAttributes total = attributesOf(basics, talents[row["talent_id"].whole()], bonus);
//   const int64_t rating = fightPowerOf(total);
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

#include "base/Value.h"
#include "rules/TankBonus.h"

inline constexpr int kFullMorale = 4;
inline constexpr int64_t kHighestMonsterOwner = 10000;  // commanders with an id (`kid`) up to this are the computer's

// The tables that may hold a tank's row, by its `monster_type`. Each table has ids of its own.
namespace MonsterType {
inline constexpr int TANK = 0, CLASSIC_BATTLE = 2, ARENA = 3, MINING = 4, EXPEDITION = 5, INVADE = 6, GUIDE = 7,
                     SOLDIER_BATTLE = 8;

inline const char* tableOf(int64_t monsterType) {  // nothing for a code without a table
  constexpr std::array<const char*, 9> tables = {"tank",
                                                 nullptr,
                                                 "classicbattle_monster",
                                                 "arena_monster",
                                                 "mining_monster",
                                                 "expedition_monster",
                                                 "invade_monster",
                                                 "new_user_guide_monster",
                                                 "soldier_battle_monster"};
  return monsterType >= 0 && monsterType < std::ssize(tables) ? tables[monsterType] : nullptr;
}
}  // namespace MonsterType

// --- Before the talent and all bonuses

struct TankBasics {
  double attack = 0, defense = 0, blood = 0;  // not rounded
  double wear = 0, antiWear = 0;
  double critHurt = 0;
};

// What each level adds to a tank that has never been refitted.
inline constexpr TankBasics kGrowth{.attack = 46, .defense = 23, .blood = 115};

// `reform` is a row of tank_reform, or empty.
inline double reformRatioOf(const Value& reform) { return reform["ratio"].number(1); }

// A tank's strength before its talent and all bonuses. A monster's row already holds its strength at its own level:
// leave `level` out for it.
inline TankBasics basicsOf(const Value& row, int64_t level = 1, double reformRatio = 1) {
  constexpr double usualCritHurt = 1500;
  const double grown = (double(level) - 1) * reformRatio;
  return {.attack = row["attack"].number() + grown * kGrowth.attack,
          .defense = row["defense"].number() + grown * kGrowth.defense,
          .blood = row["blood"].number() + grown * kGrowth.blood,
          .wear = row["wear"].number(),
          .antiWear = row["anti_wear"].number(),
          .critHurt = row.optional("crit_hurt").number(usualCritHurt)};
}

// --- With the talent and all bonuses

struct TankAttributes {
  int64_t attack = 0, defense = 0, blood = 0;
  double wear = 0, antiWear = 0;        // penetration, and the resistance to it
  double hit = 0, dodge = 0, crit = 0;  // chances in percent; with a `hit` of 100 a shot misses only if dodged
  double critHurt = 0;                  // what a critical hit does, in percent of a plain one
  double disarmAnti = 0;                // the resistance to being disarmed, in percent
  int morale = 0;                       // at the start of a fight

  // The form in which replies tell another commander's tank. What is in percent here is per mille there.
  Value asRecord() const {
    const auto perMille = [](double percent) { return std::round(percent * 10); };
    return Value::record({{"attack", attack},
                          {"defense", defense},
                          {"blood", blood},
                          {"wear", wear},
                          {"anti_wear", antiWear},
                          {"hit_plus", perMille(hit)},
                          {"dodge_rate", perMille(dodge)},
                          {"crit_rate", perMille(crit)},
                          {"crit_hurt", perMille(critHurt)},
                          {"disarm_anti", perMille(disarmAnti)},
                          {"morale", morale}});
  }
};

// Rounds down, but allows for doubles that fall just short: 1000 x 1.15 is 1150.
inline int64_t roundedDown(double amount) { return Value(std::floor(amount + 1e-6)).whole(); }

inline TankAttributes attributesOf(const TankBasics& basics, const Value& talent, const TankBonus& bonus = {}) {
  const auto total = [&](double sum, const char* plus, double factor) {
    return roundedDown(sum * talent[plus].number(1) * factor);
  };
  return {.attack = total(basics.attack + bonus.attack, "attack_plus", bonus.attackFactor),
          .defense = total(basics.defense + bonus.defense, "defense_plus", bonus.defenseFactor),
          .blood = total(basics.blood + bonus.blood, "blood_plus", bonus.bloodFactor),
          .wear = basics.wear + bonus.wear,
          .antiWear = basics.antiWear + bonus.antiWear,
          .hit = std::floor(100 + talent["hit_plus"].number() / 10) + bonus.hit / 10,
          .dodge = (talent["dodge_rate"].number() + bonus.dodge) / 10,
          .crit = (talent["crit_rate"].number() + bonus.crit) / 10,
          .critHurt = (basics.critHurt + bonus.critHurt) / 10,
          .disarmAnti = (talent["disarm_anti"].number() + bonus.disarmAnti) / 10,
          .morale = int(std::clamp<double>(bonus.morale, 0, kFullMorale))};
}

// A tank's strength as one number; a commander's is the sum over his formation. It is made of attack, defense and
// blood; everything else raises it by about as many percent as it is worth in a fight.
inline int64_t fightPowerOf(const TankAttributes& tank) {
  const double body = 2.0 * tank.attack + 2.0 * tank.defense + 0.4 * tank.blood;
  const double percent = (tank.hit - 100) / 4 + tank.dodge / 2 + tank.crit * (tank.critHurt - 100) / 200 +
                         (tank.wear + tank.antiWear) / 10 + tank.disarmAnti / 10 + tank.morale * 2;
  return roundedDown(body * (1 + percent / 100));
}
