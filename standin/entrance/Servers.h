// The road into the game: the list of servers, and the login to one of them.
#pragma once
#include "standin/Game.h"

namespace entrance {

Value getServer(Game& game, const Value& request);
Value logIn(Game& game, const Value& request);

}  // namespace entrance
