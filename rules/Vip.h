// What the VIP levels grant. The table vip_privilege has a row for each level from 1 on, with six pairs of a type and a
// value. The client asks its VipModel, the server recharge::privileges(). The functions about alloys and battles in
// teams are for screens that the client doesn't have yet.
#pragma once
#include <optional>
#include <string>

#include "base/Value.h"
#include "rules/Energy.h"

class VipPrivileges {
 public:
  static constexpr int kPlaces = 6;
  enum Type {
    EnergyLimit = 1,
    OpensTrainArea = 3,
    UpgradesTrainArea = 4,
    Revivals = 6,
    ProductionGrade = 8,
    PlunderGrade = 9,
    BatchUpAlloy = 18,
    SoldierWarBuys = 19,
    GroupBattlesBuys = 23,
  };

  explicit VipPrivileges(Value table) : table_(std::move(table)) {}

  int64_t getMAxVipLevel() const { return int64_t(table_.size()); }

  // --- How much a level allows

  int64_t getEnergyLimitByVipLevel(int64_t level) const { return countAt(level, EnergyLimit).value_or(kEnergyLimit); }
  // How many tanks can be revived on the expedition in a day. The table has no row for players without a VIP level:
  // then the server decides.
  std::optional<int64_t> getRaisedNumByVipLevel(int64_t level) const {
    return isLevel(level) ? std::optional(countAt(level, Revivals).value_or(1)) : std::nullopt;
  }
  int64_t getSoldierWarBuyTimes(int64_t level) const { return countAt(level, SoldierWarBuys).value_or(0); }
  int64_t getGroupBattlesBuyTimes(int64_t level) const { return countAt(level, GroupBattlesBuys).value_or(0); }

  // --- The VIP level that something needs; 0 if it needs none

  int64_t getTrainAreaOpenVipLevelByIndex(int64_t slot) const { return levelOf(OpensTrainArea, slot); }
  int64_t getUpgradeTrainAreaVipLevelByIndex(int64_t slot) const { return levelOf(UpgradesTrainArea, slot); }
  int64_t productVipLevel(int64_t grade) const { return levelOf(ProductionGrade, grade); }
  int64_t plunderVipLevel(int64_t grade) const { return levelOf(PlunderGrade, grade); }
  int64_t getBatchUpAlloyVipLevel() const { return levelOf(BatchUpAlloy, std::nullopt); }

 private:
  bool isLevel(int64_t level) const { return level >= 1 && level <= getMAxVipLevel(); }

  // The value of the last pair of that type in the level's row. If `wanted` is given, only a pair with that value
  // counts.
  std::optional<int64_t> find(int64_t level, Type type, std::optional<int64_t> wanted = {}) const {
    const Value& row = table_[level];
    for (int place = kPlaces; place >= 1; --place) {
      if (row.optional("type_" + std::to_string(place)).whole() != type) continue;
      const int64_t value = row.optional("param_" + std::to_string(place)).whole();
      if (!wanted || value == wanted) return value;
    }
    return {};
  }

  // A count from the table. It holds until a higher level names another one.
  std::optional<int64_t> countAt(int64_t level, Type type) const {
    for (; isLevel(level); --level)
      if (const auto count = find(level, type)) return count;
    return {};
  }

  int64_t levelOf(Type type, std::optional<int64_t> value) const {
    int64_t level = getMAxVipLevel();
    while (level > 0 && !find(level, type, value)) --level;
    return level;
  }

  Value table_;
};
