// What a commander can do at a checkpoint. `checkpoint` is its row of the table.
#pragma once
#include "standin/Game.h"

namespace campaign {

Value fightPower(Game& game, Commander& commander, const Value& checkpoint, const Value& p);
Value attack(Game& game, Commander& commander, const Value& checkpoint, const Value& p);
Value raid(Game& game, Commander& commander, const Value& checkpoint, const Value& p);
Value videoList(Game& game, Commander& commander, const Value& checkpoint, const Value& p);
Value video(Game& game, Commander& commander, const Value& checkpoint, const Value& p);

}  // namespace campaign
