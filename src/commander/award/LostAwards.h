// Only the answer to a draw tells what chance has brought. If it is lost, the client compares what the player holds
// before and after the next renewal, and shows him what is new:
//
//   Http::send("recruit.reinforce", p, take, award::shownIfLost(std::move(answer)));
#pragma once
#include "core/Http.h"

namespace award {

Answer shownIfLost(Answer answer);

}  // namespace award
