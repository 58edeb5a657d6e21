#include "standin/soul/Souls.h"

#include "rules/Tank.h"
#include "standin/Tables.h"

namespace soul {

Value soulsOn(const Commander& owner, int64_t tankUid) {
  Value slots = Value::record();
  for (const auto& [id, soul] : owner["soul"].fields())
    if (const std::string slot = soul["pos"].text(); !slot.empty() && soul["tank_unique_id"].whole() == tankUid)
      slots[slot] = soul;
  return slots;
}

Soul::Sums sumsOf(const Commander& owner, int64_t tankUid) {
  Soul::Sums sums;
  for (const auto& [slot, soul] : soulsOn(owner, tankUid).fields()) {
    const int64_t type = table("soul")[soul["soul_id"].whole()]["type"].whole();
    sums[type] += table("soul_level")[soul["level"].whole()][Soul::columnOf(type)].number();
  }
  return sums;
}

int moraleOf(const Commander& owner, int64_t tankUid) { return int(roundedDown(sumsOf(owner, tankUid)[Soul::Morale])); }

}  // namespace soul
