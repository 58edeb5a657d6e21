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
  bool isChoice;  // the player picks one of its awards
  Value award;
  RewardStatus status;
  std::string vip_lv = {};  // in the VIP rebate: the highest VIP level that this total pays for and no smaller one does
};

struct Rebate {
  std::vector<RebateRow> rows;  // as they are shown
  double total = 0;
  double lessCash = 0;  // how much is still to be recharged for the first unreached row
  int64_t endTime = 0;
};

class RebateModel : public BaseModel {
 public:
  void init(const std::string& name, const Value& info);
  void markClaimed(const std::string& name, const Value& id);  // as it was sent: 300, or "300-1" for a choice
  const Rebate& rebate(const std::string& name) { return rebates_[name]; }

 private:
  std::map<std::string, Rebate> rebates_;
};

}  // namespace rebate
