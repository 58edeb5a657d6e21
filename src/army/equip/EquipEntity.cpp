/*
 * Turns a server record or a bare kind id into gear that can tell its name, strength, cost, wearer
 * and pictures. Binding looks up the kind's row in the table `equip` and keeps it with slot and
 * quality; later calls compute from that row and the bound properties. Strength and cost also use
 * the constants held by EquipModel, while alloys and the wearer are looked up in their own models.
 */
#include "equip/EquipEntity.h"

#include "award/AwardItem.h"
#include "core/ColorMapUtil.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "equip/EquipModel.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "tank/GarageModel.h"

namespace equip {
namespace {
constexpr TextId kFragment = 9010_text;
constexpr TextId kComponentNames[] = {9011_text, 9012_text, 9013_text, 9014_text};
constexpr TextId kPropertyInfos[] = {9015_text, 9016_text, 9017_text};

std::string propertyInfo(int slot, double value) {
  return text(kPropertyInfos[Gear::raisedBy(slot) - 1], numberText(value));
}
}  // namespace

EquipEntity::EquipEntity(const Value& recordOrId) {
  bindAll(recordOrId.isRecord() ? recordOrId : Value::record({{"equip_id", recordOrId}}));
  // Set after binding, so that these values win over the record's: the -1 ids make isFragment true
  // and isLoad false.
  if (recordOrId["num"].exists()) unique_id = -1, tank_unique_id = -1, level = 1;
}

void EquipEntity::bindAll(const Value& record) {
  // These defaults come before the base class binds, since values in the record must overwrite
  // them. The row lookup comes after, since it needs the new equip_id.
  expedition_tank_unique_id = 0;
  alloy = Value();
  isNew = false;
  BaseEntity::bindAll(record);
  row_ = config("equip")[equip_id];
  type_ = int(row_["type"].whole());
  quality_ = row_["quality"].whole();
}

std::string EquipEntity::getName() const { return tableText(row_, "name") + (isFragment() ? text(kFragment) : ""); }
std::string EquipEntity::desc() const { return tableText(row_, "desc"); }
// An unknown kind has no slot to name, and type_ - 1 could fall outside the array.
std::string EquipEntity::getComponentName() const { return row_.exists() ? text(kComponentNames[type_ - 1]) : ""; }

double EquipEntity::getProperty() const { return Gear::propertyOf(row_, level, model<EquipModel>().constant()); }
std::string EquipEntity::getPropertyInfo() const { return propertyInfo(type_, getProperty()); }
std::string EquipEntity::getInitPropertyInfo() const { return propertyInfo(type_, row_["initial"].number()); }

int64_t EquipEntity::getUpgradeCost() const {
  const Value& upgrades = config("equip_upgrade");
  // The row is that of the level to reach: level 5 reads row 6. From level size() on, it stays at
  // size() + 1.
  const int64_t next = std::min<int64_t>(level, upgrades.size()) + 1;
  return Gear::upgradeCostOf(row_, upgrades[next], model<EquipModel>().constant());
}

bool EquipEntity::isAtCap() const { return level >= model<player::UserInfoModel>().getMaxEquipLevelByUserLevel(); }
bool EquipEntity::hasRedDot() const {
  // Kinds (0) and fragments (-1) drop out first. With 500 silver, a cost of 499 gives a dot and
  // 500 doesn't.
  return unique_id > 0 && !isAtCap() && getUpgradeCost() < player::commander().silver;
}

bool EquipEntity::hasAlloy() const {
  for (int kind = 1; kind <= Gear::kAlloyKinds; ++kind)
    if (alloy()[Gear::socketOf(kind)].whole() > 0) return true;
  return false;
}

AlloyPtr EquipEntity::getAlloyEntityByAlloyId(int kind) const {
  const int64_t alloyUid = alloy()[Gear::socketOf(kind)].whole();
  return alloyUid > 0 ? model<AlloyModel>().totalAlloyList.find(alloyUid) : nullptr;
}

tank::TankPtr EquipEntity::wearer() const {
  return isLoad() ? model<tank::GarageModel>().getEntityByUniqueID(tank_unique_id) : nullptr;
}

Color EquipEntity::getTextColor() const { return ColorMapUtil::qualityMapColor(quality_); }
std::string EquipEntity::getIconBg() const { return award::itemFrame(quality_); }
std::string EquipEntity::getIcon() const { return fillIn("equip/icon/%d.png", equip_id()); }
std::string EquipEntity::getSuitTitle() const { return fillIn("Resources/equip/suit_title_%d.png", getSuitID()); }

std::string EquipEntity::getMark(int64_t currentTankUid) const {
  // Tested first, because gear worn by the current tank passes isLoad as well.
  if (isWornBy(currentTankUid)) return "Resources/equip/dangqian.png";
  if (isLoad()) return "Resources/equip/zhuangbei.png";
  return isFragment() ? "Resources/equip/suipian.png" : "";
}

EquipPtr gearOfAward(const Value& award) {
  if (award["type"].whole() == AwardType::EQUIP && award["equip"].isRecord())
    return std::make_shared<EquipEntity>(award["equip"]);
  // `equip_id` counts before `id`, which serves as its default.
  return std::make_shared<EquipEntity>(Value(award["equip_id"].whole(award["id"].whole())));
}

}  // namespace equip
