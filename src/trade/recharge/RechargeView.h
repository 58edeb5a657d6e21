// The store's products, two to a column. A strip above them shows how far the next VIP level is.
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
  const float column_;  // the width of a column
};

}  // namespace recharge
