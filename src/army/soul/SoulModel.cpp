/*
 * Keeps the souls in list_ and derives two views from it, the souls on each tank and the free
 * ones. init(), update() and remove() change list_ and end in classify(), which rebuilds both
 * views from scratch; the questions about a tank read them through atTank(). A new method that
 * changes list_ must call classify() too, or the views go stale.
 */
#include "soul/SoulModel.h"

#include <set>

#include "base/Log.h"
#include "core/Config.h"
#include "core/TextUtil.h"

namespace soul {

void SoulModel::init(const Value& records) {
  // Held souls 1, 2 and 3 with records for 2 and 4 leave 1 and 3 in `gone`. The ids are gathered
  // first, so that list_ isn't changed while it is being walked.
  std::set<int64_t> gone;
  for (const auto& [uniqueId, soul] : list_.all()) gone.insert(uniqueId);
  for (const Value& record : records.items()) gone.erase(record["unique_id"].whole());
  for (const auto& [key, record] : records.fields()) gone.erase(record["unique_id"].whole());
  for (const int64_t uniqueId : gone) list_.remove(uniqueId);
  update(records);
}

void SoulModel::update(const Value& records) {
  const auto merge = [this](Value record) {
    if (list_.find(record["unique_id"].whole()))
      record.remove("soul_id");  // a soul never changes its kind
    else if (!config("soul")[record["soul_id"].whole()].exists())
      return logWarning("there is no soul {}", record["soul_id"].text());
    list_.update(record);
  };
  for (const Value& record : records.items()) merge(record);
  for (const auto& [key, record] : records.fields()) merge(record);
  classify();
}

void SoulModel::remove(int64_t uniqueId) {
  list_.remove(uniqueId);
  classify();
}

void SoulModel::classify() {
  atPosList_.clear();
  enableUse.all.clear();
  // An empty pos() makes a soul free, whatever its tank_unique_id says. A tank gets an entry in
  // atPosList_ only when a soul is on it.
  for (const auto& [id, soul] : list_.all())
    (soul->pos().empty() ? enableUse.all : atPosList_[soul->tank_unique_id]).push_back(soul);
  for (auto& [tankUid, souls] : atPosList_)
    std::ranges::sort(souls, {}, [](const SoulPtr& soul) { return soul->pos(); });
}

std::vector<SoulPtr> SoulModel::atTank(int64_t tankUid) const {
  const auto found = atPosList_.find(tankUid);
  return found == atPosList_.end() ? std::vector<SoulPtr>() : found->second;
}

Soul::Sums SoulModel::getAttribute(int64_t tankUid) const {
  Soul::Sums sums;
  for (const SoulPtr& soul : atTank(tankUid)) sums[soul->soulType()] += soul->getAttr1().num;
  return sums;
}

SoulPtr SoulModel::getSelectSoulEntity(int64_t tankUid, std::optional<int> index, Mode mode) const {
  if (mode == AmongFree) return enableUse.at(index.value_or(1));
  const auto mounted = atTank(tankUid);
  // A tank without souls ignores `index`, but one with souls gives null for a slot that is empty.
  if (mounted.empty()) return enableUse.at(1);
  for (const SoulPtr& soul : mounted)
    if (!index || soul->pos() == "p_" + std::to_string(*index)) return soul;
  return nullptr;
}

int SoulModel::getKey(const std::vector<SoulPtr>& souls, const SoulEntity& soul) {
  // Souls are matched by unique id, not by pointer. The + 1 keeps 0 free for a soul that isn't
  // there.
  const auto found = std::ranges::find(souls, soul.unique_id(), [](const SoulPtr& one) { return one->unique_id(); });
  return found == souls.end() ? 0 : int(found - souls.begin()) + 1;
}

const Value& SoulModel::positions() { return config("soul_position_limit"); }

std::string SoulModel::getSoulIconBySoulId(int64_t soulId) {
  const Value& row = config("soul")[soulId];
  return row.exists() ? fillIn("res/soul/%d_%d.png", row["type"], row["quality"]) : "";
}

std::string SoulModel::getSoulNameBySoulId(int64_t soulId) { return tableText(config("soul")[soulId], "name"); }

}  // namespace soul
