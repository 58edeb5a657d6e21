// An item to be used or bought, one at a time: the energy item, wherever the player lacks energy.
#pragma once
#include "award/Price.h"
#include "engine/Label.h"
#include "ui/BaseDialog.h"

namespace shop {

class BuyOrUseDialog : public BaseDialog {
 public:
  // Shows all the awards, and offers the first of them.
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
