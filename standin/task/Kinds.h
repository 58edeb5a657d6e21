// What tasks ask for, by the `type` of their rows (tables/tasks.py). A new kind is a line in Kinds.cpp.
#pragma once
#include "standin/Game.h"

namespace task {

void countDeeds(Game& game);

// Whether the commander can still do what the row asks for. Only research can run out: until his next level,
// technologies can't rise further.
bool canBeDone(const Commander& commander, const Value& row);

int64_t doneToday(const Commander& commander, int64_t kind);
int64_t doneEver(const Commander& commander, int64_t kind);

}  // namespace task
