// What dismantling gives back. The client's preview and the server both use this.
#pragma once
#include <algorithm>
#include <map>

#include "rules/Advancement.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"

class Refund {
 public:
  // `table` is a function that gives a table by its name, such as `config`.
  explicit Refund(auto& table)
      : advancement_(table), kinds_(table("tank")), levels_(table("tank_level")), reforms_(table("tank_reform")) {}

  // Adds what a tank gives back: the steel of its kind, one experience card for each kExpOfCard of its experience, and
  // the materials that its advancement has cost. `tank` needs the fields `tank_id`, `level`, `exp`, `reform_stage` and
  // `advance_level`.
  void addTank(const Value& tank) {
    const Value& kind = kinds_[tank["tank_id"].whole()];
    if (const int64_t currency = kind["currency_type"].whole()) amounts_[currency] += kind["currency_num"].whole();

    addUnlessNone(AwardType::EXP_CARD, expOf(tank) / kExpOfCard);

    const int64_t quality = kinds_[kind["last_tank_id"].whole()]["quality"].whole(kind["quality"].whole());
    const Advancement::Sources spent = advancement_.sourcesOf(quality, tank["advance_level"].whole());
    addUnlessNone(AwardType::ADVANCE_MATERAIL, spent.advance_material);
    addUnlessNone(AwardType::PURPLE_IRON, spent.purple_iron);
    addUnlessNone(AwardType::ORANGE_IRON, spent.orange_iron);
  }

  // Adds what a piece of gear gives back: the price in its row, and the silver that has gone into it.
  void addGear(const Value& row, int64_t silver) { amounts_[AwardType::SILVER] += row["price"].whole() + silver; }

  // All the experience that a tank has gained, also before its refits.
  int64_t expOf(const Value& tank) const {
    int64_t exp = expAt(tank["level"]) + tank["exp"].whole();
    for (int64_t stage = 1; stage <= std::min<int64_t>(tank["reform_stage"].whole(), reforms_.size()); ++stage)
      exp += expAt(reforms_[stage]["level"]);
    return exp;
  }

  Value awards() const {  // one award of each type
    Value awards = Value::list();
    for (const auto& [type, num] : amounts_) awards.add(Value::record({{"type", type}, {"id", 0}, {"num", num}}));
    return awards;
  }

 private:
  static constexpr int64_t kExpOfCard = 1000;

  int64_t expAt(const Value& level) const { return levels_[level.whole()]["exp_all"].whole(); }
  void addUnlessNone(int type, int64_t amount) {
    if (amount) amounts_[type] += amount;
  }

  Advancement advancement_;
  const Value &kinds_, &levels_, &reforms_;
  std::map<int64_t, int64_t> amounts_;
};
