// How the tables of the military supply are read.
#pragma once
#include <string>

#include "base/Value.h"

namespace MilitarySupply {

enum Kind { Logins = 1, Recharge, Task, Discount, Shop };  // what can be claimed, by its `type` in requests
inline constexpr Kind kKinds[] = {Logins, Recharge, Task, Discount, Shop};

// The `type` of a task. JoinBattle and BossPlace are done once: `arg` is the classic battle's id, or the lowest rank in
// the world boss's list of damage that counts. For all others `arg` is how often.
enum TaskType { JoinBattle = 1, ClassicBattles, Expedition, Mines, Stages, Escorts, BossAttacks, BossPlace };
// The `shop_type` of goods: what limits how many are sold. Of the server's stock each player gets one. LeftForPlayer
// and OwnLimit are both limits for each player, and differ only in the words on the screen.
enum Limit { ServerStock = 1, LeftForPlayer, OwnLimit, Unlimited };

inline std::string tableOf(Kind kind) {
  constexpr const char* kNames[] = {"login", "recharge", "task", "discount", "shop"};
  return std::string("military_supply_") + kNames[kind - 1];
}
// The field of the record `military_supply` that belongs to the kind.
inline const char* partOf(Kind kind) {
  constexpr const char* kParts[] = {"login", "recharge", "action", "discount", "shop"};
  return kParts[kind - 1];
}

inline bool isServerStock(Kind kind, const Value& row) {
  return kind >= Discount && row["shop_type"].whole() == ServerStock;
}

// The name under which client and server each say how often the player has taken a row, such as "shop 3". The line
// `agree` of a drive compares the two, see docs/playing.md.
inline std::string takenKey(Kind kind, int64_t id) { return partOf(kind) + (" " + std::to_string(id)); }

inline int64_t idOf(Kind kind, const Value& row) { return row[kind == Logins ? "day" : "id"].whole(); }

// The number that a player must reach to claim a row; for goods, their price.
inline int64_t targetOf(Kind kind, const Value& row) {
  if (kind != Task) return row[kind == Logins ? "day" : kind == Recharge ? "diamond" : "number"].whole();
  const int64_t type = row["type"].whole();
  return type == JoinBattle || type == BossPlace ? 1 : row["arg"].whole();
}

}  // namespace MilitarySupply
