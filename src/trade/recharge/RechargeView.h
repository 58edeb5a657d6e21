// The store's products, two to a column, beneath the way to the next VIP level.
#pragma once
#include "engine/TableView.h"
#include "ui/BaseView.h"

namespace recharge {

class RechargeView : public BaseView {
 public:
  explicit RechargeView(bool isVipView);  // `isVipView`: the VIP privileges lie beneath this screen
  void onEnter() override;

 private:
  void refresh() override;
  void createList();
  void moveAreaLogic(bool forwards);

  TableView& products = InjectView<TableView>("products");
  const float column_;  // its width
};

}  // namespace recharge
