// Fights: the simulator, the computer's commanders, and reports.
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Samples.h"

namespace battle {

void install(Game& game) {
  // The function keeps a reference to the game, as the lambdas below do, so the game must outlive
  // them.
  game.computerHeld = std::bind_front(computerHeld, std::cref(game));
  installReports(game);
  game.onMethod("guide.fight", [&game](Commander&, const Value&) {
    return Value::record({{"fight_result", play(guideFight(game)).record}});
  });

  // Sample fights are asked for by tests, which are not logged in.
  game.onMethod("battle.sample", [&game](const Value& request) {
    // The mask clears the sign, so -1 becomes 2147483647. sampleFight takes remainders of the seed
    // to choose a play type, and these must not be negative.
    const Fight fight = sampleFight(game, request["p"]["type"].whole(), request["p"]["seed"].whole() & INT32_MAX);
    return Value::record({{"fight_result", play(fight).record}});
  });
  game.onLever("fought TYPE SEED", "he has fought a sample fight, which he can share; tells the id by which it is kept",
               [&game](Commander& commander, const Game::Words& words) {
                 Fight fight = sampleFight(game, Value(words[0]).whole(), Value(words[1]).whole() & INT32_MAX);
                 // Must come before `keep`: engage gives the fight a new seed, and the kept fight
                 // has to be the one that was fought.
                 engage(commander, fight);
                 return Game::Pulled(true, std::to_string(keep(game, fight)));
               });
}

}  // namespace battle
