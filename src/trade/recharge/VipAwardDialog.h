// What each VIP level gives every day, and the claim of today's.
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
