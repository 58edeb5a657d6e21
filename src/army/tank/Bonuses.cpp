#include "tank/Bonuses.h"

#include "core/Registry.h"

namespace tank {

namespace {
// What features have passed to onBonus, in that order.
Registry<size_t, std::function<TankBonus(const TankEntity&)>> bonuses("bonus");
}  // namespace

void onBonus(std::function<TankBonus(const TankEntity&)> bonus) { bonuses.add(bonuses.all().size(), std::move(bonus)); }

TankBonus bonusOf(const TankEntity& tank) {
  TankBonus sum;
  for (const auto& [number, bonus] : bonuses.all()) sum += bonus(tank);
  return sum;
}

}  // namespace tank
