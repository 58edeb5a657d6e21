// A match of the greatest race, with its two commanders side by side. A player who takes part sends his formation, a
// spectator supports one side. When the countdown has ended, the battle is played.
#pragma once
#include <array>

#include "engine/Button.h"
#include "race/Panels.h"

namespace race {

class UserInfoCell : public BaseView {
 public:
  UserInfoCell(int index, std::function<void()> onSupported);
  void updateSupport();
  void waitForServer();

 private:
  void updateInfo();
  void updateDes();
  void act();

  GreatestRaceModel& race_ = model<GreatestRaceModel>();
  const int index_;
  const std::function<void()> onSupported_;
  bool waitsForPairing_ = false;
  Button& button = InjectView<Button>("btn");
};

class VsCell : public PhasePanel {
 public:
  explicit VsCell(const Life& screen);  // the battle plays only while `screen` lives
  void updateTime() override;

 private:
  void showFinal();
  void endCountdown();
  void holdButtons();

  const Life& screen_;
  std::array<UserInfoCell*, 2> cards_;
  int64_t lastUpdateTime_ = serverTime();
};

void watchMatch(const Value& id, const Life& screen);

}  // namespace race
