// One look-up for players' tanks and for monsters: a row is known by its table's code (MonsterType) and its id there.
#pragma once
#include "core/Config.h"
#include "rules/Tank.h"

namespace tank::MonsterConfig {

// Each is empty where there is none.
inline const Value& getTable(int64_t monsterType) {
  static const Value none;
  const char* table = MonsterType::tableOf(monsterType);
  return table ? config(table) : none;
}
inline const Value& getItem(int64_t monsterType, int64_t id) { return getTable(monsterType)[id]; }

}  // namespace tank::MonsterConfig
