/*
 * Sums a tank's bonuses over the functions registered with onBonus(), asking each one anew
 * whenever bonusOf() is called.
 */
#include "tank/Bonuses.h"

#include <vector>

namespace tank {

namespace {
std::vector<std::function<TankBonus(const TankEntity&)>> bonuses;
}  // namespace

void onBonus(std::function<TankBonus(const TankEntity&)> bonus) { bonuses.push_back(std::move(bonus)); }

TankBonus bonusOf(const TankEntity& tank) {
  TankBonus sum;
  for (const auto& bonus : bonuses) sum += bonus(tank);
  return sum;
}

}  // namespace tank
