// The greatest race's shop: a grid of items, and beside it what the chosen one holds and costs in gladiator coins.
#pragma once
#include "engine/TableView.h"
#include "ui/BaseDialog.h"

namespace race {

class ShopCell : public BaseView {
 public:
  explicit ShopCell(std::function<void(int number)> choose);
  void render(int row);

 private:
  int row_ = 0;
};

class ShopDialog : public BaseDialog {
 public:
  ShopDialog();

 private:
  void choose(int number);
  void selectChest();
  void buy();
  void refresh() override;

  TableView& grid = InjectView<TableView>("bg1");
};

}  // namespace race
