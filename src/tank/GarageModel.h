// The player's tanks.
#pragma once
#include "core/BaseEntity.h"
#include "core/BaseModel.h"
#include "core/Records.h"

namespace tank {

struct TankEntity : BaseEntity {
  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> tank_id{this, "tank_id"};  // of its kind, in the table of tanks
  Property<int64_t> level{this, "level"}, exp{this, "exp"};
  bool isNew = false;  // nobody has looked at it yet, and it is the first of its kind
};

class GarageModel : public BaseModel {
 public:
  void add(const Value& tank);  // just received

  Records<TankEntity> totalTanks;
  Value picAddList;  // the kinds that have come into the picture book lately
};

}  // namespace tank
