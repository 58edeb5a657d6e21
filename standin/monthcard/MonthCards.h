// The two month cards. A purchase adds its days to a card; each of them has an award, which is lost if it isn't
// claimed.
#pragma once
#include "standin/events/Event.h"

namespace monthcard {

void extend(Commander& commander, const std::string& card, int64_t days);

Value infoOf(Commander& commander, const events::Run& run);
events::Mark markOf(Commander& commander, const events::Run& run);
Value claimedToday(const Commander& commander);
Value claim(const Game& game, Commander& commander, const std::string& card);

}  // namespace monthcard
