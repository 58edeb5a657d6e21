// A piece of gear, or a stack of its fragments. It may also stand for a kind of gear, as in awards, shops and suits.
#pragma once
#include <memory>
#include <string>

#include "core/BaseEntity.h"
#include "engine/Geometry.h"
#include "equip/AlloyModel.h"
#include "rules/Gear.h"
#include "tank/TankEntity.h"

namespace equip {

struct EquipEntity : BaseEntity {
  EquipEntity() = default;
  explicit EquipEntity(const Value& recordOrId);  // a record with a `num` describes fragments
  // Takes what the record names. Without `alloy` or `expedition_tank_unique_id` in it, these are emptied. `isNew`
  // becomes false.
  void bindAll(const Value& record);

  // --- What the server tells

  Property<int64_t> unique_id{this, "unique_id"};  // 0 for a kind, -1 for fragments
  Property<int64_t> equip_id{this, "equip_id"};    // its kind: the id of a row in the table `equip`
  Property<int64_t> level{this, "level", 1};
  Property<int64_t> tank_unique_id{this, "tank_unique_id"};  // the tank that wears it; 0 for none, -1 for fragments
  Property<int64_t> expedition_tank_unique_id{this, "expedition_tank_unique_id"};
  Property<int64_t> silver{this, "silver"};  // the silver spent on strengthening it
  Property<int64_t> num{this, "num"};        // how many fragments there are
  Property<Value> alloy{this, "alloy"};      // the unique ids in its sockets "p_1" to "p_3"; 0 for none

  bool isNew = false;  // the player hasn't looked at it yet

  // --- What it is

  const Value& row() const { return row_; }  // the row of its kind; empty for a kind that doesn't exist
  bool isFragment() const { return unique_id == -1; }
  std::string getName() const;
  std::string desc() const;
  int64_t price() const { return row_["price"].whole(); }
  int getType() const { return type_; }  // the slot that it fits, from 1
  int64_t getQuality() const { return quality_; }
  int64_t getSuitID() const { return row_["suit_id"].whole(); }
  bool isHasSuit() const { return getSuitID() > 0; }
  std::string getComponentName() const;  // the name of its slot in the player's language
  const char* getComponentEnglishName() const { return Gear::componentOf(type_); }

  // --- How strong it is

  double getProperty() const;
  std::string getPropertyInfo() const;  // "Attack+1020"
  std::string getInitPropertyInfo() const;
  int64_t getUpgradeCost() const;
  bool isAtCap() const;    // whether its level is the highest that the commander's level allows
  bool hasRedDot() const;  // the player can strengthen it now, and would have silver left

  bool hasAlloy() const;
  AlloyPtr getAlloyEntityByAlloyId(int kind) const;  // nothing for an empty socket

  // --- Who wears it

  bool isLoad() const { return tank_unique_id > 0; }
  bool isWornBy(int64_t tankUid) const { return isLoad() && tank_unique_id == tankUid; }
  tank::TankPtr wearer() const;

  // --- How it looks

  Color getTextColor() const;
  std::string getIconBg() const;
  std::string getIcon() const;
  std::string getSuitTitle() const;
  std::string getMark(int64_t currentTankUid) const;  // the picture for the corner of its icon; "" for none

 private:
  Value row_;
  // Type and quality are kept outside the row, because long lists are searched and sorted by them.
  int type_ = 0;
  int64_t quality_ = 0;
};

using EquipPtr = std::shared_ptr<EquipEntity>;

EquipPtr gearOfAward(const Value& award);  // for an award of fragments, gear that stands for their kind

}  // namespace equip
