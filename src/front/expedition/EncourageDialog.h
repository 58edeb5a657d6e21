// The player pays whisky for six kinds of bonus, which last until he restarts the expedition, and buys more whisky. The
// adviser beside the cards says something when she is tapped.
#pragma once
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

  Node& sayBg = InjectView("sayBg");
  Label& sayContentTxt = InjectView<Label>("sayContentTxt");
  Label& totalWhiskyTxt = InjectView<Label>("totalWhiskyTxt");
};

}  // namespace expedition
