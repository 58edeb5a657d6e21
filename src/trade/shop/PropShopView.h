// The item shop: a strip of all its goods, and the selected one in full with its price.
#pragma once
#include "engine/TableView.h"
#include "shop/PropShopModel.h"
#include "ui/BaseView.h"

namespace shop {

class PropShopView : public BaseView {
 public:
  explicit PropShopView(int64_t idx);  // the position to select, from 1
  void onEnter() override { refresh(); }

 private:
  void createList();
  void select(int index);
  void refresh() override;
  void showDetailInfo(const ShopPropEntity& goods);

  void askToBuy();
  void buy(int64_t id, int64_t num);

  const std::vector<ShopPropEntity>& goods_ = model<PropShopModel>().list;
  TableView& list = InjectView<TableView>("list");
  const float step_;  // the distance from one cell to the next
  int selected_;
  Node& buyBtn = InjectView("buyBtn");
};

}  // namespace shop
