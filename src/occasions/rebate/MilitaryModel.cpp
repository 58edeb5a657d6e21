/*
 * Joins the rows of the config tables with the progress that the server reports. An initial load
 * rebuilds the rows, fills in their progress and then sorts claimed ones to the end; later
 * records, such as the reply to a claim, only update counts and statuses in place. Each kind has
 * its own vector at index kind - 1, and the kinds from Discount on are goods with rules of their
 * own.
 */
#include "rebate/MilitaryModel.h"

#include "core/Config.h"
#include "events/OperatingActivities.h"
#include "functions/FunctionOpen.h"
#include "rules/modules/Occasions.h"

namespace rebate {
using namespace events;
using namespace MilitarySupply;

namespace {
constexpr TextId kLimitLabels[] = {90108_text, 90109_text, 90110_text};  // in the order of MilitarySupply::Limit

// Gives an empty Value if no entry has this id, as for a good that is not in the server's list;
// the callers then read their numbers from that.
Value entryOf(const Value& list, std::string_view key, int64_t id) {
  for (const Value& entry : list.items())
    if (entry[key].whole() == id) return entry;
  return {};
}

// All rows of such a kind share one count: after 3 days, the rows for 1 and 3 days are reached,
// and the one for 7 is not.
void updateCounted(MilitarySupplyRow& row, const Value& part) {
  row.has_num = part[row.kind == Logins ? "days" : "diamond"].whole();
  row.status = statusOf(row.has_num >= row.target(), part["list"], row.id());
}

void updateTask(MilitarySupplyRow& row, const Value& part) {
  const Value task = entryOf(part["task"], "task_id", row.id());
  row.has_num = task["num"].whole();
  // The claimed flag comes first, since a claimed task still has enough progress to look
  // claimable.
  row.status = task["is_draw"].whole() == 1  ? RewardStatus::Claimed
               : row.has_num >= row.target() ? RewardStatus::Claimable
                                             : RewardStatus::Unreached;
}

void updateGoods(MilitarySupplyRow& row, const Value& part) {
  const int64_t limit = row.config["shop_type"].whole();
  const Value own = entryOf(part["list"], "id", row.id()), all = entryOf(part["server_list"], "id", row.id());
  row.has_num = (limit == ServerStock ? all["buyed_num"] : own["num"]).whole();
  // With a server stock of 10, 10 bought by all means sold out, even for a player who has one.
  // With 4 bought, the good is claimed if he is among the buyers and otherwise for sale, so he
  // gets one at most.
  row.status = limit == Unlimited                               ? RewardStatus::Claimable
               : row.has_num >= row.config["num"].whole()       ? RewardStatus::SoldOut
               : limit == ServerStock && own["num"].whole() > 0 ? RewardStatus::Claimed
                                                                : RewardStatus::Claimable;
}
}  // namespace

std::string MilitarySupplyRow::limitText() const {
  const int64_t type = config["shop_type"].whole(), limit = config["num"].whole();
  if (type < ServerStock || type > OwnLimit) return "";
  // The clamp keeps the rest from going below zero: 7 bought of 5 gives "0/5". It requires that
  // the limit itself is not negative.
  return text(kLimitLabels[type - 1]) + fillIn("%d/%d", limit - std::clamp<int64_t>(has_num, 0, limit), limit);
}

bool MilitarySupplyRow::leadsNowhere() const {
  return kind == Task && !functions::ModuleUtil::hasScreens(config["view_id"].whole());
}

void MilitaryModel::initMilitarySupplyData(const Value& info) {
  for (const Kind kind : kKinds) {
    auto& rows = rows_[kind - 1];
    rows.clear();
    for (const auto& [id, row] : config(tableOf(kind)).fields()) rows.push_back({kind, row});
    std::ranges::sort(rows, {}, &MilitarySupplyRow::id);
  }
  // The order matters: putClaimedLast() needs the statuses that this call sets. Shop rows are not
  // moved and stay sorted by id.
  updateMilitaryData(info);
  for (const Kind kind : {Logins, Recharge, Task, Discount}) putClaimedLast(rows_[kind - 1]);
}

void MilitaryModel::updateMilitaryData(const Value& record) {
  endTime = record["end_time"].whole(endTime);
  for (const Kind kind : kKinds) {
    const Value& part = record["military_supply"][partOf(kind)];
    if (!part.exists()) continue;
    // The reply to a claim may carry only some parts, so a kind without one was skipped above and
    // keeps its counts.
    const auto update = kind >= Discount ? updateGoods : kind == Task ? updateTask : updateCounted;
    for (MilitarySupplyRow& row : rows_[kind - 1]) update(row, part);
  }
}

// For goods this would be true as long as one of them is for sale.
bool MilitaryModel::hasClaimable(Kind kind) const {
  return std::ranges::count(rows(kind), RewardStatus::Claimable, &MilitarySupplyRow::status) > 0;
}

Value MilitaryModel::taken() const {
  Value taken = Value::record();
  for (const Kind kind : kKinds)
    for (const MilitarySupplyRow& row : rows(kind))
      if (!isServerStock(kind, row.config))
        taken[takenKey(kind, row.id())] = kind < Discount ? int(row.status == RewardStatus::Claimed) : row.has_num;
  return taken;
}

// The kind goes along with the id, since ids are looked up per kind. The whole record serves as
// the id of the claim.
void MilitaryModel::doMilitaryAction(const MilitarySupplyRow& row, Answer answer) {
  const Value p =
      Value::record({{"activity_name", ModuleType::MILITARY_SUPPLY}, {"type", int(row.kind)}, {"id", row.id()}});
  OperatingActivitiesService::getCommonGiftAward(ModuleType::MILITARY_SUPPLY, {.id = p}, std::move(answer));
}

}  // namespace rebate
