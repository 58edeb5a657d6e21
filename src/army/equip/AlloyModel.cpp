/*
 * Works out what alloys add and are worth, picks the free ones to devour, and takes over the
 * changes that replies bring. The alloys live in `totalAlloyList`, while the selection has only
 * their ids, which are looked up again at each use, so that an alloy that has gone or been
 * socketed drops out by itself. `updateAlloyPos` and `afterUpgradToRefresh` store the change of
 * the attribute, and `getAddAttribute` turns it into the gains to show. It must therefore be
 * called after one of them, with the kind of the alloys that were changed.
 */
#include "equip/AlloyModel.h"

#include <algorithm>

#include "core/Config.h"
#include "core/TextUtil.h"
#include "equip/Gains.h"
#include "rules/FeatureAwards.h"
#include "rules/Gear.h"

namespace equip {
namespace {
constexpr TextId kAlloyLevel = 41004_text, kAlloy = 41005_text;
constexpr size_t kMostAutoSelected = 5;
constexpr int64_t kHighestOfBatch = 3;
constexpr int64_t kMostExp = 1'000'000'000;  // a limit for the experience in replies, so that no sum of it overflows

struct Kind {
  const char* picture;
  TextId attribute;  // the name of the attribute that this kind of alloy raises
};
const Kind kKinds[] = {{"attack", 41001_text}, {"defense", 41002_text}, {"blood", 41003_text}};

// Any kind other than attack and defence is treated as hit points, so the result less 1 is a valid
// index into `kKinds`.
int knownKind(int64_t kind) { return kind == Gear::kAttack || kind == Gear::kDefense ? int(kind) : Gear::kBlood; }
// Levels up to 3 give band 1, 4 to 6 band 2, and higher ones band 3. The -1 of a devoured alloy
// falls into band 1, so icon and colour can still be found.
int bandOf(int64_t level) { return level < 4 ? 1 : level < 7 ? 2 : 3; }
const Value& levelRow(int64_t level) { return config("alloy_level")[level]; }

// 150 of 600 needed gives 25. A level that needs nothing counts as full, which also avoids a
// division by zero. The result can exceed 100.
double percentOfLevel(double exp, int64_t level) {
  const double needed = levelRow(level)["exp"].number();
  return needed > 0 ? exp / needed * 100 : 100;
}
}  // namespace

// --- One alloy

AlloyEntity::AlloyEntity(const Value& recordOrAward) {
  // A record has a unique id and is bound whole. An award without one gives only kind and level:
  // type `ALLOY_2` with `id` 5 is a defence alloy of level 5.
  if (recordOrAward["unique_id"].exists()) {
    bindAll(recordOrAward);
  } else {
    const int64_t type = recordOrAward["type"].whole();
    alloy_id = type == AwardType::ALLOY_1 ? Gear::kAttack : type == AwardType::ALLOY_2 ? Gear::kDefense : Gear::kBlood;
    level = recordOrAward["id"].whole();
  }
}

void AlloyEntity::update(const Value& record) {
  // A field that the record lacks keeps its value, so a reply may bring only what has changed.
  for (BaseProperty* field : std::initializer_list<BaseProperty*>{&level, &pos, &exp, &equip_unique_id})
    if (record[field->name()].exists()) field->read(record[field->name()]);
}

int64_t AlloyEntity::getAttribute(std::optional<int64_t> atLevel) const {
  return config("alloy")[Gear::alloyKey(alloy_id, atLevel.value_or(level))]["plus"].whole();
}

std::string AlloyEntity::getAttributeName() const { return AlloyModel::getAttributeNameByAlloyId(alloy_id); }
std::string AlloyEntity::getAttributeDesc() const { return fillIn("%s+%d", getAttributeName(), getAttribute()); }
std::string AlloyEntity::getNextLevelAttriDesc() const {
  return fillIn("%s+%d", getAttributeName(), getAttribute(std::min(level(), MAX_Level) + 1));
}
std::string AlloyEntity::getName() const { return text(kAlloyLevel, level()) + getAttributeName() + text(kAlloy); }
Color AlloyEntity::getColor() const { return AlloyModel::getColorByLevel(level); }
std::string AlloyEntity::getIcon() const {
  return fillIn("equip/alloy/alloy_%s_%d.png", kKinds[knownKind(alloy_id) - 1].picture, bandOf(level));
}

int64_t AlloyEntity::getTotoalExp() const {
  // The level's total plus what was gathered since: 900 and 50 make 950. Negative experience
  // counts as 0.
  return levelRow(level)["total_exp"].whole() + std::clamp<int64_t>(exp, 0, kMostExp);
}
double AlloyEntity::getUpExpPercent() const { return percentOfLevel(double(exp), level); }

// --- What replies tell

void AlloyModel::init(const Value& alloys) { totalAlloyList.replaceAll(alloys); }

void AlloyModel::add(const Value& award) {
  if (award["num"].whole() > 0) totalAlloyList.update(award["alloy"]);
}

void AlloyModel::updateAlloyPos(const Value& alloys) {
  // Sums up the change over the whole reply. In an exchange, an alloy of 200 that is taken out and
  // one of 300 that is set in leave 100.
  attributeNum_ = 0;
  const auto move = [this](const Value& record) {
    const AlloyPtr alloy = totalAlloyList.find(record["unique_id"].whole());
    if (!alloy) return;
    // The update comes before the sum, since `isFree` must tell the new place: an alloy that is
    // free now was taken out and counts as a loss.
    alloy->update(record);
    attributeNum_ += alloy->isFree() ? -alloy->getAttribute() : alloy->getAttribute();
  };
  for (const Value& record : alloys.items()) move(record);
  for (const auto& [id, record] : alloys.fields()) move(record);
}

void AlloyModel::freeAlloysOf(int64_t gearUid) {
  // Both fields are reset: `isFree` goes by `pos` alone, while this search and
  // `getSelectListByIndex` go by the gear's id.
  for (const auto& [id, alloy] : totalAlloyList.all())
    if (alloy->equip_unique_id == gearUid) alloy->equip_unique_id = 0, alloy->pos = "";
}

// --- The alloys

std::vector<AlloyPtr> AlloyModel::unSelectList(int64_t kind) const {
  std::vector<AlloyPtr> free;
  for (const auto& [id, alloy] : totalAlloyList.all())
    if (alloy->alloy_id == kind && alloy->isFree()) free.push_back(alloy);
  // Compares the level first and the experience only within the same level. `autoSelect` relies on
  // this order when it takes the last alloy as the weakest.
  std::ranges::stable_sort(free, std::greater(), [](const AlloyPtr& it) { return std::pair(it->level(), it->exp()); });
  return free;
}

AlloyPtr AlloyModel::getSelectListByIndex(int64_t kind, int64_t gearUid) const {
  for (const auto& [id, alloy] : totalAlloyList.all())
    if (alloy->alloy_id == kind && !alloy->isFree() && alloy->equip_unique_id == gearUid) return alloy;
  return nullptr;
}

Value AlloyModel::getAttributeListByAlloyId(int64_t kind) {
  Value rows;
  for (int64_t level = 1; level <= AlloyEntity::MAX_Level; ++level)
    if (const Value& row = config("alloy")[Gear::alloyKey(kind, level)]; row.exists())
      rows[std::to_string(level)] =
          Value::record({{"plus", row["plus"]}, {"level", level}, {"name", getAttributeNameByAlloyId(kind)}});
  return rows;
}

std::string AlloyModel::getAttributeNameByAlloyId(int64_t kind) { return text(kKinds[knownKind(kind) - 1].attribute); }

Color AlloyModel::getColorByLevel(int64_t level) {
  constexpr Color colors[] = {{255, 255, 255}, {0, 244, 2}, {251, 136, 0}};
  return colors[bandOf(level) - 1];
}

// --- Devouring

void AlloyModel::autoSelect(const AlloyEntity& target) {
  selection_.clear();
  // The selection has just been emptied, so its worth is passed as 0 and needn't be summed up.
  int64_t room = expExpectMoreMax(target, 0);
  const std::vector<AlloyPtr> candidates = unSelectList(target.alloy_id);
  if (room <= 0 || candidates.empty()) return;
  // A single candidate is taken even if it is worth more than the room. The same holds for the
  // weakest one when the room is no larger than its worth.
  if (candidates.size() == 1 || room <= candidates.back()->getTotoalExp())
    return setUpSelectStatus(candidates.back()->unique_id);
  for (const AlloyPtr& candidate : candidates) {
    // An alloy that is too big is passed over, and smaller ones after it still get their chance.
    // With room for 1000 and worths of 700, 400, 250 and 100, the first leaves 300, 400 is
    // skipped, 250 leaves 50, and 100 is skipped.
    if (selection_.size() == kMostAutoSelected || candidate->getTotoalExp() > room) continue;
    room -= candidate->getTotoalExp();
    setUpSelectStatus(candidate->unique_id);
  }
}

Value AlloyModel::getBatchDataByIndex(int64_t kind) {
  std::map<int64_t, int64_t> countOfLevel;
  for (const AlloyPtr& alloy : unSelectList(kind)) {
    // Alloys that were selected before are counted as well, but `setUpSelectStatus` doesn't add
    // them twice.
    if (alloy->level < 1 || alloy->level > kHighestOfBatch) continue;
    ++countOfLevel[alloy->level];
    setUpSelectStatus(alloy->unique_id);
  }
  // Two alloys of level 1 and one of level 3 give two awards, with `num` 2 and 1, in the order of
  // the levels. The sum for `type` relies on the award types of the three kinds following one
  // another.
  Value awards = Value::list();
  for (const auto& [level, count] : countOfLevel)
    awards.add(Value::record({{"type", AwardType::ALLOY_1 + knownKind(kind) - 1}, {"id", level}, {"num", count}}));
  return awards;
}

void AlloyModel::setUpSelectStatus(int64_t uniqueId) {
  // Each id may be in the selection only once, or its experience would be counted twice.
  if (!isUpSelect(uniqueId)) selection_.push_back(uniqueId);
}

bool AlloyModel::isUpSelect(int64_t uniqueId) const { return std::ranges::count(selection_, uniqueId); }

std::vector<AlloyPtr> AlloyModel::selected(int64_t kind) const {
  std::vector<AlloyPtr> alloys;
  for (const int64_t uniqueId : selection_)
    if (const AlloyPtr alloy = totalAlloyList.find(uniqueId); alloy && alloy->alloy_id == kind && alloy->isFree())
      alloys.push_back(alloy);
  return alloys;
}

int64_t AlloyModel::getSelectUpExp(int64_t kind) const {
  int64_t worth = 0;
  for (const AlloyPtr& alloy : selected(kind)) worth += alloy->getTotoalExp();
  return worth;
}

int64_t AlloyModel::expExpectMoreMax(const AlloyEntity& target, std::optional<int64_t> selectedWorth) const {
  const int64_t cap = levelRow(AlloyEntity::MAX_Level)["total_exp"].whole();
  // With a cap of 10000, a target worth 4000 and 2500 selected, 3500 is left.
  return cap - selectedWorth.value_or(getSelectUpExp(target.alloy_id)) - target.getTotoalExp();
}

double AlloyModel::getSelectExpPercent(const AlloyEntity& target) const {
  // Adds the selected worth to the progress on the present level and stops at 100, even if it
  // would suffice for several levels.
  return std::min(100., percentOfLevel(double(target.exp) + double(getSelectUpExp(target.alloy_id)), target.level));
}

std::string AlloyModel::getSelectUpStr(int64_t kind) const {
  std::vector<std::string> ids;
  for (const AlloyPtr& alloy : selected(kind)) ids.push_back(std::to_string(alloy->unique_id));
  return join(ids, "|");
}

void AlloyModel::afterUpgradToRefresh(const Value& alloys, AlloyEntity& target) {
  for (const Value& record : alloys.items()) {
    // The former values must be read before `update` overwrites them, as the gains are the
    // differences.
    const int64_t formerAttribute = target.getAttribute(), formerWorth = target.getTotoalExp();
    target.update(record);
    attributeNum_ = target.getAttribute() - formerAttribute;
    addExp_ = target.getTotoalExp() - formerWorth;
  }
  // `selected` returns a list of its own, so alloys can be removed from `totalAlloyList` during
  // the loop. The level of -1 also reaches those who still hold a pointer to the alloy.
  for (const AlloyPtr& devoured : selected(target.alloy_id)) {
    devoured->level = -1;
    totalAlloyList.remove(devoured->unique_id);
  }
  // Cleared only now, because the loop above finds the devoured alloys through the selection.
  selection_.clear();
}

std::vector<Attribute::Params> AlloyModel::getAddAttribute(int64_t kind) const {
  // The change of the attribute is below 0 after an alloy was taken out without a replacement.
  return {attributeToast(Gear::Raised(knownKind(kind)), double(attributeNum_)), fightPowerToast(addFightPower_, true)};
}

}  // namespace equip
