// Lets a visitor choose a name and a password for his account, and pays the reward to players who have done so.
#pragma once
#include "engine/Button.h"
#include "engine/TextBox.h"
#include "ui/BaseDialog.h"

namespace entrance {

class BindAccountDialog : public BaseDialog {
 public:
  BindAccountDialog();

 private:
  void bindAccount();
  void receive();
  void refresh() override;
  void showPassword(bool isShown);

  Node& container = InjectView("container");
  TextBox& accountTxt = InjectView<TextBox>("accountTxt");
  TextBox& passwordTxt = InjectView<TextBox>("passwordTxt");
  Node &bindInfo = InjectView("bindInfo"), &finishTip = InjectView("finishTip");
  Node &tick_1 = InjectView("tick_1"), &tick_2 = InjectView("tick_2");
  Button& receiveBtn = InjectView<Button>("receiveBtn");
  Node& hasReceiveTip = InjectView("hasReceiveTip");
};

}  // namespace entrance
