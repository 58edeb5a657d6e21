/*
 * Connects the message queues to the game. The client fetches one kind at a time, which also
 * empties that queue, and two levers leave messages by hand.
 */
#include "standin/Game.h"
#include "standin/reminder/Messages.h"

namespace reminder {

void install(Game& game) {
  game.onMethod("RedPoint.getRemind", [](Commander& commander, const Value& p) {
    return Value::record({{"list", takeMessages(commander, p["type"].text())}});
  });

  game.onLever("remind KIND WORDS", "a message waits: of remind_zbhd, remind_arena, remind_rare or remind_escort",
               [](Commander& commander, const Game::Words& words) {
                 remind(commander, words[0], words[1]);
                 return true;
               });
  game.onLever("attacked FIGHT", "a message of the arena waits, which tells of the fight kept by that id",
               [&game](Commander& commander, const Game::Words& words) {
                 // The lever's word becomes the message's `combat_id`, by which it refers to the
                 // stored fight. The lever above gives no fight and so leaves that argument at its
                 // empty default.
                 remind(commander, "remind_arena", game.say("You were attacked.", "你遭到了攻击。"), words[0]);
                 return true;
               });
}

}  // namespace reminder
