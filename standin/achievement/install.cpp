#include "standin/achievement/Achievements.h"
#include "standin/achievement/Comments.h"
#include "standin/tank/Tanks.h"

namespace achievement {

void install(Game& game) {
  tank::onBonus(bonusOf);
  game.onNewcomer([&game](Commander& commander) {
    game.newcomers.hasInvested ? furnishStars(commander) : void(reachAchievements(commander));
  });
  game.onRecord("main", [](Commander& commander, Value& main) {
    reachAchievements(commander);
    main["achieve"] = starsOf(commander);
  });
  game.onRecord("reply", [](Commander& commander, Value& reply) {
    if (reply["user_info"].exists()) return;  // its `achieve` is another commander's; his own wait for the next reply
    if (reachAchievements(commander)) tellStars(commander, reply);
  });
  game.onRecord("holdings", tellHoldings);
  game.onMethod("User.handbook", [](Commander& commander, const Value&) { return wholeManual(commander); });
  game.onMethod("User.achieve_up", [&game](Commander& commander, const Value& p) {
    return starUp(game, commander, p["achieve_id"].whole());
  });
  installComments(game);
}

}  // namespace achievement
