// The sides of a fight: from a commander's formation, or from rows of a table of monsters.
#pragma once
#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace battle {

// The side of any commander, a player's or the computer's. `formation` holds unique ids by "p_1" to "p_6"; without it,
// his main formation fights.
Side sideOf(const Game& game, const Commander& commander);
Side sideOf(const Game& game, const Commander& commander, const Value& formation);

// The monsters that a row names in `monster1` to `monster6`, where 0 or "" is an empty place. The side bears the row's
// `name`, or else that of its best monster, and has the best monster's level.
Side squadOf(const Game& game, const std::string& monsterTable, const Value& row);
// Squad `number` of a table in which a squad's monsters have the ids 6 * (number - 1) + position.
Side numberedSquad(const Game& game, const std::string& monsterTable, int64_t number);

// A boss stands alone on the field, and is never disarmed. It has as much blood as the row's `blood` says, also where
// the row writes that as "b_5000000".
Side bossOf(const Game& game, const Value& monster);
constexpr int kBossPosition = 2;

Tank monsterOf(const Game& game, const Value& monster);

}  // namespace battle
