/*
 * Builds each rebate anew from the server's record, with a status per row and the amount missing
 * for the next one, and stores it by the event's name. A later claim only changes the status of
 * its row; order and sums stay until the next init().
 */
#include "rebate/RebateModel.h"

#include "core/Config.h"
#include "recharge/RechargeModel.h"
#include "rules/modules/Occasions.h"

namespace rebate {
using namespace events;

namespace {
constexpr int kPlainRow = 1;

// With rows of 10, 50 and 100, a price of 30 or 45 falls to the row of 50, and one of 200 to none.
// A later level overwrites an earlier one on the same row, so the table must list the levels in
// ascending order for the highest to remain.
void markVipLevels(std::vector<RebateRow>& rows) {
  for (const auto& [level, row] : config("vip_price").fields()) {
    const double price = recharge::RechargeModel::inStoreMoney(row["amount"].number());
    RebateRow* cheapest = nullptr;
    for (RebateRow& other : rows)
      if (other.cash.number() >= price && (!cheapest || other.cash.number() < cheapest->cash.number()))
        cheapest = &other;
    if (cheapest) cheapest->vip_lv = level;
  }
}
}  // namespace

void RebateModel::init(const std::string& name, const Value& info) {
  Rebate rebate{.rows = {}, .total = info["cash"].number(), .endTime = info["uptime"].whole()};
  for (const Value& row : info["award"].items()) {
    const double lack = row["cash"].number() - rebate.total;
    rebate.rows.push_back({row["cash"], row["type"].whole() != kPlainRow, row["award"],
                           statusOf(lack <= 0, info["extends_data"], row["cash"])});
    // Takes the first gap in the server's order: with 120 recharged and rows of 100, 300 and 500,
    // it is 180. It is the smallest gap only if the rows ascend.
    if (lack > 0 && rebate.lessCash == 0) rebate.lessCash = lack;
  }
  if (name == ModuleType::PAY_REBATE_VIP) markVipLevels(rebate.rows);
  putClaimedLast(rebate.rows);
  rebates_[name] = std::move(rebate);
}

void RebateModel::markClaimed(const std::string& name, const Value& id) {
  // Row and id are compared as text, so both must spell the amount alike.
  const std::string cash = split(id.text(), "-").front();
  for (RebateRow& row : rebates_[name].rows)
    if (row.cash.text() == cash) row.status = RewardStatus::Claimed;
}

}  // namespace rebate
