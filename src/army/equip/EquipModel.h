// The player's gear, and the fragments of which more can be made. A piece stays the same object for as long as he has
// it. Who wears it stands twice in the server's records: in its `tank_unique_id` and in the tank's `equip`.
#pragma once
#include <array>
#include <map>
#include <vector>

#include "core/BaseModel.h"
#include "core/Records.h"
#include "equip/EquipEntity.h"

namespace equip {

// The unique ids of the gear for a tank's four slots: gun, shell, armor, engine. A 0 leaves the slot as it is.
using GearIds = std::array<int64_t, Gear::kSlots>;

class EquipModel : public BaseModel {
 public:
  // --- What replies tell. Functions that change gear skip pieces that the player doesn't have.

  void init(const Value& main);
  void add(const Value& equip);                     // adds a piece that the player has just received
  void addFragments(int64_t equipId, int64_t num);  // a negative number takes away
  void updateAllEquipList(const Value& byComponent);
  void loadEquip(const Value& reply, int64_t tankUid);  // takes the reply after gear was put on this tank or taken off
  void strengthenEquip(const Value& reply, int64_t uniqueId);
  void remove(int64_t uniqueId);  // also frees its alloys
  void removeResolveList(const Value& uniqueIds);
  // Takes the new levels of gear that the player still has after dismantling: [{uniqueId, level}].
  void updateResolveList(const Value& levels);

  // The changes to show after gear was last put on, taken off or strengthened. A second call returns none.
  std::vector<Attribute::Params> getAddAttribute() { return std::exchange(addAttribute_, {}); }
  bool isStrengthenCrit() const { return isCrit_; }
  // How many levels the last strengthening brought; no screen shows this yet.
  int64_t getStrengthenAddLevel() const { return addLevel_; }

  // --- The gear

  Records<EquipEntity> totalEquipList;
  std::map<int64_t, int64_t> fragments;  // the number of fragments by kind of gear

  // A sorted list of the gear for a slot: first what the tank `firstTankUid` wears, then other worn gear, then free
  // gear, each by quality, level and kind. For slot 0 it has all gear and then all fragments. It is made anew with each
  // call.
  std::vector<EquipPtr> listOf(int slot, int64_t firstTankUid = 0) const;
  std::vector<EquipPtr> getFreeList() const;  // gear that no tank wears, not on the expedition either
  EquipPtr getFirstFreeEquip(int slot) const;
  bool isEquipHasRedDot() const;

  const Value& constant() const { return constant_; }
  int64_t getEquipComposeNum(int64_t quality) const { return constant_["equip_compose_num"][quality].whole(-1); }

  // --- What tanks wear

  EquipPtr wornBy(int64_t tankUid, int slot) const;
  int getCurrentEquipSuitNum(int64_t suitId, int64_t tankUid) const;
  // What the gear in a tank's `equip` or `expedition_equip` adds to the tank, with alloys and suits.
  TankBonus bonusOf(const Value& loadout) const;
  TankBonus getExpeditionEquipProperty(int64_t tankUid) const;
  // The free gear that would make a tank of the formation stronger than what it wears. All 0 if that gear together
  // wouldn't.
  GearIds getEquipmentData(int64_t tankUid) const;
  static bool isFirstPrioritySecond(const EquipPtr& first, const EquipPtr& second);

 private:
  void noteChange(const TankBonus& points, const Value& reply);

  Value constant_;
  std::vector<Attribute::Params> addAttribute_;
  bool isCrit_ = false;
  int64_t addLevel_ = 0;
};

}  // namespace equip
