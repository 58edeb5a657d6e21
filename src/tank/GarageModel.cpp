/*
 * Records a received tank and raises the garage's red dot if its kind is in picAddList, the latest
 * picture book additions.
 */
#include "tank/GarageModel.h"

#include <algorithm>

#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"

namespace tank {
using namespace reddot;

void GarageModel::add(const Value& tank) {
  TankEntity& added = totalTanks.update(tank);
  added.isNew = std::ranges::count(picAddList.items(), tank["tank_id"]);
  if (added.isNew) RedDotCommand::emitSignal(RedDotType::M_GARAGE, Mark::New);
}

}  // namespace tank
