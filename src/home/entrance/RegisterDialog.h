// Makes an account by name at our own platform: a new one, or out of this device's visitor.
#pragma once
#include <functional>

#include "engine/Button.h"
#include "engine/TextBox.h"
#include "ui/BaseDialog.h"

namespace entrance {

class RegisterDialog : public BaseDialog {
 public:
  // `left` hears whether there is an account now, or the player went back.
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
