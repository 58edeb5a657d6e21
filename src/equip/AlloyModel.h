// The player's alloys.
#pragma once
#include <string>

#include "core/BaseEntity.h"
#include "core/BaseModel.h"
#include "core/Records.h"

namespace equip {

struct AlloyEntity : BaseEntity {
  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> alloy_id{this, "alloy_id"};  // its kind: 1 attack, 2 defence, 3 hit points
  Property<int64_t> level{this, "level"}, exp{this, "exp"};
  Property<int64_t> equip_unique_id{this, "equip_unique_id"};
  Property<std::string> pos{this, "pos"};  // its socket in that piece of gear; empty while it is free
};

struct AlloyModel : BaseModel {
  Records<AlloyEntity> totalAlloyList;
};

}  // namespace equip
