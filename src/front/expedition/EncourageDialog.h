// The player spends whisky on six kinds of bonus, which hold until he restarts the expedition, and buys more whisky.
// The adviser beside the cards has a remark for whoever taps her.
#pragma once
#include <vector>

#include "award/Price.h"
#include "engine/Label.h"
#include "ui/BaseDialog.h"

namespace expedition {

class EncourageDialog : public BaseDialog {
 public:
  EncourageDialog();

 private:
  void refresh() override;
  void encourage(int kind);
  void offerWhisky();
  void buyWhisky();
  void remark();

  std::vector<award::PricedButton> buttons_;  // by kind
  Node& sayBg = InjectView("sayBg");
  Label& sayContentTxt = InjectView<Label>("sayContentTxt");
  Label& totalWhiskyTxt = InjectView<Label>("totalWhiskyTxt");
};

}  // namespace expedition
