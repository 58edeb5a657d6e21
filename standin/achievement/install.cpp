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
    // A reply with `user_info` shows another commander, and so does its `achieve`. The caller's own new stars wait for
    // his next reply.
    if (reply["user_info"].exists()) return;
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
