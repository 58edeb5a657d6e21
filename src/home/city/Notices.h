// Notices that the city shows by itself: one each time that a boss can be fought, and once a day the clan war's call
// and the event that returns a part of what was recharged.
#pragma once
#include "base/Value.h"
#include "core/BaseModel.h"

namespace city {

// The login reply's part for the notices: in `constant` the bosses' times, lists of {start, end}, and for each notice
// whether the server wants it shown.
struct NoticeModel : BaseModel {
  Value main;
};

void checkBossNotices();
// Whether the city should show, during this visit, the animated button that calls the player to the clan war. True once
// a day at most.
bool callsToLegionWar();
// Opens the event that returns a part of what was recharged, once a day, as soon as the player does nothing else in the
// city.
void offerRebate(const Life& visit);

}  // namespace city
