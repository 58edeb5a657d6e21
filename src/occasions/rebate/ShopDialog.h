// Where the player spends the tickets of the military supply. The goods stand in two rows that scroll sideways.
#pragma once
#include "engine/TableView.h"
#include "rebate/MilitaryModel.h"
#include "ui/BaseDialog.h"

namespace rebate {

class ShopDialog : public BaseDialog {
 public:
  ShopDialog();
  void onEnter() override;

 private:
  void refresh() override;
  void buy(const MilitarySupplyRow& good);

  TableView& list = InjectView<TableView>("cell_bg");
};

}  // namespace rebate
