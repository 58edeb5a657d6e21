// The requests for gear. Before `answer` is called, tanks, gear and alloys are up to date, and
// EquipModel::getAddAttribute tells what has changed.
#pragma once
#include "core/Http.h"
#include "equip/EquipModel.h"

namespace equip::EquipService {

void loadEquipment(int64_t tankUid, const GearIds& selectEquip, Answer answer);
void unload(const EquipEntity& gear, Answer answer);
void strengthenEquip(const EquipEntity& gear, bool showLoading, Answer answer);

}  // namespace equip::EquipService
