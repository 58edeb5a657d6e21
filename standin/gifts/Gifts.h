// The gifts for coming each day, the race through the campaign, the visits to the generals and the parcels from
// headquarters.
#pragma once
#include "standin/events/Event.h"

namespace gifts {

void addLoginGift(Game& game);
void addOpenServerGift(Game& game);
void addSpringGift(Game& game);
void addRacing(Game& game);
void addGenerals(Game& game);
void addParcels(Game& game);

}  // namespace gifts
