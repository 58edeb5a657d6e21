/*
 * Keeps the player's tanks by their unique ids, and beside them the formation as a map from
 * position keys to those ids. Server records come in through `updateTank`, which checks them
 * before they reach `tanks_`; `init` first brings the tanks up to date and then the formation,
 * which can only name tanks already known. The formation is stored twice, in `formation_` and in
 * each tank's `formation_id`, and the two must change together. The lists for screens are built
 * from both.
 */
#include "tank/GarageModel.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "base/Log.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "levelup/RoleUpgradeModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "tank/MonsterConfig.h"

namespace tank {
using namespace reddot;

namespace {
constexpr TextId kTalents[] = {14021_text, 14022_text, 14023_text, 14024_text, 14025_text, 14026_text, 14027_text};
}  // namespace

GarageModel::GarageModel() {
  // Until a reply or the event opens a position, it counts as locked.
  for (int position = 1; position <= kPositions; ++position) formation_[positionKey(position)] = kLocked;
  EventUtil::add(levelup::FORMATION_OPENED, life(), [this](const Value& positions) { openFormation(positions); });
}

// --- What replies tell

void GarageModel::init(const Value& main) {
  // Begins with all tanks known so far and strikes out those that the reply names; the rest are
  // removed. The ids are collected first because `removeTank` changes `tanks_`, which must not
  // happen while walking through it.
  std::set<int64_t> gone;
  for (const auto& [uniqueId, tank] : tanks_.all()) gone.insert(uniqueId);
  forEach(main["tank"], [&](const Value& record) {
    if (const TankPtr tank = updateTank(record)) gone.erase(tank->unique_id);
  });
  for (const int64_t uniqueId : gone) removeTank(uniqueId);
  // This comes after the tanks, since an id that `tanks_` doesn't know would leave its position
  // empty.
  updateFormation(main);
}

void GarageModel::updateFormation(const Value& reply) {
  const Value& told = reply["formation"];
  if (!told.isRecord()) return;
  // This must run while `formation_` still holds the old positions, because `selectedTanks` reads
  // them. It also clears the way for the loop below, where `isBattle` then means that this reply
  // has already placed the tank.
  for (const TankPtr& tank : selectedTanks()) tank->formation_id = 0;
  for (int position = 1; position <= kPositions; ++position) {
    const std::string key = positionKey(position);
    const int64_t uniqueId = told[key].whole(kLocked);
    const TankPtr tank = tanks_.find(uniqueId);
    const bool stands = tank && !tank->isBattle();  // a tank stands on one position at most: the first that names it
    if (stands) tank->formation_id = position;
    // If both p_1 and p_2 name tank 7, p_1 keeps 7 and p_2 becomes empty. An unknown id also gives
    // an empty position, and a key that the reply leaves out gives a locked one.
    formation_[key] = stands || uniqueId == kLocked ? uniqueId : kEmpty;
  }
}

void GarageModel::openFormation(const Value& positions) {
  // Positions that are already open are skipped, because setting them to `kEmpty` would drop the
  // tank that stands there. Keys for which `positionOf` gives 0 are skipped too.
  for (const Value& key : positions.items())
    if (const int position = positionOf(key.text()); position && !isOpen(position))
      formation_[positionKey(position)] = kEmpty;
}

void GarageModel::updateTankListBySerData(const Value& tanks) {
  forEach(tanks, [this](const Value& record) { updateTank(record); });
}

TankPtr GarageModel::updateTank(const Value& record) {
  const int64_t uniqueId = record["unique_id"].whole();
  const TankPtr known = tanks_.find(uniqueId);
  // A record that changes a known tank may leave out its kind, which is then taken from the tank
  // itself. For a new tank the kind falls back to 0.
  const int64_t tankId = record["tank_id"].whole(known ? known->tank_id() : 0);
  if (uniqueId <= 0 || !MonsterConfig::getItem(MonsterType::TANK, tankId).exists()) {
    logWarning("that is no tank: {}", record.json());
    return nullptr;
  }
  tanks_.update(record);
  return tanks_.find(uniqueId);
}

void GarageModel::updateEntityData(const Value& record) {
  if (tanks_.find(record["unique_id"].whole())) updateTank(record);
}

void GarageModel::addTank(const Value& record) {
  const TankPtr tank = updateTank(record);
  if (!tank) return;
  // The flag is worked out anew with each tank received, and the red dot is only signalled when
  // its kind is in `picAddList`.
  tank->isNew = std::ranges::any_of(picAddList.items(), [&](const Value& id) { return id.whole() == tank->tank_id; });
  if (tank->isNew) RedDotCommand::emitSignal(RedDotType::M_GARAGE, Mark::New);
}

void GarageModel::removeTank(const Value& idOrRecord) {
  // For a record this reads its `unique_id`; for a plain number it falls back to the number
  // itself.
  const TankPtr tank = tanks_.find(idOrRecord["unique_id"].whole(idOrRecord.whole()));
  if (!tank) return;
  // The exchange clears the tank's `formation_id` and yields the old position in one step, so both
  // sides of the formation agree before the tank goes.
  if (tank->isBattle()) formation_[positionKey(std::exchange(tank->formation_id, 0))] = kEmpty;
  tanks_.remove(tank->unique_id);
}

void GarageModel::removeResolveList(const Value& tanks) {
  forEach(tanks, [this](const Value& tank) { removeTank(tank); });
}

// --- The tanks

std::vector<TankPtr> GarageModel::totalTanks() const {
  // A tank appears once in this list only as long as `formation_` and `formation_id` agree, since
  // the first half is chosen by the one and the second half by the other.
  std::vector<TankPtr> all = selectedTanks();
  std::ranges::move(unselectedTanks(), std::back_inserter(all));
  return all;
}

std::vector<TankPtr> GarageModel::selectedTanks() const {
  std::vector<TankPtr> selected;
  for (int position = 1; position <= kPositions; ++position)
    if (const TankPtr tank = tankAt(position)) selected.push_back(tank);
  return selected;
}

std::vector<TankPtr> GarageModel::unselectedTanks() const {
  std::vector<TankPtr> unselected;
  for (const auto& [uniqueId, tank] : tanks_.all())
    if (!tank->isBattle()) unselected.push_back(tank);
  // Tanks of equal worth keep the order in which `tanks_` lists them.
  std::ranges::stable_sort(unselected, isBetter);
  return unselected;
}

bool GarageModel::isBetter(const TankPtr& one, const TankPtr& other) {
  const auto worth = [](const TankEntity& tank) {
    // The tuple compares from left to right: a tank of quality 4 at level 1 comes before one of
    // quality 3 at level 60. Two equal tanks are neither better than the other, as sorting
    // requires.
    return std::tuple(tank.quality(), tank.star(), tank.level(), tank.tank_id());
  };
  return worth(*one) > worth(*other);
}

// --- The formation

TankPtr GarageModel::tankAt(int position) const { return tanks_.find(formation_[positionKey(position)].whole()); }

// A position without an entry counts as locked.
bool GarageModel::isOpen(int position) const { return formation_[positionKey(position)].whole(kLocked) != kLocked; }

int GarageModel::getUnlockLevelByIndex(int position) {
  // Positions count from 1 and the array from 0, so position 1 reads entry 0.
  return position >= 1 && position <= kPositions ? kPositionLevels[position - 1] : 0;
}

std::string GarageModel::getLittleIconByTankId(int64_t tankId) {
  return fillIn("tank/little_icon/%d.png", config("tank")[tankId]["icon"].whole());
}

std::vector<std::string> GarageModel::getTalentMap() {
  std::vector<std::string> names;
  for (const TextId talent : kTalents) names.push_back(text(talent));
  return names;
}

}  // namespace tank
