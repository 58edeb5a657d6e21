// Tasks. They listen to the deeds of all other features; no other feature knows of them.
//
// Which tasks a commander has, and how far he has come with each, follows from the tables and his counters. Besides,
// his record keeps the day's random tasks, which tasks he has claimed today, how far he is in each chain, and what his
// client has been told.
#pragma once
#include "standin/Game.h"

namespace task {

Value fullLists(Commander& commander);
void tellChanges(Commander& commander, Value& reply);
void tellHoldings(const Commander& commander, Value& held);
Value claim(const Game& game, Commander& commander, const Value& p);
void takeUnclaimed(Commander& commander, Value& awards);  // awards of tasks that he has finished today

// Deeds, with the fields of their details
inline constexpr std::string_view kClaimedTask =
    "claimed a task";  // `task_id`, and `category`: 1 daily, 2 once, 3 random
inline constexpr std::string_view kSignedIn = "signed in";

}  // namespace task
