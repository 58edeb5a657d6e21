// One product of the recharge screen. A tap buys it.
#pragma once
#include "engine/Label.h"
#include "recharge/RechargeModel.h"
#include "ui/Attribute.h"

namespace recharge {

class RechargeItem : public BaseView {
 public:
  RechargeItem();
  void onEnter() override;
  void render(const PaymentRow& row);  // without a row the tile is hidden

 private:
  void refresh() override;  // shows or hides the corner mark and the offer for a first purchase
  void updateDiamond();

  PaymentRow row_;
  Node& bg = InjectView("bg");
  Attribute& gems_;
};

}  // namespace recharge
