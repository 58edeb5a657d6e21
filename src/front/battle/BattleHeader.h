// The intro of a fight, and what stays of it: both commanders in the upper corners, the VS between them.
#pragma once
#include "battle/CombatRecord.h"
#include "ui/BaseView.h"

namespace battle {

class BattleHeader : public BaseView {
 public:
  BattleHeader(const CombatRecord& record, std::function<void()> ended);  // plays at once
};

}  // namespace battle
