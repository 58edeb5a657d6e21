/*
 * Holds the growth fund's rows and whether it is bought. initFund builds the rows from the config
 * and must come first, since the other methods just mark or sort the rows that are there. Claim
 * marks are added and never taken back until initFund builds the list anew.
 */
#include "rebate/FundModel.h"

#include <algorithm>

#include "core/Config.h"
#include "player/UserInfoModel.h"

namespace rebate {

namespace {
bool saysBought(const Value& fund) { return fund["is_have_buy"].flag(); }
}  // namespace

bool UpFundEntity::levelEnough() const { return level <= player::commander().level; }

void FundModel::initFund(const Value& info) {
  fundList.clear();
  // A level that occurs twice in the table keeps its first row, so a level identifies one row. A
  // row without a "title_icon" gets "s1".
  for (const auto& [id, row] : config("up_fund").fields())
    if (const int64_t level = row["level"].whole(); !std::ranges::count(fundList, level, &UpFundEntity::level))
      fundList.push_back({level, row["diamond"].whole(), "s" + row.optional("title_icon").text("1")});
  is_have_buy = saysBought(info);
  markClaimed(info["extends_data"]);
  sortFund();
}

void FundModel::updateFund(const Value& reply) {
  // A reply that doesn't mention the purchase leaves a bought fund bought.
  is_have_buy |= saysBought(reply["up_fund"]);
  markClaimed(reply["up_fund"]["extends_data"]);
  sortFund();
}

void FundModel::takeClaim(int64_t level, const Value& reply) {
  if (const Value& info = reply["activity_info"]; info.exists()) {
    is_have_buy = saysBought(info);
    markClaimed(info["extends_data"]);
  }
  // The claimed level is marked even if the reply carries no "activity_info".
  for (UpFundEntity& row : fundList) row.isClaimed |= row.level == level;
}

Value FundModel::taken() const {
  Value taken = Value::record({{"fund", int(is_have_buy)}});
  for (const UpFundEntity& row : fundList) taken[std::to_string(row.level)] = int(row.isClaimed);
  return taken;
}

void FundModel::markClaimed(const Value& levels) {
  for (UpFundEntity& row : fundList) {
    const Value& mark = levels[std::to_string(row.level)];
    // A level counts as claimed if it has an entry other than false. If the levels aren't a
    // record, no row is marked.
    row.isClaimed |= levels.isRecord() && mark.exists() && mark != Value(false);
  }
}

void FundModel::sortFund() {
  // False sorts before true, so an unclaimed level 20 comes before a claimed level 10.
  std::ranges::sort(fundList, {}, [](const UpFundEntity& row) { return std::pair(row.isClaimed, row.level); });
}

void FundModel::buyFund(Answer answer) {
  const auto take = [](const Value& reply) { model<FundModel>().updateFund(reply); };
  Http::send("Activity.buy_up_fund", {}, take, std::move(answer));
}

}  // namespace rebate
