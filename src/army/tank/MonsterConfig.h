// The rows of players' tanks and of monsters. `monsterType` (rules/Tank.h) tells in which table a row is.
#pragma once
#include "core/Config.h"
#include "rules/Tank.h"

namespace tank::MonsterConfig {

// Returns an empty Value if there is no such table or row.
inline const Value& getTable(int64_t monsterType) {
  static const Value none;
  const char* table = MonsterType::tableOf(monsterType);
  return table ? config(table) : none;
}
inline const Value& getItem(int64_t monsterType, int64_t id) { return getTable(monsterType)[id]; }

}  // namespace tank::MonsterConfig
