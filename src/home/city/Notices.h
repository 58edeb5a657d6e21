// What the city tells by itself: once for each of its times that a boss can be fought, and once a day that the clan war
// calls and that a part of what was recharged comes back.
#pragma once
#include "base/Value.h"
#include "core/BaseModel.h"

namespace city {

// What the login has told: `constant` with the bosses' times, lists of {start, end}, and for each notice whether the
// server wants it.
struct NoticeModel : BaseModel {
  Value main;
};

void checkBossNotices();
bool callsToLegionWar();              // says so once a day
void offerRebate(const Life& visit);  // once the city has lain open for a moment

}  // namespace city
