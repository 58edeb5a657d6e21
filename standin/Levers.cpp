// Levers that give the commander something or make him somebody. The client hears of it with its next request.
#include "standin/Game.h"
#include "standin/Tables.h"

void installLevers(Game& game) {
  game.onLever("grant WHAT COUNT", [](Commander& commander, const Game::Words& words) {
    const int64_t count = Value(words[1]).whole();
    const int currency = currencyNamed(words[0]);
    if (currency) commander.receive(Value::list({Value::record({{"type", currency}, {"id", 0}, {"num", count}})}));
    return currency && !commander.lacks();
  });
  game.onLever("award TYPE ID COUNT", [](Commander& commander, const Game::Words& words) {
    const Value award = Value::record(
        {{"type", Value(words[0]).whole()}, {"id", Value(words[1]).whole()}, {"num", Value(words[2]).whole()}});
    const Value received = commander.receive(Value::list({award}));
    for (const Value& gift : received.items()) commander.gifts.add(gift);
    return received.size() > 0 && !commander.lacks();
  });
  game.onLever("level NUMBER", [](Commander& commander, const Game::Words& words) {
    const int64_t level = Value(words[0]).whole();
    commander["baseinfo"]["level"] = level;
    commander["baseinfo"]["exp"] = 0;
    return table("level")[level].exists();
  });
  game.onLever("experience COUNT", [](Commander& commander, const Game::Words& words) {
    commander.learn(Value(words[0]).whole());
    return true;
  });
}
