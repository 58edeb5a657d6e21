// The accounts of the world. The player of an account proves who he is by one or more of these: `name`, with a
// password; `partner`, his id at a partner who vouches for him; `device`, as a visitor, until he has a name or a
// partner.
#pragma once
#include <string>

#include "standin/Game.h"

namespace entrance {

// The id of the account to which a login belongs, as proven by its `uid`, `sessionid` and `sign`; "" when they prove
// none. A visitor or a partner's player who is new gets an account here.
std::string provenAccount(Game& game, const Value& p);
// The first edition whose key has signed the login; "" for editions without a key of their own.
std::string editionOf(const Value& p);

// What a player is called before he has a commander. Empty for a partner's player, whose name the partner knows.
Value nicknameOf(const Game& game, const std::string& account);

void installAccounts(Game& game);

}  // namespace entrance
