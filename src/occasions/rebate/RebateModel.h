// The rebates: money that is recharged while one runs unlocks its rows, one after the other. There are three of them,
// each an event of its own: TOTAL_PAY, PAY_REBATE and PAY_REBATE_VIP.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "events/Rewards.h"

namespace rebate {

struct RebateRow {
  Value cash;     // the recharged total that unlocks this row; also the row's id
  bool isChoice;  // whether the player picks one of this row's awards
  Value award;
  RewardStatus status;
  // In the VIP rebate, the highest VIP level that a player reaches by recharging this row's total, but not by
  // recharging any smaller row's. Empty if there is no such level.
  std::string vip_lv = {};
};

struct Rebate {
  std::vector<RebateRow> rows;  // in the order in which they are shown
  double total = 0;
  double lessCash = 0;  // how much is still to be recharged for the first unreached row
  int64_t endTime = 0;
};

class RebateModel : public BaseModel {
 public:
  void init(const std::string& name, const Value& info);
  // Takes a claimed row's id as it was sent: 300, or "300-1" if the player has chosen the second of the row's awards.
  void markClaimed(const std::string& name, const Value& id);
  const Rebate& rebate(const std::string& name) { return rebates_[name]; }

 private:
  std::map<std::string, Rebate> rebates_;
};

}  // namespace rebate
