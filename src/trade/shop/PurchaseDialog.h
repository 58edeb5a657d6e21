// Asks how many of an item the player wants to buy. He steps the number or types it; the caller then sends the
// purchase.
//
//   showDialog<PurchaseDialog>(*goods, guarded(life(), [this](int64_t num) { buy(num); }));
#pragma once
#include "engine/TextBox.h"
#include "shop/PropShopModel.h"
#include "ui/BaseDialog.h"

namespace shop {

class PurchaseDialog : public BaseDialog {
 public:
  PurchaseDialog(const ShopPropEntity& goods, std::function<void(int64_t num)> callback);

 private:
  void refresh() override;  // shows how many the player has
  void setNum(int64_t num);
  void showTotal();
  bool readBox();  // takes the typed number; if it is none, tells the player and returns false
  void endEditing();
  void step(int64_t by);
  void confirm();

  const int64_t itemId_, price_, most_;  // `price_` is constant: prices rise only for goods that are sold one by one
  const std::function<void(int64_t)> callback_;
  int64_t num_ = 1;
  TextBox& accountTxt = InjectView<TextBox>("accountTxt");
};

}  // namespace shop
