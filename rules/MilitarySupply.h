// How the tables of the military supply are read.
#pragma once
#include <string>

#include "base/Value.h"

namespace MilitarySupply {

enum Kind { Logins = 1, Recharge, Task, Discount, Shop };  // `type` of a claim
inline constexpr Kind kKinds[] = {Logins, Recharge, Task, Discount, Shop};

// `type` of a task. The first and the last are done once: their `arg` tells which battle, and which place.
enum TaskType { JoinBattle = 1, ClassicBattles, Expedition, Mines, Stages, Escorts, BossAttacks, BossPlace };
// `shop_type` of goods: what limits them. Of the server's stock each player gets one; LeftForHim and OwnLimit are both
// a player's own limits and differ only in their words.
enum Limit { ServerStock = 1, LeftForHim, OwnLimit, Unlimited };

inline std::string tableOf(Kind kind) {
  constexpr const char* kNames[] = {"login", "recharge", "task", "discount", "shop"};
  return std::string("military_supply_") + kNames[kind - 1];
}
// The kind's field of the record `military_supply`.
inline const char* partOf(Kind kind) {
  constexpr const char* kParts[] = {"login", "recharge", "action", "discount", "shop"};
  return kParts[kind - 1];
}

inline bool isServerStock(Kind kind, const Value& row) {
  return kind >= Discount && row["shop_type"].whole() == ServerStock;
}

// The name under which client and server tell a drive's `agree` how often the player has taken a row: "shop 3".
inline std::string takenKey(Kind kind, int64_t id) { return partOf(kind) + (" " + std::to_string(id)); }

inline int64_t idOf(Kind kind, const Value& row) { return row[kind == Logins ? "day" : "id"].whole(); }

// The figure that a player must reach; of goods, their price.
inline int64_t targetOf(Kind kind, const Value& row) {
  if (kind != Task) return row[kind == Logins ? "day" : kind == Recharge ? "diamond" : "number"].whole();
  const int64_t type = row["type"].whole();
  return type == JoinBattle || type == BossPlace ? 1 : row["arg"].whole();
}

}  // namespace MilitarySupply
