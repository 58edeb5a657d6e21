// Where the player sees the invader drop in, waits until he can be attacked, repels him, and opens the chest.
#pragma once
#include "challenge/Invade.h"
#include "engine/Button.h"
#include "engine/Effect.h"
#include "ui/BaseDialog.h"
#include "ui/Countdown.h"

namespace challenge {

class InvadeDialog : public BaseDialog {
 public:
  InvadeDialog();
  void onEnter() override { refresh(); }

 private:
  void refresh() override;
  void showCurrentEnemy();
  void showPrize(const std::string& line, int64_t amount, bool isShown);
  void showArrival();
  void updateLeftTime(int64_t leftTime);
  void updateExtraAward();
  void repel();
  void openChest();

  Sprite& tank = InjectView<Sprite>("tank");
  Sprite& eventTitle = InjectView<Sprite>("eventTitle");
  Button& fightBtn = InjectView<Button>("fightBtn");
  Effect& chestEffect;
  const Point landingPlace_ = tank.position();
  Ref<> smoke_;         // exists while the invader is landing
  int64_t landed_ = 0;  // `fight_id` of the invader whom the player has seen land, and needn't see land again
  Countdown cooldown_{[this](int64_t leftTime) { updateLeftTime(leftTime); }};
};

}  // namespace challenge
