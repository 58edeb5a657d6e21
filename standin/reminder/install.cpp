#include "standin/Game.h"
#include "standin/reminder/Messages.h"

namespace reminder {

void install(Game& game) {
  game.onMethod("RedPoint.getRemind", [](Commander& commander, const Value& p) {
    const std::string kind = p["type"].text();
    const Value messages = commander["messages"][kind];
    commander["messages"].remove(kind);
    return Value::record({{"list", messages.exists() ? messages : Value::list()}});
  });

  game.onLever("remind KIND WORDS", "a message waits: of remind_zbhd, remind_arena, remind_rare or remind_escort",
               [](Commander& commander, const Game::Words& words) {
                 remind(commander, words[0], words[1]);
                 return true;
               });
  game.onLever("attacked FIGHT", "a message of the arena waits, which tells of the fight kept by that id",
               [&game](Commander& commander, const Game::Words& words) {
                 remind(commander, "remind_arena", game.say("You were attacked.", "你遭到了攻击。"), words[0]);
                 return true;
               });
}

}  // namespace reminder
