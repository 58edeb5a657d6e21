// The military supply: tabs for the awards that logins, recharges and tasks earn, a tab for packs at a discount, and a
// button to the shop where the player spends his tickets.
#pragma once
#include "engine/Label.h"
#include "rebate/MilitaryModel.h"
#include "ui/BaseDialog.h"
#include "ui/Countdown.h"
#include "ui/TabHost.h"

namespace rebate {

class MilitaryDialog : public BaseDialog {
 public:
  MilitaryDialog();
  void onEnter() override;

 private:
  void refresh() override;
  Own<Node> createContent(int tab);
  void act(MilitarySupplyRow row);

  Node& taskNote = InjectView("task_dec");
  Label& endTime = InjectView<Label>("end_time");
  Countdown timeLeft_{[this](int64_t seconds) { endTime.setText(events::timeLeftText(seconds)); }};
  TabHost& tabs;
};

}  // namespace rebate
