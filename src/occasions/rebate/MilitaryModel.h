// The military supply: logins, recharges and tasks earn awards with tickets, which its shop takes; and packs are sold
// at a discount. The rows stand in tables, the server tells how far the player is.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "events/Rewards.h"
#include "rules/MilitarySupply.h"

namespace rebate {

struct MilitarySupplyRow {
  MilitarySupply::Kind kind;
  Value config;
  RewardStatus status = RewardStatus::Unreached;  // for goods, Claimable means that they are for sale
  int64_t has_num = 0;                            // the player's progress, or the purchases against its limit

  int64_t id() const { return MilitarySupply::idOf(kind, config); }
  int64_t target() const { return MilitarySupply::targetOf(kind, config); }
  bool leadsNowhere() const;      // a task in a mode that has no screens
  std::string limitText() const;  // "Your limit: 1/2"; nothing for goods without one
};

class MilitaryModel : public BaseModel {
 public:
  void initMilitarySupplyData(const Value& info);
  void updateMilitaryData(const Value& record);  // fields that it lacks stay as they are, and so do the rows' places

  const std::vector<MilitarySupplyRow>& rows(MilitarySupply::Kind kind) const { return rows_[kind - 1]; }
  bool hasClaimable(MilitarySupply::Kind kind) const;
  Value taken() const;  // by keys such as "login 2"; without the server's stock, which others buy, too
  int64_t endTime = 0;

  static void doMilitaryAction(const MilitarySupplyRow& row, Answer answer);  // claims or buys it, and shows the award

 private:
  std::array<std::vector<MilitarySupplyRow>, std::size(MilitarySupply::kKinds)> rows_;
};

}  // namespace rebate
