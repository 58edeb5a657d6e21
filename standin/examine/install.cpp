// A look at any commander, a player's or the computer's. Features add their part to the record "shown", such as `tech`
// or the `pvp_rank` of its `user_info`.
#include "rules/Gear.h"
#include "standin/soul/Souls.h"
#include "standin/tank/Tanks.h"

namespace examine {
namespace {
// A piece of gear with the alloys themselves in its sockets, in place of their ids.
Value shownGear(const Commander& owner, Value piece) {
  for (const auto& [socket, alloyUid] : piece["alloy"].fields()) {
    const Value& alloy = owner["alloy"][alloyUid.whole()];
    piece["alloy"][socket] = alloy.exists() ? alloy : Value::record();
  }
  return piece;
}

Value shownFormation(const Game& game, const Commander& owner) {
  Value tanks = Value::record();
  for (int position = 1; position <= kPositions; ++position) {
    const Value owned = tank::tankAt(owner, position);
    if (!owned.exists()) continue;
    Value shown = tank::shownTank(game, owner, owned);
    for (const char* component : Gear::kComponents) {
      const Value& piece = owner["equip"][owned["equip"][component].whole()];
      shown["equip"][component] = piece.exists() ? shownGear(owner, piece) : Value(0);
    }
    shown["soul"] = soul::soulsOn(owner, owned["unique_id"].whole());
    tanks[std::to_string(position)] = shown;
  }
  return tanks;
}

Value show(const Game& game, int64_t kid) {
  std::optional<Commander> other = game.lookUp(kid);
  if (!other) return game.refuse(Refusal::kNoSuchCommander);
  Value info;
  for (const char* field : {"headicon", "level", "nickname", "fight_power"}) info[field] = (*other)["baseinfo"][field];
  Value shown = Value::record({{"user_info", info}, {"tank_list", shownFormation(game, *other)}});
  if (const Value stars = (*other)["achieve"]; stars.exists()) shown["achieve"] = stars;
  return game.record("shown", *other, shown);
}
}  // namespace

void install(Game& game) {
  game.onMethod("User.show", [&game](Commander&, const Value& p) { return show(game, p["uid"].whole()); });
}

}  // namespace examine
