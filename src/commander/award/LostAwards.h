// Chance decides what a draw brings, and only its answer tells. Where that is lost, the next renewal knows what he
// holds, and he sees what is new:
//
//   Http::send("recruit.reinforce", p, take, award::shownIfLost(std::move(answer)));
#pragma once
#include "core/Http.h"

namespace award {

Answer shownIfLost(Answer answer);

}  // namespace award
