/*
 * Joins the technology tables with the levels that the commander has reached. The free functions
 * read the tables alone, while the model keeps the activated technologies by id and the sum of
 * their bonuses. Both `init` and later updates pass through `updateTechnologyList`, which keeps
 * that sum in step with the records. The red dots build on each other: a template has one if any
 * of its technologies has.
 */
#include "technology/TechnologyModel.h"

#include <algorithm>
#include <sstream>

#include "base/Log.h"
#include "core/Config.h"
#include "core/Records.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"

namespace technology {
using namespace player;

namespace {
constexpr TextId kAttributeNames[] = {3008_text, 3009_text, 3010_text, 10007_text, 10008_text, 10009_text};
}

// --- What the tables say

const Value& getTechnologyConfigById(int64_t id) { return config("technology_type")[id]; }

std::vector<Value> getTechnologyConfigListByTemplateIndex(int templateNumber) {
  std::vector<Value> rows;
  for (const auto& [id, row] : config("technology_type").fields())
    if (row["template"].whole() == templateNumber) rows.push_back(row);
  // Sorted by the number, so 10 comes after 9 whatever order the table's fields have.
  std::ranges::sort(rows, {}, [](const Value& row) { return row["id"].whole(); });
  return rows;
}

TechnologyLevel valuesOf(const TechnologyEntity& technology) {
  return {config("technology_value"), technology.id, technology.level};
}

std::string attributeNameOf(const TechnologyLevel& values) {
  // Attributes count from 1, so an existing row must hold 1 to 6.
  return values.exists() ? text(kAttributeNames[values.attribute - 1]) : "";
}

std::string amountOf(const TechnologyLevel& values) {
  constexpr int kDigits = 12;  // with more digits, 1.002 would show as 0.20000000000002%
  std::ostringstream amount;
  amount.precision(kDigits);
  // A factor is shown as its gain over 1: 1.05 becomes "5%". Any other value is shown as it is, 25
  // as "25".
  amount << (values.isFactor() ? (values.value - 1) * 100 : values.value) << (values.isFactor() ? "%" : "");
  return amount.str();
}

std::string getImgUrlByIndex(int64_t id) { return fillIn("Resources/technology/%d.png", id); }

// --- The commander's own

void TechnologyModel::init(const Value& records) {
  technologies_.clear();
  updateTechnologyList(records);
}

void TechnologyModel::updateTechnologyList(const Value& list) {
  forEach(list, [this](const Value& record) {
    const int64_t id = record["id"].whole();
    if (getTechnologyConfigById(id).exists())
      technologies_[id] = {id, record["level"].whole(1), record["current_level_exp"].whole()};
    else
      logWarning("that is no technology: {}", record.json());
  });
  // Summed anew from all technologies. Adding just the listed ones would count a technology twice
  // once its level rises.
  bonus_ = {};
  for (const auto& [id, technology] : technologies_) bonus_ += valuesOf(technology).bonus();
}

TechnologyEntity TechnologyModel::getCurrentTechUserData(int64_t id) const {
  return isActivated(id) ? technologies_.at(id) : TechnologyEntity{id};
}

int64_t TechnologyModel::unlockLevel(int templateNumber) {
  return templateNumber == 1 ? 1 : templateNumber == 2 ? 30 : 0;
}

bool TechnologyModel::testOpen(int templateNumber) {
  // The first test is needed because 0 stands for "never": without it, any level would be enough
  // for templates 3 and 4.
  return unlockLevel(templateNumber) && commander().level >= unlockLevel(templateNumber);
}

bool TechnologyModel::isOffered(int64_t id) {
  return commander().level >= getTechnologyConfigById(id)["level"].whole();
}

bool TechnologyModel::canUpgradeOrNotByTechId(int64_t id) const {
  const TechnologyEntity technology = getCurrentTechUserData(id);
  // Owning exactly the price is enough, but the level must be below the maximum: at a maximum of
  // 5, level 4 passes and level 5 doesn't.
  return valuesOf(technology).books <= commander().technologyHammer &&
         technology.level < model<UserInfoModel>().getMaxTechnologyLevelByUserLevel();
}

bool TechnologyModel::hasRedDot(int64_t id) const {
  // A technology that awaits activation has a dot however few books there are.
  return isOffered(id) && (!isActivated(id) || canUpgradeOrNotByTechId(id));
}

bool TechnologyModel::hasTemplateRedDot(int templateNumber) const {
  return std::ranges::any_of(getTechnologyConfigListByTemplateIndex(templateNumber),
                             [this](const Value& row) { return hasRedDot(row["id"].whole()); });
}

}  // namespace technology
