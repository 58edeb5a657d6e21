// What a member of a clan can do about mobilizations.
#pragma once
#include "standin/legion/Clan.h"

namespace mobilize {

Value list(legion::Clan& clan, Commander& member, const Value& p);
Value create(legion::Clan& clan, Commander& member, const Value& p);
Value refresh(legion::Clan& clan, Commander& member, const Value& p);
Value join(legion::Clan& clan, Commander& member, const Value& p);
Value collect(legion::Clan& clan, Commander& member, const Value& p);
// Adds the silver that waits for him to `leaving`, and the price of a mobilization that he has started and that hasn't
// reached its goal. The others go on with it.
void leave(Commander& member, Value& leaving);
bool offer(Commander& commander, const Game::Words& words);  // for the lever `mobilizable`, a test command

}  // namespace mobilize
