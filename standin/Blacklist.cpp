// The players whom a commander doesn't want to hear in the chat.
#include "standin/Game.h"

namespace {
enum Act { Add = 100, Remove = 200 };

// Builds the list afresh from the ids kept as keys, so names and levels are the players' present
// ones.
Value blacklistOf(const World& world, const Commander& commander) {
  Value list = Value::list();
  for (const auto& [id, isBlocked] : commander["blacklist"].fields()) {
    // Relies on block having admitted existing commanders only; at throws for an unknown id.
    const Value& player = world.commanders.at(Value(id).whole())["baseinfo"];
    list.add(Value::record({{"kid", player["kid"]}, {"nickname", player["nickname"]}, {"level", player["level"]}}));
  }
  return list;
}

// Returns false and changes nothing for an unknown player or the commander himself. Blocking
// somebody twice leaves one entry, since the id is the key.
bool block(const World& world, Commander& commander, int64_t id) {
  if (!world.commanders.contains(id) || id == commander.id()) return false;
  commander["blacklist"][std::to_string(id)] = true;
  return true;
}
}  // namespace

void installBlacklist(Game& game) {
  game.onRecord("main",
                [&game](Commander& commander, Value& main) { main["blacklist"] = blacklistOf(game.world, commander); });
  game.onMethod("user.blacklist", [&game](Commander& commander, const Value& p) {
    const int64_t id = p["uid"].whole(), act = p["type"].whole();
    // A type other than Add or Remove changes nothing and is answered with the list as it stands.
    if (act == Add && !block(game.world, commander, id))
      return game.refuse("This player can't be blocked.", "无法屏蔽该玩家。");
    if (act == Remove) commander["blacklist"].remove(std::to_string(id));
    return Value::record({{"list", blacklistOf(game.world, commander)}});
  });
  game.onLever("block ID", [&game](Commander& commander, const Game::Words& words) {
    return block(game.world, commander, Value(words[0]).whole());
  });
}
