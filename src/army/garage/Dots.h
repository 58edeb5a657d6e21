// The garage's red dots. They are lit when better gear lies ready for a tank, or when there is a tank that the player
// hasn't seen yet.
#pragma once
#include <cstdint>

#include "tank/TankEntity.h"

namespace garage {

void addDotRules();
void emitGearDots();  // of the selected tank

bool hasRedDotOnTankIcon(int64_t uniqueId);
bool lookAt(tank::TankEntity& tank);  // true if the tank was new to the player, which it is only once

}  // namespace garage
