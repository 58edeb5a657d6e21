/*
 * Turns server replies into records of the player's passengers and into the sorted lists that the
 * screens read. A reply enters through extract or updateData, each record goes through merge, and
 * classify then rebuilds atPosList_, enableUse and upPassengerUse from list_. So a change to the
 * records needs a classify after it, which also passes the new progress to StrongModel. The
 * lookups and the upgrade offer rely on the order that classify gives these lists.
 */
#include "passenger/PassengerModel.h"

#include "base/Log.h"
#include "core/Config.h"
#include "core/ServerClock.h"
#include "player/UserInfoModel.h"
#include "strong/StrongModel.h"

namespace passenger {
using namespace Passenger;

namespace {
constexpr int kLegendary = 5;
constexpr size_t kOnACataloguePage = 4;
constexpr double kAllLevels = 480;

// How good the passengers on all tanks must be at this commander level to fill their bar in the advice on growing
// stronger, counted in common passengers. Each quality counts twice as much as the one below.
double crewExpectedAt(int64_t level) { return level <= 90 ? 192 : level <= 100 ? 240 : 384; }
constexpr int kExpectedFrom = 70;
}  // namespace

// --- What replies tell

void PassengerModel::extract(const Value& reply) {
  for (size_t number = 0; number < pools.size(); ++number) {
    const Value& pool = reply["extract"][kPools[number].name];
    const int64_t moment = pool["cdtime"].whole();
    // A moment that has already passed is stored as 0: with a server time of 1000, a cdtime of
    // 1300 is kept and one of 900 becomes 0.
    pools[number] = {pool["status"].whole(kNo), moment > serverTime() ? moment : 0};
  }
  first = reply["passenger"]["first"];
  serviceTime = reply["server_time"].whole();
  updateData(reply);
}

void PassengerModel::updateData(const Value& reply) {
  const Value& told = reply["passenger"];
  if (!told.exists()) return;
  collect = told["collect"];
  join = reply["joinlist"]["join"];
  property = reply["joinlist"]["property"];
  // Without a list the old passengers and isCurrent stay as they are, although the collection and
  // the joinlist have been taken over.
  if (!told["passengerlist"].isList()) return;
  // Starting from empty drops the passengers who are gone, and lets merge take the records whole
  // instead of changing four fields of old ones.
  list_ = {};
  isCurrent = true;
  for (const Value& record : told["passengerlist"].items()) merge(record);
  classify();
}

void PassengerModel::Maininit(const Value& record) {
  Value told = record["passenger"];
  if (!told["passengerlist"].isList()) told["passengerlist"] = Value::list();
  pools.fill({.status = told["status"].whole(kNo)});
  enableUse.page = upPassengerUse.page = 1;
  // updateData overwrites join and property from the joinlist, so the present ones are passed back
  // in to survive.
  updateData(
      Value::record({{"passenger", told}, {"joinlist", Value::record({{"join", join}, {"property", property}})}}));
}

void PassengerModel::addPassenger(const Value& record) {
  merge(record);
  classify();
}

// A known passenger gets only the four listed fields, and of these only the ones in the record, so
// a partial record leaves the rest alone. An unknown one is added if the table has his pass_id;
// otherwise he is logged and skipped, since quality and kind are read from his row.
void PassengerModel::merge(const Value& record) {
  if (const PassengerPtr known = find(record["unique_id"].whole())) {
    Value changes = Value::record();
    for (const char* field : {"exp", "pos", "level", "tank_unique_id"})
      if (record[field].exists()) changes[field] = record[field];
    known->bindAll(changes);
  } else if (config("passenger")[record["pass_id"].whole()].exists()) {
    list_.update(record);
  } else {
    logWarning("there is no passenger {}", record["pass_id"].text());
  }
}

void PassengerModel::classify() {
  atPosList_.clear();
  enableUse.all.clear();
  upPassengerUse.all.clear();
  for (const auto& [id, one] : list_.all()) {
    if (one->isMounted()) atPosList_[one->tank_unique_id].push_back(one);
    if (one->isFree()) enableUse.all.push_back(one);
    if (one->isFree() && one->isWhole()) upPassengerUse.all.push_back(one);
  }
  for (auto& [tankUid, crew] : atPosList_) std::ranges::stable_sort(crew, {}, &PassengerEntity::passengerType);
  std::ranges::stable_sort(enableUse.all, {}, [](const PassengerPtr& one) {
    return std::tuple(one->iscomplete(), -one->quality(), one->passengerType());
  });
  // getAutoEnablePassenger takes from the front, so within a kind the lowest quality comes first
  // and is offered first.
  std::ranges::stable_sort(upPassengerUse.all, {},
                           [](const PassengerPtr& one) { return std::pair(-one->passengerType(), one->quality()); });
  updateStrong();
}

void PassengerModel::updateStrong() const {
  double weight = 0, levels = 0;
  for (const auto& [tankUid, crew] : atPosList_)
    for (const PassengerPtr& one : crew) {
      // Quality 1 counts 1, quality 3 counts 4 and quality 5 counts 16, so twelve passengers of
      // quality 5 give 192, a full bar at level 80. The shift needs a quality of at least 1.
      weight += 1 << (one->quality() - 1);
      levels += one->level;
    }
  const int64_t level = player::commander().level;
  auto& advice = model<strong::StrongModel>();
  advice.setProgress(strong::kPassengerQualities, level < kExpectedFrom ? 0 : weight / crewExpectedAt(level));
  advice.setProgress(strong::kPassengerLevels, levels / kAllLevels);
}

// --- The passengers

std::vector<PassengerPtr> PassengerModel::atTank(int64_t tankUid) const {
  const auto found = atPosList_.find(tankUid);
  return found == atPosList_.end() ? std::vector<PassengerPtr>() : found->second;
}

Bonus PassengerModel::getAttribute(int64_t tankUid) const {
  Bonus sum;
  for (const PassengerPtr& one : atTank(tankUid)) sum += one->getAttr1();
  return sum;
}

PassengerPtr PassengerModel::getSelectPassengerEntity(int64_t tankUid, std::optional<int> index, Mode mode) const {
  if (mode == AmongFree) return enableUse.at(index.value_or(1));
  const auto crew = atTank(tankUid);
  if (crew.empty()) return enableUse.at(1);
  for (const PassengerPtr& one : crew)
    if (!index || one->passengerType() == *index) return one;
  return nullptr;
}

// --- Upgrading

void PassengerModel::refreshUpPassengerUse(int64_t pupilUid) {
  classify();  // the passenger who was upgraded before is material again
  std::erase(upPassengerUse.all, find(pupilUid));
}

std::vector<PassengerPtr> PassengerModel::getAutoEnablePassenger() const {
  std::vector<PassengerPtr> offer;
  // Passengers of quality 5 or more are left out unless they are nurses; the player has to pick
  // them by hand.
  for (const PassengerPtr& one : upPassengerUse.all)
    if (offer.size() < kMostMaterial && (one->isNurse() || one->quality() < kLegendary)) offer.push_back(one);
  return offer;
}

// --- The collection

std::vector<std::vector<Value>> PassengerModel::getTujianList() {
  std::vector<Value> rows;
  for (const auto& [id, row] : config("passenger").fields())
    if (row["type"].whole() != kNurse) rows.push_back(row);
  std::ranges::sort(rows, {}, [](const Value& row) {
    return std::tuple(row["quality"].whole(), row["type"].whole(), row["id"].whole());
  });
  // Rounds up: nine rows give (9 + 3) / 4 = 3 pages, and the row with number 8 lands alone on the
  // last one.
  std::vector<std::vector<Value>> pages((rows.size() + kOnACataloguePage - 1) / kOnACataloguePage);
  for (size_t number = 0; number < rows.size(); ++number) pages[number / kOnACataloguePage].push_back(rows[number]);
  return pages;
}

bool PassengerModel::hasCollected(int64_t passengerId) const {
  return std::ranges::any_of(collect.items(), [&](const Value& id) { return id.whole() == passengerId; });
}

std::map<std::string, int64_t> PassengerModel::getAddAttr() const {
  std::map<std::string, int64_t> amounts;
  // Rows without a tujian_type add nothing; two collected rows of the same type with 50 and 30 add
  // up to 80.
  for (const Value& id : collect.items())
    if (const Value& row = config("passenger")[id.whole()]; row["tujian_type"].whole())
      amounts[row["tujian_type"].text()] += row["tujian_val"].whole();
  return amounts;
}

std::optional<int64_t> PassengerModel::getAddAttrSingle(int64_t kind) const {
  const auto amounts = getAddAttr();
  const auto found = amounts.find(std::to_string(kind));
  return found == amounts.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace passenger
