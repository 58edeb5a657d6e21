/*
 * Decides what lights the garage's red dots and takes a tank out of the new ones once it has been
 * looked at. addDotRules registers one rule for each key, and the rules read the GarageModel, the
 * Selection and the gearGate whenever they run, so no result is kept here. lookAt is the one
 * function that changes the model, and it signals both keys whose rules count new tanks.
 */
#include "garage/Dots.h"

#include <algorithm>

#include "garage/GarageView.h"
#include "garage/GearGate.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "tank/GarageModel.h"

namespace garage {
using namespace reddot;
using namespace tank;

namespace {
bool getGarageHasNew() {
  const auto& garage = model<GarageModel>();
  const auto isNew = [](const auto& held) { return held.second->isNew; };
  return garage.picAddList.size() && std::ranges::any_of(garage.tanks().all(), isNew);
}

Mark markOfGarage() {
  // New tanks outrank gear: the formation is searched only when there are none.
  if (getGarageHasNew()) return Mark::New;
  const auto hasDot = [](const TankPtr& tank) { return hasRedDotOnTankIcon(tank->unique_id); };
  return mark(std::ranges::any_of(model<GarageModel>().selectedTanks(), hasDot));
}
}  // namespace

void addDotRules() {
  using RedDotCommand::onRule;
  onRule(RedDotType::M_GARAGE, markOfGarage);
  onRule(RedDotType::G_CHANGE, [] { return getGarageHasNew() ? Mark::New : Mark::None; });
  onRule(RedDotType::G_LOAD, [] {
    // Looked up inside the rule, so the dot follows the selection. An empty position gives null,
    // and the gate isn't asked.
    const TankPtr tank = model<Selection>().tank();
    return mark(tank && gearGate().hasBetter(tank->unique_id));
  });
  for (int slot = 0; slot < kSlots; ++slot)
    onRule(RedDotType::G_EQUIP[slot], [slot] {
      const TankPtr tank = model<Selection>().tank();
      return mark(tank && gearGate().hasDot(tank->unique_id, slot));
    });
}

void emitGearDots() {
  RedDotCommand::emitSignal(RedDotType::G_LOAD);
  for (const char* key : RedDotType::G_EQUIP) RedDotCommand::emitSignal(key);
}

bool hasRedDotOnTankIcon(int64_t uniqueId) {
  for (int slot = 0; slot < kSlots; ++slot)
    if (gearGate().hasDot(uniqueId, slot)) return true;
  return gearGate().hasBetter(uniqueId);
}

bool lookAt(TankEntity& tank) {
  Value& lately = model<GarageModel>().picAddList;
  // The exchange stands first, so the tank loses its flag even when the list is empty and the
  // result is false.
  if (!std::exchange(tank.isNew, false) || !lately.size()) return false;
  // Entries are compared by kind, not by unique id. From 7, 9, 7 a look at a tank of kind 7 leaves
  // only 9.
  Value others = Value::list();
  for (const Value& kind : lately.items())
    if (kind.whole() != tank.tank_id) others.add(kind);
  lately = others;
  RedDotCommand::emitSignal(RedDotType::G_CHANGE, Mark::None);
  RedDotCommand::emitSignal(RedDotType::M_GARAGE);
  return true;
}

}  // namespace garage
