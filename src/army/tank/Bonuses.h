// What features add to a tank's strength. A tank itself doesn't know them. Each feature tells in its `install` what it
// adds:
//
//   onBonus([](const TankEntity& tank) { return model<EquipModel>().bonusOf(tank.equip); });
#pragma once
#include <functional>

#include "rules/TankBonus.h"

namespace tank {

struct TankEntity;

void onBonus(std::function<TankBonus(const TankEntity& tank)> bonus);
TankBonus bonusOf(const TankEntity& tank);  // what all features together add to this tank now

}  // namespace tank
