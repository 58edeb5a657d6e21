// The accounts of the world. Each is known by one or more of these: `name`, with a password; `partner`, the id at a
// partner who vouches for the player; `device`, for a visitor, until he has come by a name or a partner.
#pragma once
#include <string>

#include "standin/Game.h"

namespace entrance {

// Whose login this is: the id of the account that `uid`, `sessionid` and `sign` prove, "" when they prove none.
// Visitors and players of partners whom nobody has seen before get an account here.
std::string provenAccount(Game& game, const Value& p);
// The first edition whose key has signed this login; "" for those that have no key of their own.
std::string editionOf(const Value& p);

// What an account's player is called before he has a commander; empty for a partner's, for the partner knows his name.
Value nicknameOf(const Game& game, const std::string& account);

void installAccounts(Game& game);

}  // namespace entrance
