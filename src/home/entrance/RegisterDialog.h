// Creates an account with a name and a password at our own platform, or gives them to this device's visitor.
#pragma once
#include <functional>

#include "engine/Button.h"
#include "engine/TextBox.h"
#include "ui/BaseDialog.h"

namespace entrance {

class RegisterDialog : public BaseDialog {
 public:
  // `left` is called when the dialog closes, with true if the account has been made.
  RegisterDialog(bool isBinding, std::function<void(bool isDone)> left);

 private:
  void finish();
  void leave(bool isDone);
  void showPassword(bool isShown);
  void agree(bool isAgreed);

  const bool isBinding_;
  const std::function<void(bool)> left_;
  TextBox& accountTxt = InjectView<TextBox>("accountTxt");
  TextBox& passwordTxt = InjectView<TextBox>("passwordTxt");
  Node &tick_1 = InjectView("tick_1"), &tick_2 = InjectView("tick_2");
  Button& finishBtn = InjectView<Button>("finishBtn");
};

}  // namespace entrance
