/*
 * Keeps the chain of nodes, the encouragements and the expedition's own formation, all filled from
 * server replies. Positions count from 1 and nodes_ from 0, so position 3 is nodes_[2]. After a
 * won fight or an opened chest the chain is moved on locally, without a new list from the server.
 */
#include "expedition/FightJapanModel.h"

#include <algorithm>

#include "core/Config.h"
#include "tank/GarageModel.h"

namespace expedition {

// Finds the tank in two steps: the formation gives the id at this position, and the id is then
// searched for among the enemy's tanks.
Value ExpeEnemyEntity::tankAt(int position) const {
  const int64_t uniqueId = record["formation"][positionKey(position)].whole();
  if (uniqueId == kEmpty || uniqueId == kLocked) return {};
  // The enemy's tanks come as a list, or as a record by their ids.
  for (const Value& tank : record["tank"].items())
    if (tank["unique_id"].whole() == uniqueId) return tank;
  for (const auto& [key, tank] : record["tank"].fields())
    if (tank["unique_id"].whole() == uniqueId) return tank;
  return {};
}

void FightJapanModel::initExpeData(const Value& reply) {
  raisedNum = reply["fuhuo_times"].whole();
  remainTimes = reply["remain_times"].whole();
  nodes_.clear();
  currentIndex_ = kNone;
  int enemies = 0;
  for (const Value& kind : reply["expedition_index_list"].items()) {
    if (nodes_.size() == kMostNodes) break;
    // The number of nodes stored so far is the index of the one being read: with two stored, this
    // is checkpoint_list[2], the third node.
    const Value& record = reply["checkpoint_list"][getExpeEnemyNum()];
    const bool isChest = kind.whole() != 0;
    // Only enemies raise the counter: enemy, chest, enemy get the indices 1, 0, 2.
    nodes_.push_back({.isChest = isChest,
                      .is_open = record["is_open"].whole() == 1,
                      .is_pass = record["is_pass"].whole() == 1,
                      .index = isChest ? 0 : ++enemies,
                      .record = record});
    // After the push the size is this node's position counted from 1. If several nodes are open
    // and not passed, the last of them becomes the current one.
    if (nodes_.back().getStatus() == ExpeEnemyEntity::Current) currentIndex_ = getExpeEnemyNum();
  }
}

void FightJapanModel::updateExDataByIdx(int position) {
  if (position < 1 || position > getExpeEnemyNum()) return;
  nodes_[position - 1].is_pass = true;
  currentIndex_ = position < getExpeEnemyNum() ? position + 1 : kNone;
  // In a chain of five, passing position 3 makes 4 current, and nodes_[3] is that fourth node.
  if (currentIndex_ != kNone) nodes_[position].is_open = true;
}

int FightJapanModel::getTotalEnemyNum() const {
  return int(std::ranges::count(nodes_, false, &ExpeEnemyEntity::isChest));
}

const ExpeEnemyEntity& FightJapanModel::getExpeEnemyDataByIdx(int position) const {
  // Static, because the function returns a reference that must outlive the call.
  static const ExpeEnemyEntity none;
  return position >= 1 && position <= getExpeEnemyNum() ? nodes_[position - 1] : none;
}

int64_t FightJapanModel::getChestAwardById(int64_t id) {
  return config("expedition_chest")[id]["fixed_award"][0]["num"].whole();
}

void FightJapanModel::updateEncourage(const Value& reply) {
  encourageInfo_ = reply["encourageInfo"];
  // A reply without `config` leaves the known costs in place.
  if (reply["config"].size()) encourageConfig_ = reply["config"];
}

void FightJapanGarageModel::updateFormation(const Value& reply) {
  if (!reply["formation"].isRecord()) return;
  formation_ = reply["formation"];
  const auto& garage = model<tank::GarageModel>();
  // Clears the marks of all tanks first; otherwise one that has left the formation would keep its
  // mark.
  for (const auto& [uniqueId, tank] : garage.tanks().all()) tank->expedition_status = false;
  for (int position = 1; position <= kPositions; ++position)
    if (const auto tank = garage.getEntityByUniqueID(formation()[positionKey(position)].whole()))
      tank->expedition_status = true;
}

garage::Condition FightJapanGarageModel::conditionOf(int64_t uniqueId) const {
  const Value& told = conditions_[std::to_string(uniqueId)];
  // Blood is a fraction of the whole: 0.4 stays 0.4, while 1.3 is cut to 1.
  return {.blood = std::clamp(told["current_blood"].number(1), 0.0, 1.0),
          .morale = int(std::clamp<int64_t>(told["morale"].whole(), 0, kFullMorale)),
          .isDead = told["status"].whole() == 1};
}

}  // namespace expedition
