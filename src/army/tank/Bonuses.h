// A tank knows nothing of what makes it stronger. Each such feature tells, when it is installed, what it adds:
//
//   onBonus([](const TankEntity& tank) { return model<EquipModel>().bonusOf(tank.unique_id); });
#pragma once
#include <functional>

#include "rules/TankBonus.h"

namespace tank {

struct TankEntity;

void onBonus(std::function<TankBonus(const TankEntity& tank)> bonus);
TankBonus bonusOf(const TankEntity& tank);  // of all features, as they stand now

}  // namespace tank
