// The greatest race: one panel for the present phase, and the ways to the hall of fame, the shop and the player's own
// battles. Its panels ask for fresh state with EventUtil::GREATEST_RACE_UPDATE, and this screen spaces the requests.
#pragma once
#include <optional>

#include "race/Panels.h"
#include "ui/BaseScene.h"

namespace race {

class MainView : public BaseView {
 public:
  MainView();
  void onEnter() override;

 private:
  void refresh() override;
  void updateTime();
  void askForRefresh(bool isByHand);
  void fetch();

  GreatestRaceModel& race_ = model<GreatestRaceModel>();
  Node& container = InjectView("container");
  PhasePanel* panel_ = nullptr;
  std::optional<Race::Status> shown_;
  int64_t lastUpdateTime_ = 0;
};

}  // namespace race
