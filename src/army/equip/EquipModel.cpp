/*
 * Holds the player's gear and fragments and keeps them in step with the server's replies. Records
 * of gear pass isGear before they reach totalEquipList. The methods that take the replies to
 * wearing and strengthening compare strength before and after the update and leave the difference
 * in addAttribute_ for the screens. The rest sorts and filters the list, or works out what a set
 * of gear gives a tank, going by the tank's own `equip` and not by each piece's tank_unique_id.
 */
#include "equip/EquipModel.h"

#include <algorithm>
#include <cmath>

#include "core/Config.h"
#include "equip/Gains.h"
#include "tank/GarageModel.h"

namespace equip {
using namespace tank;

namespace {
constexpr int64_t kMostFragments = 1'000'000'000;

// Compares as tuples, so an earlier part outweighs all later ones: worn gear of quality 2 precedes
// free gear of quality 5.
bool comesFirst(const EquipPtr& one, const EquipPtr& other) {
  const auto rank = [](const EquipEntity& gear) {
    return std::tuple(gear.isLoad(), gear.getQuality(), gear.level(), gear.equip_id());
  };
  return rank(*one) > rank(*other);
}

// A piece of gear with its alloys, as a tank would wear it. Its empty sockets get the alloys of the piece that it
// replaces.
Gear::Worn asWorn(const EquipPtr& gear, const EquipPtr& replaced = nullptr) {
  Gear::Worn worn{gear->row(), gear->level};
  // The piece's own alloys come second and overwrite those of the replaced one: if the old piece
  // has kinds 1 and 2 and the new one has kind 2, the result is the old kind 1 with the new kind
  // 2.
  for (const EquipPtr& piece : {replaced, gear})
    for (int kind = 1; piece && kind <= Gear::kAlloyKinds; ++kind)
      if (const AlloyPtr alloy = piece->getAlloyEntityByAlloyId(kind)) worn.alloys[kind - 1] = alloy->getAttribute();
  return worn;
}

bool isGear(const Value& record) {
  return record["unique_id"].whole() > 0 && config("equip")[record["equip_id"].whole()].exists();
}
}  // namespace

// --- What replies tell

void EquipModel::init(const Value& main) {
  constant_ = main["constant"];
  Value gear = Value::list();
  for (const char* component : Gear::kComponents)
    for (const Value& record : main["equip"][component].items())
      if (isGear(record)) gear.add(record);
  totalEquipList.replaceAll(gear);
  fragments.clear();
  for (const Value& some : main["equip_fragment"].items()) addFragments(some["equip_id"].whole(), some["num"].whole());
}

void EquipModel::add(const Value& equip) {
  // isNew is set after the update, because binding a record clears it.
  if (isGear(equip)) totalEquipList.update(equip).isNew = true;
}

void EquipModel::addFragments(int64_t equipId, int64_t num) {
  if (!config("equip")[equipId].exists()) return;
  // No kind stays in the map with 0 or less: taking 30 or 50 from 30 erases the entry, so listOf
  // has no stack for it.
  if ((fragments[equipId] += std::clamp(num, -kMostFragments, kMostFragments)) <= 0) fragments.erase(equipId);
}

// Looks for the piece first, because Records::update would add an unknown one, which is what `add`
// relies on.
void EquipModel::updateAllEquipList(const Value& byComponent) {
  for (const auto& [component, records] : byComponent.fields())
    for (const Value& record : records.items())
      if (isGear(record) && totalEquipList.find(record["unique_id"].whole())) totalEquipList.update(record);
}

void EquipModel::loadEquip(const Value& reply, int64_t tankUid) {
  auto& garage = model<GarageModel>();
  const TankPtr tank = reply["tank"][tankUid].exists() ? garage.getEntityByUniqueID(tankUid) : nullptr;
  // Taken before the three updates below, so that the difference to `now` covers tank, gear and
  // alloys together.
  const TankAttributes before = tank ? tank->total() : TankAttributes{};
  garage.updateTankListBySerData(reply["tank"]);
  updateAllEquipList(reply["equip"]);
  model<AlloyModel>().updateAlloyPos(reply["alloy"]);

  // Cleared even when the reply doesn't name the tank, so that an earlier change isn't shown
  // again.
  addAttribute_.clear();
  if (!tank) return;
  const TankAttributes now = tank->total();
  noteChange({.attack = double(now.attack) - double(before.attack),
              .defense = double(now.defense) - double(before.defense),
              .blood = double(now.blood) - double(before.blood)},
             reply);
}

void EquipModel::strengthenEquip(const Value& reply, int64_t uniqueId) {
  const EquipPtr gear = totalEquipList.find(uniqueId);
  // `gear` stays the same object through the update, so getProperty gives the old value here and
  // the new one below.
  const double before = gear ? gear->getProperty() : 0;
  isCrit_ = reply["is_crit"].whole() == 1;
  addLevel_ = reply["add_level"].whole();
  updateAllEquipList(reply["equip"]);

  addAttribute_.clear();
  if (!gear) return;
  TankBonus change;
  // The difference is rounded, not the two values: going from 100.4 to 120.6 shows 20, not 21.
  Gear::addProValue(Gear::raisedBy(gear->getType()), std::round(gear->getProperty() - before), change);
  noteChange(change, reply);
}

// A zero change makes no toast, except for fight power, which gets one whenever the reply names
// it; its second argument is true for a gain.
void EquipModel::noteChange(const TankBonus& points, const Value& reply) {
  if (points.attack) addAttribute_.push_back(attributeToast(Gear::kAttack, points.attack));
  if (points.defense) addAttribute_.push_back(attributeToast(Gear::kDefense, points.defense));
  if (points.blood) addAttribute_.push_back(attributeToast(Gear::kBlood, points.blood));
  if (const Value& power = reply["add_fight_power"]; power.exists())
    addAttribute_.push_back(fightPowerToast(power.whole(), power.whole() > 0));
}

void EquipModel::remove(int64_t uniqueId) {
  if (!totalEquipList.find(uniqueId)) return;
  totalEquipList.remove(uniqueId);
  model<AlloyModel>().freeAlloysOf(uniqueId);
}

void EquipModel::removeResolveList(const Value& uniqueIds) {
  forEach(uniqueIds, [this](const Value& uniqueId) { remove(uniqueId.whole()); });
}

void EquipModel::updateResolveList(const Value& levels) {
  forEach(levels, [this](const Value& kept) {
    if (const EquipPtr gear = totalEquipList.find(kept["uniqueId"].whole())) gear->level = kept["level"].whole(1);
  });
}

// --- The gear

std::vector<EquipPtr> EquipModel::listOf(int slot, int64_t firstTankUid) const {
  std::vector<EquipPtr> list;
  for (const auto& [id, gear] : totalEquipList.all())
    if (!slot || gear->getType() == slot) list.push_back(gear);
  std::ranges::stable_sort(list, comesFirst);
  if (slot) {
    std::stable_partition(list.begin(), list.end(), [&](const EquipPtr& gear) { return gear->isWornBy(firstTankUid); });
    return list;
  }
  for (const auto& [equipId, num] : fragments)
    list.push_back(std::make_shared<EquipEntity>(Value::record({{"equip_id", equipId}, {"num", num}})));
  // Each fragment entry added one element, so the last fragments.size() elements are sorted by
  // themselves and stay behind the gear.
  std::stable_sort(list.end() - std::ssize(fragments), list.end(), comesFirst);
  return list;
}

std::vector<EquipPtr> EquipModel::getFreeList() const {
  std::vector<EquipPtr> list = listOf(0);
  std::erase_if(list, [](const EquipPtr& gear) {
    return gear->isFragment() || gear->isLoad() || gear->expedition_tank_unique_id > 0;
  });
  return list;
}

EquipPtr EquipModel::getFirstFreeEquip(int slot) const {
  EquipPtr first;
  for (const auto& [id, gear] : totalEquipList.all())
    if (gear->getType() == slot && !gear->isLoad() && (!first || comesFirst(gear, first))) first = gear;
  return first;
}

bool EquipModel::isEquipHasRedDot() const {
  return std::ranges::any_of(totalEquipList.all(), [](const auto& held) { return held.second->hasRedDot(); });
}

// --- What tanks wear

EquipPtr EquipModel::wornBy(int64_t tankUid, int slot) const {
  const TankPtr tank = model<GarageModel>().getEntityByUniqueID(tankUid);
  return tank ? totalEquipList.find(tank->equip()[Gear::componentOf(slot)].whole()) : nullptr;
}

int EquipModel::getCurrentEquipSuitNum(int64_t suitId, int64_t tankUid) const {
  int count = 0;
  for (int slot = 1; slot <= Gear::kSlots; ++slot)
    if (const EquipPtr gear = wornBy(tankUid, slot)) count += gear->getSuitID() == suitId;
  return count;
}

TankBonus EquipModel::bonusOf(const Value& loadout) const {
  std::vector<Gear::Worn> pieces;
  for (const char* component : Gear::kComponents)
    if (const EquipPtr gear = totalEquipList.find(loadout[component].whole())) pieces.push_back(asWorn(gear));
  return Gear::bonusOf(pieces, config("equip_suit"), constant_);
}

TankBonus EquipModel::getExpeditionEquipProperty(int64_t tankUid) const {
  const TankPtr tank = model<GarageModel>().getEntityByUniqueID(tankUid);
  return tank ? bonusOf(tank->expedition_equip) : TankBonus{};
}

// Chooses slot by slot, then judges the choice as a whole by computing fight power with and
// without it. A tank that is unknown or not in the formation gets all 0.
GearIds EquipModel::getEquipmentData(int64_t tankUid) const {
  GearIds better{};
  const TankPtr tank = model<GarageModel>().getEntityByUniqueID(tankUid);
  if (!tank || !tank->isBattle()) return better;
  // isFirstPrioritySecond returns true when nothing is free, so `free` isn't null where its id is
  // read.
  for (int slot = 1; slot <= Gear::kSlots; ++slot)
    if (const EquipPtr free = getFirstFreeEquip(slot); !isFirstPrioritySecond(wornBy(tankUid, slot), free))
      better[slot - 1] = free->unique_id;

  std::vector<Gear::Worn> now, then;
  for (int slot = 1; slot <= Gear::kSlots; ++slot) {
    const EquipPtr worn = wornBy(tankUid, slot), chosen = totalEquipList.find(better[slot - 1]);
    if (worn) now.push_back(asWorn(worn));
    // The chosen piece is weighed with the worn one's alloys in its empty sockets. A slot without
    // a choice counts the same on both sides.
    if (chosen || worn) then.push_back(asWorn(chosen ? chosen : worn, worn));
  }
  const auto powerWith = [&](const std::vector<Gear::Worn>& pieces) {
    const TankBonus bonus = Gear::bonusOf(pieces, config("equip_suit"), constant_);
    return fightPowerOf(attributesOf(tank->basics(), tank->talent().row, bonus));
  };
  // Losing a suit's bonus may cost the tank more than better pieces add.
  return powerWith(then) > powerWith(now) ? better : GearIds{};
}

// A higher property settles it for `first` alone; after that a lower quality loses, then level and
// kind decide, and a full tie goes to `first`. So a `first` with property 100, quality 5 and level
// 10 wins over a `second` with 120, 4 and 8, since 10 is above 8.
bool EquipModel::isFirstPrioritySecond(const EquipPtr& first, const EquipPtr& second) {
  if (!second || !first) return !second;
  if (first->getProperty() > second->getProperty()) return true;
  if (first->getQuality() < second->getQuality()) return false;
  return std::pair(first->level(), first->equip_id()) >= std::pair(second->level(), second->equip_id());
}

}  // namespace equip
