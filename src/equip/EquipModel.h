// The player's gear, and the fragments of which more can be made.
#pragma once
#include <map>

#include "core/BaseEntity.h"
#include "core/BaseModel.h"
#include "core/Records.h"

namespace equip {

struct EquipEntity : BaseEntity {
  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> equip_id{this, "equip_id"};  // of its kind, in the table of gear
  Property<int64_t> level{this, "level"};
  Property<int64_t> tank_unique_id{this, "tank_unique_id"};  // who wears it; 0 for nobody
  bool isNew = false;                                        // nobody has looked at it yet
};

class EquipModel : public BaseModel {
 public:
  void init(const Value& main);
  void add(const Value& equip);                     // just received
  void addFragments(int64_t equipId, int64_t num);  // a negative number takes away

  Records<EquipEntity> totalEquipList;
  std::map<int64_t, int64_t> fragments;  // how many of each kind
};

}  // namespace equip
