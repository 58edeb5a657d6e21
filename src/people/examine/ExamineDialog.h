// Shows another commander: who he is, four tabs with what he has, and a button to write to him.
#pragma once
#include "player/FightPower.h"
#include "ui/BaseDialog.h"

namespace examine {

class ExamineDialog : public BaseDialog {
 public:
  explicit ExamineDialog(bool offersMail);

 private:
  void refresh() override;

  player::FightPower& power = addViewTo<player::FightPower>(InjectView("power"));
};

}  // namespace examine
