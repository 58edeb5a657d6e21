// The battle's own requests. The fights themselves are requested by their modes.
#pragma once
#include "battle/playBattle.h"

namespace battle::BattleService {

// Plays a fight that the server has stored: from a message, a mine's log, a link in the chat or a report of the clan
// war. Nothing plays if `owner` has ended before the answer comes.
void showCombat(const Value& combatId, const Life& owner, Options options = {});

// Asks for the server's record of the very first battle, and plays it. While the novice guide runs it isn't played,
// because the guide shows that battle itself.
void getGuideBattle(const Life& owner);

void share(Answer answer);  // shares the player's latest fight in the chat

}  // namespace battle::BattleService
