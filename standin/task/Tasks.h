// Tasks. They hear the deeds of all other features, none of which knows them.
//
// Which tasks a commander has, and how far each has come, follows from the tables and his counters. What is kept of
// him: the claims of today, the link that each chain has reached, and what his client has been told.
#pragma once
#include "standin/Game.h"

namespace task {

Value fullLists(Commander& commander);
void tellChanges(Commander& commander, Value& reply);
void tellHoldings(const Commander& commander, Value& held);
Value claim(const Game& game, Commander& commander, const Value& p);
void takeUnclaimed(Commander& commander, Value& awards);  // of the day's tasks that he has finished

// Deeds, with the fields of their details
inline constexpr std::string_view kClaimedTask =
    "claimed a task";  // `task_id`, and `category`: 1 daily, 2 once, 3 random
inline constexpr std::string_view kSignedIn = "signed in";

}  // namespace task
