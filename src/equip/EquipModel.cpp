/*
 * Fills the player's gear and fragments at login and adds what is received later; only `add` marks
 * a piece as new and signals the red dot.
 */
#include "equip/EquipModel.h"

#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"

namespace equip {
using namespace reddot;

void EquipModel::init(const Value& main) {
  for (const auto& [component, pieces] : main["equip"].fields()) totalEquipList.updateAll(pieces);
  for (const Value& some : main["equip_fragment"].items()) addFragments(some["equip_id"].whole(), some["num"].whole());
}

void EquipModel::add(const Value& equip) {
  totalEquipList.update(equip).isNew = true;
  RedDotCommand::emitSignal(RedDotType::M_EQUIP, Mark::New);
}

void EquipModel::addFragments(int64_t equipId, int64_t num) {
  // A kind not yet held starts at 0. With 3 held, -3 gives 0 and the entry goes, so each count
  // kept here is above 0.
  if ((fragments[equipId] += num) <= 0) fragments.erase(equipId);
}

}  // namespace equip
