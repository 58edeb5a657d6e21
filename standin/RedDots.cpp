/*
 * Tells a client where something new waits, from two sources: the record `red_point`, and the
 * messages kept for a commander by kind. `remind` stores a message and puts the new flags into his
 * news; fetching a kind removes its messages and so clears its flag.
 */
#include "standin/RedDots.h"

#include "standin/Clock.h"
#include "standin/Game.h"

namespace {
Value dotsOf(const Game& game, Commander& commander) {
  Value dots = game.record("red_point", commander);
  // Comes after the record has been made, so that a lever's value replaces a feature's of the same
  // name.
  for (const auto& [name, value] : commander["dots"].fields()) dots[name] = value;  // a lever's
  return dots;
}
}  // namespace

// Always all four: a client takes an absent one for read.
Value waitingMessages(const Commander& commander) {
  // A flag says whether messages wait, not how many: three of a kind still give 1.
  Value flags = Value::record();
  for (const char* kind : {"remind_zbhd", "remind_arena", "remind_rare", "remind_escort"})
    flags[kind] = commander["messages"][kind].exists() ? 1 : 0;
  return flags;
}

void remind(Commander& commander, const std::string& kind, const std::string& words, const Value& combat) {
  commander["messages"][kind].add(Value::record({{"content", words}, {"uptime", worldTime()}, {"combat_id", combat}}));
  // Made after the message is stored, so that its flag is already 1.
  commander.news["redpoint"] = waitingMessages(commander);
}

void installRedDots(Game& game) {
  game.onRecord("main", [&game](Commander& commander, Value& main) { main["red_point"] = dotsOf(game, commander); });
  game.onMethod("RedPoint.get", [&game](Commander& commander, const Value&) {
    return Value::record({{"red_point", dotsOf(game, commander)}, {"redpoint", waitingMessages(commander)}});
  });
  game.onMethod("RedPoint.getRemind", [](Commander& commander, const Value& p) {
    const std::string kind = p["type"].text();
    // Taken before the removal, which would leave nothing to tell. Asking a second time gives an
    // empty list.
    const Value messages = commander["messages"][kind];
    commander["messages"].remove(kind);
    return Value::record({{"list", messages.exists() ? messages : Value::list()}});
  });

  game.onLever("remind KIND WORDS", [](Commander& commander, const Game::Words& words) {
    remind(commander, words[0], words[1]);
    return true;
  });
  game.onLever("dot NAME VALUE", [](Commander& commander, const Game::Words& words) {
    commander["dots"][words[0]] = Value::parse(words[1]).value_or(words[1]);  // 1 is a number, "new" a word
    return true;
  });
}
