// A group war as clients play it: its members, and its duels by field and track, round by round.
#pragma once
#include <functional>

#include "base/Value.h"
#include "standin/legionwar/Contest.h"

namespace legionwar {

// `combatId` gives the id under which a duel's report is kept, by the duel's number in the contest. Without it the
// duels have no reports.
Value playbackOf(const Contest& contest, const Match& match, const std::function<int64_t(size_t duel)>& combatId = {});

}  // namespace legionwar
