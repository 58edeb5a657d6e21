#include "dismantle/ResolveService.h"

#include "award/AwardCommand.h"
#include "dismantle/ResolveModel.h"
#include "equip/EquipModel.h"
#include "tank/GarageModel.h"

namespace dismantle {

namespace {
void takeTanks(const Value& reply) {
  auto& garage = model<tank::GarageModel>();
  garage.removeResolveList(reply["eated_tank"]);
  for (const auto& [uniqueId, record] : reply["tank"].fields())
    if (const auto tank = garage.getEntityByUniqueID(record["unique_id"].whole()); tank && !tank->isBattle())
      garage.updateTank(record);
  garage.picAddList = {};  // ends the garage's mark "new" until the player gets another new kind of tank
  // The gear that the dismantled tanks wore is free. The reply needn't tell that.
  for (const auto& [uniqueId, gear] : model<equip::EquipModel>().totalEquipList.all())
    if (gear->isLoad() && !gear->wearer()) gear->tank_unique_id = 0;
  if (reply["eated_tank"].exists()) model<ResolveModel>().clearSelectList();
}

void takeGear(const Value& reply) {
  model<equip::EquipModel>().removeResolveList(reply["unset_equip"]);
  model<equip::EquipModel>().updateResolveList(reply["update_equip"]);
  if (reply["unset_equip"].exists() || reply["update_equip"].exists()) model<ResolveModel>().clearSelectList();
}
}  // namespace

void ResolveService::resolve(const Answer& answer) {
  const bool areTanks = model<ResolveModel>().tab() == Tab::Tanks;
  const auto take = [areTanks](const Value& reply) {
    areTanks ? takeTanks(reply) : takeGear(reply);
    award::AwardCommand::add(reply["award"]);
  };
  Http::send(areTanks ? "tank.apart" : "equip.apart", Value::record({{"id", model<ResolveModel>().getSelectParams()}}),
             take, answer);
}

}  // namespace dismantle
