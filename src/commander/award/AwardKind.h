// How awards of each kind look and how they are credited. The feature that owns a kind tells this in its `install`:
//
//   onAward({AwardType::EQUIP}, {.describe = describe,
//                                .credit = [](const Value& award) { model<EquipModel>().add(award["equip"]); },
//                                .record = "equip"});
#pragma once
#include <initializer_list>

#include "award/AwardItem.h"

namespace award {

struct AwardKind {
  // Fills in the item's frame, picture, name and so on; `num` is there already. If the tables have no row for the
  // award's `id`, `item.bg` must stay empty: then the award is reported as unknown.
  std::function<void(const Value& award, ItemData& item)> describe;

  // The following members are only for kinds that need them.

  // Puts the award into the feature's model. Currencies don't need this, as replies bring their new amounts.
  std::function<void(const Value& award)> credit = {};
  const char* record = nullptr;  // the field without which an award can't be credited, such as "tank"

  std::function<Own<Node>(const ItemData& item)> createTip = {};                     // in place of the general tip
  std::function<Own<Node>(const ItemData& item, AwardStyle style)> createView = {};  // in place of an ItemIcon
};

// Fills in frame, name, colour and quality from a table's row. If the row is empty, nothing is filled in.
void describeByRow(const Value& row, ItemData& item);

void onAward(std::initializer_list<int> types, const AwardKind& kind);
const AwardKind* awardKind(int type);  // null for a type that no feature owns

}  // namespace award
