/*
 * Sends the battle's requests and passes the fight in a reply to watchBattle; each callback goes
 * out together with its owner.
 */
#include "battle/BattleService.h"

#include "core/Dru.h"
#include "core/GuideGate.h"

namespace battle {

void BattleService::showCombat(const Value& combatId, const Life& owner, Options options) {
  Http::ask("user.show_combat", Value::record({{"combat_id", combatId}}), {},
            {owner, [options](const Value& reply) { watchBattle(reply["combat"], options); }},
            {.essentials = {"combat"}, .isRepeated = false});
}

void BattleService::getGuideBattle(const Life& owner) {
  const auto play = [](const Value& reply) {
    // The guide's state is checked when the answer comes, so a guide that begins while the request
    // is under way counts too.
    if (!dru.isNoviceGuide) watchBattle(reply["fight_result"]);
  };
  Http::ask("guide.fight", Value::record({{"ftue", guideGate().bigStep()}}), {}, {owner, play}, {.isRepeated = false});
}

void BattleService::share(Answer answer) { Http::send("user.share", Value::record(), {}, std::move(answer)); }

}  // namespace battle
