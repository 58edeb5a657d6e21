// Feeds experience cards to a tank in training. The player ticks packs, sees which level the tank would reach, and
// confirms; the dialog stays for a further batch until the tank can learn no more.
#pragma once
#include "training/TrainingModel.h"
#include "ui/BaseDialog.h"

namespace training {

class BatchTrainDialog : public BaseDialog {
 public:
  BatchTrainDialog(tank::TankPtr tank, int slot);

 private:
  void refresh() override;
  void showOutcome();
  void showGainsInPanel();
  void toggle(int option);
  void chooseBest();
  void feed();

  Node& outcome = InjectView("outcome");
  const tank::TankPtr tank_;
  const int slot_;
  CardChoice choice_;
};

}  // namespace training
