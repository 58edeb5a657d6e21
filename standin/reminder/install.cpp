#include "standin/Game.h"
#include "standin/reminder/Messages.h"

namespace reminder {

// Always all four: a client takes an absent one for read.
Value waitingMessages(const Commander& commander) {
  Value flags = Value::record();
  for (const char* kind : {"remind_zbhd", "remind_arena", "remind_rare", "remind_escort"})
    flags[kind] = commander["messages"][kind].exists() ? 1 : 0;
  return flags;
}

void remind(Commander& commander, const std::string& kind, const std::string& words, const Value& combat) {
  const Value waiting = commander["messages"][kind];
  Value kept;
  for (int64_t i = std::max<int64_t>(std::ssize(waiting) - (kMostWaiting - 1), 0); i < std::ssize(waiting); ++i)
    kept.add(waiting[i]);
  kept.add(Value::record({{"content", words}, {"uptime", worldTime()}, {"combat_id", combat}}));
  commander["messages"][kind] = kept;
  commander.news["redpoint"] = waitingMessages(commander);
}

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
