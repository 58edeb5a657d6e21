// Shows the player what he has won if the answer to a draw is lost, as only that answer names the prize. For this the
// client compares what he holds before and after the next renewal:
//
//   Http::send("recruit.reinforce", p, take, award::shownIfLost(std::move(answer)));
#pragma once
#include "core/Http.h"

namespace award {

Answer shownIfLost(Answer answer);

}  // namespace award
