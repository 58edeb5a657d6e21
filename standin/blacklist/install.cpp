// The players whom a commander doesn't want to hear in the chat.
#include "standin/Game.h"

namespace blacklist {
namespace {
// The `type` of a request. With another value nothing changes, and the reply is just the current
// list.
enum Act { Add = 100, Remove = 200 };

// Names and levels are looked up anew for each reply, so they are current. An id that no longer
// leads to a commander is left out of the reply but stays stored. The stored value isn't read:
// having the key is what counts.
Value blacklistOf(const Game& game, const Commander& commander) {
  Value list = Value::list();
  for (const auto& [id, isBlocked] : commander["blacklist"].fields()) {
    if (const auto other = game.lookUp(Value(id).whole()))
      list.add(Value::record({{"kid", other->id()}, {"nickname", other->nickname()}, {"level", other->level()}}));
  }
  return list;
}

// The ids are keys, so blocking someone twice leaves one entry. Unknown ids and the commander's
// own are turned down.
bool block(const Game& game, Commander& commander, int64_t id) {
  if (!game.lookUp(id) || id == commander.id()) return false;
  commander["blacklist"][std::to_string(id)] = true;
  return true;
}
}  // namespace

void install(Game& game) {
  game.onRecord("main",
                [&game](Commander& commander, Value& main) { main["blacklist"] = blacklistOf(game, commander); });
  game.onMethod("user.blacklist", [&game](Commander& commander, const Value& p) {
    const int64_t id = p["uid"].whole(), act = p["type"].whole();
    // `block` runs only for Add, and its refusal ends the request before a list is made.
    if (act == Add && !block(game, commander, id))
      return game.refuse("This player can't be blocked.", "无法屏蔽该玩家。");
    if (act == Remove) commander["blacklist"].remove(std::to_string(id));
    return Value::record({{"list", blacklistOf(game, commander)}});
  });
  game.onLever("block ID", "he has blocked the commander with that ID in the chat",
               [&game](Commander& commander, const Game::Words& words) {
                 // Uses the same checks as the request, so the lever fails where a player would be
                 // refused.
                 return block(game, commander, Value(words[0]).whole());
               });
}

}  // namespace blacklist
