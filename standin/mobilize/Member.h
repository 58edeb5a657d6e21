// What a member of a clan can do about mobilizations.
#pragma once
#include "standin/legion/Clan.h"

namespace mobilize {

Value list(legion::Clan& clan, Commander& member, const Value& p);
Value create(legion::Clan& clan, Commander& member, const Value& p);
Value refresh(legion::Clan& clan, Commander& member, const Value& p);
Value join(legion::Clan& clan, Commander& member, const Value& p);
Value collect(legion::Clan& clan, Commander& member, const Value& p);
void leave(Commander& member, Value& leaving);  // adds to `leaving` his prizes, and the price of a goal given up
bool offer(Commander& commander, const Game::Words& words);  // for the lever `mobilizable`

}  // namespace mobilize
