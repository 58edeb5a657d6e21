// The rows of the training screen's two lists: the player's tanks, and the slots.
#pragma once
#include "core/Http.h"
#include "engine/Button.h"
#include "training/TrainingModel.h"
#include "ui/BaseView.h"

namespace training {

class TankInfoCell : public BaseView {
 public:
  TankInfoCell() : BaseView("view/training/TankInfoCell") {}
  void render(const tank::TankEntity& tank, bool isSelected);
};

// A slot of the training grounds. Its button unlocks or upgrades the slot, after a question that names the price.
class TrainAreaCell : public BaseView {
 public:
  explicit TrainAreaCell(Answer onChange);
  void render(const TrainAreaEntity& area);

 private:
  void act();

  const Answer onChange_;
  int slot_ = 0;
  Button& upgradeBtn = InjectView<Button>("upgradeBtn");
};

// A price in diamonds. It is drawn left of this view's position and below it.
struct UpgradeAreaTip : BaseView {
  explicit UpgradeAreaTip(int64_t cost);
};

}  // namespace training
