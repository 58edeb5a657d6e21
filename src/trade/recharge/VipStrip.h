// Shows how far the next VIP level is. The Chinese build counts the diamonds bought, the English one the money paid.
#pragma once
#include "engine/Label.h"
#include "ui/BaseView.h"

namespace recharge {

class VipStrip : public BaseView {
 public:
  VipStrip() : BaseView("view/recharge/VipStrip") {}
  void onEnter() override;

 private:
  void refresh() override;
  void showDiamonds(double bought, double goal);
  void showMoney(double paid, double goal);

  Label& need = InjectView<Label>("need_diamond");
  Node& diamond = InjectView("diamond_icon");
  Label& progress = InjectView<Label>("rechargeLabel");
};

}  // namespace recharge
