// The tank shop: a row of tall cells, each with all that is to be known of a tank and its price in steel.
#pragma once
#include "engine/TableView.h"
#include "shop/TankShopModel.h"
#include "ui/BaseView.h"

namespace shop {

class TankShopView : public BaseView {
 public:
  TankShopView();
  void onEnter() override { refresh(); }

 private:
  void refresh() override;
  void askToBuy(const ShopTankEntity& offer);
  void buy(int64_t id);

  const std::vector<ShopTankEntity>& offers_ = model<TankShopModel>().list;
  TableView& list = InjectView<TableView>("list");
};

}  // namespace shop
