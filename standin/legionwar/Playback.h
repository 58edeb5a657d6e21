// A group war as clients play it: its members, and its duels by field and track, round by round.
#pragma once
#include <functional>

#include "base/Value.h"
#include "standin/legionwar/Contest.h"

namespace legionwar {

// `combatId` tells under which id a duel, by its number in the contest, is kept for reports; without it none is.
Value playbackOf(const Contest& contest, const Match& match, const std::function<int64_t(size_t duel)>& combatId = {});

}  // namespace legionwar
