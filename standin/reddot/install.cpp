// The red dots, which mark what waits for the commander. Each feature adds its dots to the record "red_point".
#include "standin/Game.h"
#include "standin/events/Hub.h"
#include "standin/reminder/Messages.h"

namespace reddot {
namespace {
Value dotsOf(const Game& game, Commander& commander) {
  Value dots = game.record("red_point", commander);
  for (const auto& [name, value] : commander["dots"].fields()) dots[name] = value;  // set by tests: the lever `dot`
  return dots;
}
}  // namespace

void install(Game& game) {
  game.onRecord("main", [&game](Commander& commander, Value& main) { main["red_point"] = dotsOf(game, commander); });
  game.onMethod("RedPoint.get", [&game](Commander& commander, const Value&) {
    return Value::record({{"red_point", dotsOf(game, commander)},
                          {"redpoint", reminder::waitingMessages(commander)},
                          {"activity_list_status", events::marksOf(game, commander)}});
  });
  game.onLever("dot NAME VALUE", "a red dot: `mining 1`; for an event, `jiuguan new` or `jiuguan red`",
               [](Commander& commander, const Game::Words& words) {
                 commander["dots"][words[0]] =
                     Value::parse(words[1]).value_or(words[1]);  // 1 is a number, "new" a word
                 return true;
               });
}

}  // namespace reddot
