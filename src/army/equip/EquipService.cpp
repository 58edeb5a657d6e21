/*
 * Sends the requests that put on, take off and strengthen gear. Each one builds its parameters and
 * passes Http a function that feeds the reply to EquipModel, along with the caller's `answer`.
 */
#include "equip/EquipService.h"

#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"

namespace equip {
using namespace reddot;

namespace {
auto takeLoadOf(int64_t tankUid) {
  return [tankUid](const Value& reply) { model<EquipModel>().loadEquip(reply, tankUid); };
}

Value nameOf(const EquipEntity& gear) {
  return Value::record({{"unique_id", gear.unique_id()}, {"type", gear.getComponentEnglishName()}});
}
}  // namespace

void EquipService::loadEquipment(int64_t tankUid, const GearIds& selectEquip, Answer answer) {
  Value p = Value::record({{"tank_unique_id", tankUid}, {"ftue", guideGate().bigStep()}});
  for (int slot = 1; slot <= Gear::kSlots; ++slot) p[Gear::componentOf(slot)] = selectEquip[slot - 1];
  Http::send("equip.equipment", p, takeLoadOf(tankUid), answer);
}

void EquipService::unload(const EquipEntity& gear, Answer answer) {
  // The tank's id is read now, because the piece may no longer name that tank once the reply is
  // taken.
  Http::send("equip.unload", nameOf(gear), takeLoadOf(gear.tank_unique_id), answer);
}

void EquipService::strengthenEquip(const EquipEntity& gear, bool showLoading, Answer answer) {
  Value p = nameOf(gear);
  p["ftue"] = guideGate().bigStep();
  // Keeps the id and not the reference, since the reply may come after the caller's gear is gone.
  const auto take = [uniqueId = gear.unique_id()](const Value& reply) {
    model<EquipModel>().strengthenEquip(reply, uniqueId);
    // Comes after the model has taken the reply, as the dots are computed from the new levels.
    RedDotCommand::emitSignal(RedDotType::M_EQUIP, mark(model<EquipModel>().isEquipHasRedDot()));
    RedDotCommand::emitSignal(RedDotType::M_GARAGE);
    EventUtil::dispatch(EventUtil::GARAGE_UPDATE);
  };
  Http::send("equip.strengthen", p, take, answer, {.showLoading = showLoading});
}

}  // namespace equip
