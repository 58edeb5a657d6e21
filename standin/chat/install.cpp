/*
 * Connects the chat to the game. Frames from a player's push line lead to logIn and speak, a
 * shared battle report arrives as a deed, and two timers bring small talk and a notice. The timers
 * ask isTimeToTalk first, while the levers go ahead at any time.
 */
#include "base/Text.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/chat/Chat.h"

namespace chat {

void install(Game& game) {
  constexpr int64_t kSmallTalkPause = 240, kNoticePause = 1800, kNotice = 1;
  // logIn gets `speaker` by reference, and the next handler finds the commander by that number.
  game.pushes.onFrame("Index.login", [&game](int64_t& speaker, const Value& p) { return logIn(game, speaker, p); });
  game.pushes.onFrame("Index.message",
                      [&game](int64_t& speaker, const Value& p) { return speak(game, game.world.find(speaker), p); });
  game.onRecord("channels", tellChannels);
  game.onMethod("user.compare", fightFriend);
  game.onDeed(battle::kShared, std::bind_front(report, std::ref(game)));
  game.calendar.every(kSmallTalkPause, [&game] {
    if (isTimeToTalk(game)) makeSmallTalk(game);
  });
  game.calendar.every(kNoticePause, [&game] {
    if (isTimeToTalk(game)) announce(game, kNotice);
  });

  game.onLever(
      "say ID CHANNEL WORDS", "the commander with that ID speaks; on the channel `private` to him",
      [&game](Commander& commander, const Game::Words& words) {
        const auto speaker = game.lookUp(Value(words[0]).whole());
        // Shaped like a client's frame, so that the lever's line goes through the same speak as a
        // player's.
        const Value p = Value::record({{"channel", words[1]}, {"content", words[2]}, {"to_id", commander.id()}});
        return speaker && !isRefusal(speak(game, &*speaker, p));
      });
  game.onLever("chatter COUNT", "the computer's commanders say so many lines", [&game](const Game::Words& words) {
    // A count of zero or less says nothing and still succeeds.
    for (int64_t left = Value(words[0]).whole(); left > 0; --left) makeSmallTalk(game);
    return true;
  });
  game.onLever("broadcast ID [VALUES]", "announces that row of the table broadcast; commas part the values",
               [&game](const Game::Words& words) {
                 // An unknown row ends here, before anything is announced.
                 if (!table("broadcast")[words[0]].exists()) return false;
                 announce(game, Value(words[0]).whole(), split(words[1], ","));
                 return true;
               });
}

}  // namespace chat
