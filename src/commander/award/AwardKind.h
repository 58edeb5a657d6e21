// What there is to know of each kind of award. The feature that owns a kind tells it when it is installed:
//
//   onAward({AwardType::EQUIP}, {.describe = describe,
//                                .credit = [](const Value& award) { model<EquipModel>().add(award["equip"]); },
//                                .record = "equip"});
#pragma once
#include <initializer_list>

#include "award/AwardItem.h"

namespace award {

struct AwardKind {
  // Gives the item its frame, picture, name and whatever else it has; its count is there already. An award of something
  // that doesn't exist is left without a frame.
  std::function<void(const Value& award, ItemData& item)> describe;

  // The rest is for kinds that need it.

  // Puts it into the feature's store. For currencies there is nothing to do: replies carry their new amounts.
  std::function<void(const Value& award)> credit = {};
  const char* record = nullptr;  // what an award must bring along to be credited, such as "tank"

  std::function<Own<Node>(const ItemData& item)> createTip = {};                     // in place of the general tip
  std::function<Own<Node>(const ItemData& item, AwardStyle style)> createView = {};  // in place of an ItemIcon
};

// Frame, name, colour and quality, as the row of a table tells them. Without a row the item stays undescribed.
void describeByRow(const Value& row, ItemData& item);

void onAward(std::initializer_list<int> types, const AwardKind& kind);
const AwardKind* awardKind(int type);  // nothing for a type that nobody has told

}  // namespace award
