// The two month cards. Each purchase makes a card last some days longer. A card pays an award each day, which comes by
// mail if the commander doesn't claim it, for he has paid for it.
#pragma once
#include "standin/events/Event.h"

namespace monthcard {

void extend(Commander& commander, const std::string& card, int64_t days);

Value infoOf(Commander& commander, const events::Run& run);
events::Mark markOf(Commander& commander, const events::Run& run);
Value claimedToday(const Commander& commander);
Value claim(const Game& game, Commander& commander, const std::string& card);
void takeUnclaimed(Commander& commander, Value& awards);

}  // namespace monthcard
