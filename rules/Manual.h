// The tank manual. Many kinds of tank have a picture there, which a commander owns once he has had such a tank. Each
// picture adds a bonus to all his tanks, and so does each achievement, a set of pictures, by its stars.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "base/Value.h"
#include "rules/TankBonus.h"

// One bonus of a picture or of a star.
struct ManualBonus {
  enum Type { None, Attack, Defense, Blood, Wear, AntiWear, Crit, CritHurt, Morale, Hit, Dodge, kLast = Dodge };

  ManualBonus(int64_t type, double amount) : type(type > None && type <= kLast ? Type(type) : None), amount(amount) {}
  bool isPerMille() const { return type == Crit || type == CritHurt || type == Hit || type == Dodge; }

  Type type;
  double amount;
};

struct Manual {
  static constexpr int kTanksOfSet = 6, kBonusesOfStar = 3;
  // The row of gongneng_open, which the client calls function_open, with the level that opens achievements.
  static constexpr int kAchievementsFunction = 20;

  // `table` is a function that gives a table by its name, such as `config`.
  explicit Manual(auto& table)
      : tanks(table("tank")), achievements(table("achievement")), stars(table("achievement_plus")) {}
  const Value &tanks, &achievements, &stars;

  static ManualBonus bonusOfPicture(const Value& tank) {
    return {tank.optional("tujian_type").whole(), tank.optional("tujian_val").number()};
  }

  static std::vector<int64_t> tanksOf(const Value& achievement) {
    std::vector<int64_t> kinds;
    for (int slot = 1; slot <= kTanksOfSet; ++slot) {
      const int64_t kind = achievement["tank" + std::to_string(slot)].whole();
      if (!kind) break;
      kinds.push_back(kind);
    }
    return kinds;
  }

  // The row of an achievement's star. Empty for star 0, and past the last one.
  const Value& starOf(int64_t achievement, int64_t star) const {
    return stars[std::to_string(achievement) + "_" + std::to_string(star)];
  }

  // All bonuses that an achievement gives with this star, including those of the stars before. Unused slots are of the
  // type None.
  static std::array<ManualBonus, kBonusesOfStar> bonusesOfStar(const Value& star) {
    const auto slot = [&](const std::string& name) {
      return ManualBonus(star[name + "_type"].whole(), star[name + "_val"].number());
    };
    return {slot("shuxing1"), slot("shuxing2"), slot("shuxing3")};
  }

  // The sum of what the manual gives a commander. `handbook` lists the kinds whose pictures he owns, `achieve` has his
  // stars by achievement.
  using Totals = std::array<double, ManualBonus::kLast + 1>;  // by type
  Totals totalsOf(const Value& handbook, const Value& achieve) const {
    Totals totals{};
    const auto add = [&](const ManualBonus& bonus) { totals[bonus.type] += bonus.amount; };
    for (const Value& kind : handbook.items()) add(bonusOfPicture(tanks[kind.whole()]));
    for (const auto& [id, star] : achieve.fields())
      for (const ManualBonus& bonus : bonusesOfStar(starOf(Value(id).whole(), star.whole()))) add(bonus);
    return totals;
  }

  static TankBonus bonusOf(const Totals& totals) {
    using enum ManualBonus::Type;
    return {.attack = totals[Attack],
            .defense = totals[Defense],
            .blood = totals[Blood],
            .wear = totals[Wear],
            .antiWear = totals[AntiWear],
            .crit = totals[Crit],
            .hit = totals[Hit],
            .dodge = totals[Dodge],
            .critHurt = totals[CritHurt],
            .morale = totals[Morale]};
  }
};
