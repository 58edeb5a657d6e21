// A tip about one piece of another commander's gear: what it gives, its suit and its alloys.
#pragma once
#include "examine/ExamineModel.h"
#include "ui/BaseView.h"

namespace examine {

class ShowExamineEquipInfo : public BaseView {
 public:
  // Describes the piece in `slot`. The rest of the gear decides which bonuses of its suit count.
  ShowExamineEquipInfo(const Loadout& loadout, int slot);

 private:
  // Each gives the height that its block takes, 0 when it has nothing to show.
  float showHead(const equip::EquipEntity& gear);
  float showSuit(const equip::EquipEntity& gear, const Loadout& loadout);
  float showAlloys(const Value& sockets);
};

}  // namespace examine
