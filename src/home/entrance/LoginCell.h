// The form for an account at our own platform, with a list of the accounts saved on this device.
#pragma once
#include "account/LoginModel.h"
#include "engine/TextBox.h"
#include "entrance/Panel.h"
#include "ui/BaseView.h"

namespace entrance {

class LoginCell : public BaseView {
 public:
  explicit LoginCell(ShowPanel showPanel);
  void updateData();  // fills in the account that was used last, or just chosen

 private:
  void logIn();
  void registerAccount();
  void openAccountList();

  const ShowPanel showPanel_;
  TextBox& accountTxt = InjectView<TextBox>("accountTxt");
  TextBox& passwordTxt = InjectView<TextBox>("passwordTxt");
};

}  // namespace entrance
