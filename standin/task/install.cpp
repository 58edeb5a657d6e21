/*
 * Registers the task functions with the game. The main record and the answer to DailyTask.index
 * both hold the result of fullLists under `task`, so a client can read them alike.
 */
#include "standin/task/Kinds.h"
#include "standin/task/SignIn.h"
#include "standin/task/Tasks.h"

namespace task {

void install(Game& game) {
  countDeeds(game);
  game.onRecord("main", [](Commander& commander, Value& main) { main["task"] = fullLists(commander); });
  game.onRecord("reply", tellChanges);
  game.onRecord("holdings", tellHoldings);
  game.onRecord("unclaimed", takeUnclaimed);
  game.onMethod("DailyTask.index", [](Commander& commander, const Value&) {
    return Value::record({{"task", fullLists(commander)}});
  });
  game.onMethod("DailyTask.getReward", claim);
  installSignIn(game);
}

}  // namespace task
