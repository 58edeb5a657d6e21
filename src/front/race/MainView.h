// The screen of the greatest race. It shows a panel for the present phase, and leads to the hall of fame, the shop and
// the player's own battles. The panels ask for news with EventUtil::GREATEST_RACE_UPDATE; this screen sends the
// requests, and not too often.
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
