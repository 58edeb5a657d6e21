// The commander's own mine: he harvests it, sends it back to work and raises its output, and goes on from here to
// plunder, to the rare mines and to the log.
#pragma once
#include "engine/Effect.h"
#include "engine/ProgressBar.h"
#include "mine/Common.h"

namespace mine {

inline constexpr char kOreHeap[] = "fx/ui/gold_1";

class MineView : public BaseView {
 public:
  MineView();
  void onEnter() override;
  void onExit() override;

 private:
  void refresh() override;
  void updateProductivity();
  void updateMineData();
  void updateResource();

  void harvest();
  void askToWork(TextId question);
  void returnToWork();
  void drain();
  void upgradeProductivity();

  ProgressBar& progressBar = InjectView<ProgressBar>("progressBar");
  Effect& oreHeap;
  bool isHarvestAnimShow_ = false;
  bool wasIdle_ = false;  // the mine's state when the player last saw it
  int64_t updateTime_ = 0;
};

}  // namespace mine
