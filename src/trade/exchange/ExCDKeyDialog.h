// The player types a gift code and gets what the server grants for it.
#pragma once
#include "engine/TextBox.h"
#include "ui/BaseDialog.h"

namespace exchange {

class ExCDKeyDialog : public BaseDialog {
 public:
  ExCDKeyDialog();

 private:
  void redeem();

  TextBox& input = InjectView<TextBox>("input");
};

}  // namespace exchange
