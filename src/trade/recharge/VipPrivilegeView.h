// A page for each VIP level: what it grants, and its gift.
#pragma once
#include <vector>

#include "engine/PageView.h"
#include "ui/BaseView.h"

namespace recharge {

class VipPrivilegeView : public BaseView {
 public:
  struct Params {
    bool isRechargeView = false;  // the recharge screen lies beneath this one
    int64_t index = -1;           // the VIP level whose page opens first, if the caller names one
  };
  explicit VipPrivilegeView(const Params& params);
  void onEnter() override;

 private:
  void refresh() override;
  void turnTo(int page, float seconds = 0.3f);
  void fillPagesInReach();

  PageView& pages = InjectView<PageView>("pages");
  std::vector<Ref<>> sheets_;  // a node for each page; its content is made when the player comes near that page
};

}  // namespace recharge
