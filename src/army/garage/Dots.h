// The garage's red dots. They are lit when a tank of the formation could get better gear, when its gear can be
// strengthened, or when there is a tank that the player hasn't seen yet.
#pragma once
#include <cstdint>

#include "tank/TankEntity.h"

namespace garage {

void addDotRules();
void emitGearDots();  // updates the dots for the gear of the tank that the garage shows

bool hasRedDotOnTankIcon(int64_t uniqueId);
bool lookAt(tank::TankEntity& tank);  // notes that the player has seen the tank; true if it was new to him

}  // namespace garage
