// War mobilisation: the supplies that the player takes in the city earn gift packs, step by step. In this dialog he
// sees how far he and the others are, and opens the packs for as long as he holds the button.
#pragma once
#include "core/Pending.h"
#include "engine/Motion.h"
#include "ui/BaseDialog.h"

namespace games {

void updateGiftStatus(const Value& info);  // takes the number of gift packs from a claim's `activity_info`
// The factor by which the last pack's award was multiplied, for the screens of modules. The dialog below takes it from
// the reply to the claim.
void updateArnyAssauktGiftCrit(int64_t multiple);
int64_t getCritMultiple();  // 0 if no factor has been set
// How full the progress bar is, in percent. Each step is worth a tenth; the bar is full once the last step is reached.
double getEarningsPercent(const Value& showlist, int64_t supplies);

class ArmyAssaultDialog : public BaseDialog {
 public:
  ArmyAssaultDialog();

 private:
  void refresh() override;
  void showSteps(const Value& showlist);

  void hold();
  void openGift();

  Node& chest = InjectView("chest");
  MotionHandle holding_;
  Pending opening_;
};

}  // namespace games
