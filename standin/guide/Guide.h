// The guide on the server: whether a commander is guided, at which big step (a row of new_user_guide) he goes on, and
// the name and the gifts that he gets on the way.
#pragma once
#include "standin/Game.h"

namespace guide {

void beginGuide(const Game& game, Commander& commander);
void tellMain(const Game& game, Commander& commander, Value& main);
void tellHoldings(Commander& commander, Value& held);

Value setNickName(Game& game, Commander& commander, const Value& p);
void follow(const Game& game, Commander& commander, const Deed& deed);  // moves his guide on if the deed ends a step
Value complete(Commander& commander, const Value& p);

}  // namespace guide
