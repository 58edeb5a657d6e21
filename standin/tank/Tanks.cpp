#include "standin/tank/Tanks.h"

#include "standin/Tables.h"

namespace tank {

Value tankRecord(const Commander& owner, const Value& tank) {
  const Value& model = table("tank")[tank["tank_id"].text()];
  Value record = tank;
  record["kid"] = owner.id();
  record["name"] = model["name"].text();
  for (const char* field : {"type", "quality", "attack", "defense", "blood", "crit_hurt", "wear", "anti_wear",
                            "talent_id", "common_skill_id", "compat_skill_id"})
    record[field] = model[field].whole();
  return record;
}

}  // namespace tank
