#include "rebate/RebateModel.h"

#include "core/Config.h"
#include "rules/modules/Occasions.h"

namespace rebate {
using namespace events;

namespace {
constexpr int kPlainRow = 1;

void markVipLevels(std::vector<RebateRow>& rows) {
  for (const auto& [level, price] : config("vip_price").fields()) {
    RebateRow* cheapest = nullptr;
    for (RebateRow& row : rows)
      if (row.cash.number() >= price["amount"].number() && (!cheapest || row.cash.number() < cheapest->cash.number()))
        cheapest = &row;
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
    if (lack > 0 && rebate.lessCash == 0) rebate.lessCash = lack;
  }
  if (name == ModuleType::PAY_REBATE_VIP) markVipLevels(rebate.rows);
  putClaimedLast(rebate.rows);
  rebates_[name] = std::move(rebate);
}

void RebateModel::markClaimed(const std::string& name, const Value& id) {
  const std::string cash = split(id.text(), "-").front();
  for (RebateRow& row : rebates_[name].rows)
    if (row.cash.text() == cash) row.status = RewardStatus::Claimed;
}

}  // namespace rebate
