// Where the player sees how much he has recharged during a rebate, and claims the rows that this has unlocked. The two
// rebates with screens differ only in their looks and words.
#pragma once
#include "engine/Label.h"
#include "engine/TableView.h"
#include "rebate/RebateModel.h"
#include "ui/BaseDialog.h"
#include "ui/Countdown.h"

namespace rebate {

struct RebateVersion;

class RebateDialog : public BaseDialog {
 protected:
  explicit RebateDialog(const RebateVersion& version);

 private:
  void refresh() override;
  void act(RebateRow row);
  void choose(const RebateRow& row);
  void claim(const Value& id);

  const RebateVersion& version_;
  TableView& list = InjectView<TableView>("list");
  Label& remainTime = InjectView<Label>("remain_time");
  Countdown timeLeft_{[this](int64_t seconds) { remainTime.setText(events::timeLeftText(seconds)); }};
};

struct TotalPayDialog : RebateDialog {
  TotalPayDialog();
};
struct PayRebateDialog : RebateDialog {
  PayRebateDialog();
};

}  // namespace rebate
