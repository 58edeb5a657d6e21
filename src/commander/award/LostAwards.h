// Shows the player what he has won if the answer to a draw is lost, as only that answer names the prize. After a lost
// answer the client asks for the player's whole state anew (ui/Renewal.h). What he holds then and didn't hold before is
// the prize:
//
//   Http::send("recruit.reinforce", p, take, award::shownIfLost(std::move(answer)));
#pragma once
#include "core/Http.h"

namespace award {

Answer shownIfLost(Answer answer);

}  // namespace award
