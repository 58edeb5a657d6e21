// The strips on the left: the player's tasks, told one after the other, the supplies that are left, and his arena rank.
#pragma once
#include "engine/Label.h"
#include "ui/BaseView.h"

namespace city {

class Strips : public BaseView {
 public:
  Strips();
  void onEnter() override;
  void onExit() override;

 private:
  void refresh() override;
  void showTask();

  Label& taskTips = InjectView<Label>("taskTips");
  Label& supplyTips = InjectView<Label>("supplyTips");
  Label& arenaTips = InjectView<Label>("arenaTips");
  Node& arena = InjectView("arena");
  const Point atRest_ = taskTips.position();
};

}  // namespace city
