/*
 * Keeps the list of what can be dismantled on the present tab, and beside it a set of selected
 * unique ids. Since the selection holds ids, it can be carried over when the list is built anew.
 * The preview of the awards and the string for the request both walk the list and pick what is
 * selected, so they cover the same things.
 */
#include "dismantle/ResolveModel.h"

#include "core/Config.h"
#include "core/Holdings.h"
#include "equip/EquipModel.h"
#include "rules/Refund.h"
#include "tank/GarageModel.h"

namespace dismantle {

namespace {
constexpr int64_t kBlue = 3;
}

// The selection is cleared before `update`, which keeps each former id that occurs in the new
// list: gear with the same id as a selected tank would otherwise come up selected.
void ResolveModel::switchTo(Tab tab) {
  tab_ = tab;
  clearSelectList();
  update();
}

void ResolveModel::update() {
  offer_.clear();
  if (tab_ == Tab::Gear) {
    for (const auto& gear : model<equip::EquipModel>().getFreeList()) offer_.push_back({.gear = gear});
  } else {
    for (const auto& tank : model<tank::GarageModel>().unselectedTanks())
      if (!tank->is_train() && !tank->expedition_status) offer_.push_back({.tank = tank});
  }
  // The set must be emptied first, because `select` toggles and would deselect an id that is still
  // in it. From {12, 57} with only 57 still on offer, {57} remains.
  const std::set<int64_t> former = std::exchange(selected_, {});
  for (const Candidate& candidate : offer_)
    if (former.contains(candidate.uniqueId())) select(candidate);
}

void ResolveModel::select(const Candidate& candidate) {
  if (!selected_.erase(candidate.uniqueId())) selected_.insert(candidate.uniqueId());
}

// Only inserts, so nothing is deselected, and better pieces that the player ticked by hand stay
// selected.
void ResolveModel::selectAll() {
  for (const Candidate& candidate : offer_)
    if (candidate.quality() <= kBlue) selected_.insert(candidate.uniqueId());
}

Value ResolveModel::getRewardData() const {
  Refund refund(config);
  for (const Candidate& candidate : offer_) {
    if (!testSelect(candidate)) continue;
    if (const auto& tank = candidate.tank)
      refund.addTank(recordOf(tank->tank_id, tank->level, tank->exp, tank->reform_stage, tank->advance_level));
    else
      refund.addGear(candidate.gear->row(), candidate.gear->silver);
  }
  return refund.awards();
}

std::string ResolveModel::getSelectParams() const {
  std::string names;
  for (const Candidate& candidate : offer_) {
    if (!testSelect(candidate)) continue;
    if (candidate.gear) names += std::to_string(candidate.gear->getType()) + "-";
    names += std::to_string(candidate.uniqueId()) + ",";
  }
  return names;
}

}  // namespace dismantle
