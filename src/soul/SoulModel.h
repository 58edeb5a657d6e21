// The player's souls.
#pragma once
#include <string>

#include "core/BaseEntity.h"
#include "core/BaseModel.h"
#include "core/Records.h"

namespace soul {

struct SoulEntity : BaseEntity {
  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> soul_id{this, "soul_id"};  // of its kind, in the table of souls
  Property<int64_t> level{this, "level", 1};
  Property<int64_t> tank_unique_id{this, "tank_unique_id"};
  Property<std::string> pos{this, "pos"};  // its slot on that tank, such as "p_1"; empty while it is free
};

struct SoulModel : BaseModel {
  Records<SoulEntity> list;
};

}  // namespace soul
