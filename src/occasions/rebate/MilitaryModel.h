// The military supply: logins, recharges and tasks earn awards, among them the tickets for which its shop sells goods;
// and packs are sold at a discount. The rows stand in tables, the server tells how far the player is.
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
  int64_t has_num = 0;                            // the player's progress; for goods, how many have been bought

  int64_t id() const { return MilitarySupply::idOf(kind, config); }
  int64_t target() const { return MilitarySupply::targetOf(kind, config); }
  bool leadsNowhere() const;      // whether this is a task in a mode that has no screens
  std::string limitText() const;  // "Your limit: 1/2" if one of two is left; empty without a limit
};

class MilitaryModel : public BaseModel {
 public:
  void initMilitarySupplyData(const Value& info);
  void updateMilitaryData(const Value& record);  // what `record` lacks stays as it is, and the rows keep their places

  const std::vector<MilitarySupplyRow>& rows(MilitarySupply::Kind kind) const { return rows_[kind - 1]; }
  bool hasClaimable(MilitarySupply::Kind kind) const;
  // What the player has claimed and bought, by keys such as "login 2". Goods of which the whole server has a common
  // stock are left out, since other players buy them, too.
  Value taken() const;
  int64_t endTime = 0;

  static void doMilitaryAction(const MilitarySupplyRow& row, Answer answer);  // claims or buys it, and shows the award

 private:
  std::array<std::vector<MilitarySupplyRow>, std::size(MilitarySupply::kKinds)> rows_;
};

}  // namespace rebate
