// A tip about one piece of another commander's gear: what it gives, its suit and its alloys.
#pragma once
#include "examine/ExamineModel.h"
#include "ui/BaseView.h"

namespace examine {

class ShowExamineEquipInfo : public BaseView {
 public:
  // Describes the piece of gear in `slot`. The rest of the loadout decides which bonuses of the piece's suit count.
  ShowExamineEquipInfo(const Loadout& loadout, int slot);

 private:
  // Shows a part of the description and returns its height, 0 if there is nothing to show.
  float showHead(const equip::EquipEntity& gear);
  float showSuit(const equip::EquipEntity& gear, const Loadout& loadout);
  float showAlloys(const Value& sockets);
};

}  // namespace examine
