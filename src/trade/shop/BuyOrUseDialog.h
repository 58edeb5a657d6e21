// Offers the player an item, such as the energy item when he lacks energy: he uses or buys one at a time.
#pragma once
#include "award/Price.h"
#include "engine/Label.h"
#include "ui/BaseDialog.h"

namespace shop {

class BuyOrUseDialog : public BaseDialog {
 public:
  // Shows all items of `award`, and offers the first of them.
  explicit BuyOrUseDialog(const Value& award);

 private:
  void refresh() override;
  void use();
  void buy();

  const Value itemId_;
  Label& costNum = InjectView<Label>("costNum");
  Label& remainNum = InjectView<Label>("remainNum");
  award::PricedButton buyBtn{InjectView("buyBtn")};
};

}  // namespace shop
