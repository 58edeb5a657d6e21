// The intro of a fight. It leaves both commanders in the upper corners and the VS between them.
#pragma once
#include "battle/CombatRecord.h"
#include "ui/BaseView.h"

namespace battle {

class BattleHeader : public BaseView {
 public:
  BattleHeader(const CombatRecord& record, std::function<void()> ended);  // plays at once
};

}  // namespace battle
