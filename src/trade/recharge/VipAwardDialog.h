// What each VIP level gives every day. The player claims today's award here.
#pragma once
#include "award/AwardList.h"
#include "ui/BaseDialog.h"

namespace recharge {

class VipAwardDialog : public BaseDialog {
 public:
  VipAwardDialog();
  void onEnter() override;

 private:
  void refresh() override;

  award::AwardList& today_;
};

}  // namespace recharge
