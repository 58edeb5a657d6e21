// What the battle asks of the game server. Fights themselves are asked for by their modes.
#pragma once
#include "battle/playBattle.h"

namespace battle::BattleService {

// Plays a fight that the server has kept: that of a message, a mine's log, a link in the chat, a clan war's report.
// Nothing plays if `owner` has gone by the time it arrives.
void showCombat(const Value& combatId, const Life& owner, Options options = {});

// Plays the server's record of the first battle, unless the novice guide runs: that shows its own.
void getGuideBattle(const Life& owner);

void share(Answer answer);  // the commander's latest fight, in the chat

}  // namespace battle::BattleService
