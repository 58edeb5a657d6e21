// The training grounds. The player picks a tank on the left; the middle then offers it a training, shows the one that
// runs, or offers its refit. The slots run along the bottom.
#pragma once
#include "award/Price.h"
#include "core/Http.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "training/TrainingModel.h"
#include "ui/BaseView.h"

namespace training {

class TrainingView : public BaseView {
 public:
  explicit TrainingView(int64_t tankUid);  // the tank to pick first; 0 for one that is done, trains or can train
  void onEnter() override;

 private:
  void showLists();
  void refresh() override;
  void showPanel();
  void showCosts();
  void showOutcome(const tank::TankEntity& tank, int64_t slotClass);
  void showTraining();
  void showFunds();

  int selectedRow() const;
  void select(tank::TankPtr tank);
  void scrollToSelected();
  void scrollAreas(int direction);

  void begin();
  void stop();
  void rush();
  void feedCards();
  void refit();
  bool hasRoom() const;  // the tank can learn more; if not, the player is told why
  Answer thenRefresh();

  const TrainAreaEntity* area() const;  // in which the selected tank trains

  std::vector<tank::TankPtr> tanks_;
  tank::TankPtr selected_;
  int selectCostIdx_ = 1;  // the type of training that is ticked

  TableView& tankList = InjectView<TableView>("tankList");
  TableView& areaList = InjectView<TableView>("areaList");
  const float areaStep_;  // from one slot to the next
  Button& beginTrainBtn = InjectView<Button>("beginTrainBtn");
  Button& stopTrainBtn = InjectView<Button>("stopTrainBtn");
  Button& rapidTrainBtn = InjectView<Button>("rapidTrainBtn");
  award::PricedButton rapidPrice{rapidTrainBtn};
};

// Floats what the last collection, rush or batch has brought.
void showGains(Point fromCentre = {370, 30});

}  // namespace training
