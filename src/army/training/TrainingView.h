// The training grounds. The player picks a tank on the left. The middle then offers the tank a training, shows the
// training that it is in, or offers its refit. The slots run along the bottom.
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
  // The tank `tankUid` is selected first. If the player has no such tank, it is one that has finished its training, or
  // else one that trains or can train.
  explicit TrainingView(int64_t tankUid);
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
  bool hasRoom() const;  // true if the tank can learn more; if not, the player is told why
  Answer thenRefresh();

  const TrainAreaEntity* area() const;  // the slot in which the selected tank trains; nothing if it doesn't train

  std::vector<tank::TankPtr> tanks_;
  tank::TankPtr selected_;
  int selectCostIdx_ = 1;  // the type of training that is ticked

  TableView& tankList = InjectView<TableView>("tankList");
  TableView& areaList = InjectView<TableView>("areaList");
  const float areaStep_;  // the distance from one slot to the next
  Button& beginTrainBtn = InjectView<Button>("beginTrainBtn");
  Button& stopTrainBtn = InjectView<Button>("stopTrainBtn");
  Button& rapidTrainBtn = InjectView<Button>("rapidTrainBtn");
  award::PricedButton rapidPrice{rapidTrainBtn};
};

// Shows, as rising numbers, what the tank gained when its training was last collected or rushed, or when it was last
// fed cards.
void showGains(Point fromCentre = {370, 30});

}  // namespace training
