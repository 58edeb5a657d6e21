// One product of the recharge screen. A tap buys it.
#pragma once
#include "core/Http.h"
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
  void refresh() override;  // the marks of a first purchase
  void updateDiamond();
  void buy();

  PaymentRow row_;
  Node& bg = InjectView("bg");
  Attribute& gems_;
};

// Binds the visitor's account to a partner's, which a tile offers after a purchase. The entrance knows how.
inline std::function<void(const Answer& answer)> bindAccount;

}  // namespace recharge
