// The panel in the middle of the login screen. It has two faces: the ways to log in, or the account and the game server
// with the button that leads into the game.
#pragma once
#include "engine/Button.h"
#include "entrance/LoginPlan.h"
#include "entrance/Panel.h"
#include "ui/BaseView.h"

namespace entrance {

class EnterGameCell : public BaseView {
 public:
  explicit EnterGameCell(ShowPanel showPanel);
  void show(bool isLoggedIn);

 private:
  void changeAccount();
  void changeDistrict();
  void enter();
  void logOut();
  void updateDistrict();

  const LoginPlan plan_ = loginPlan();
  const ShowPanel showPanel_;
  Node &cell_1 = InjectView("cell_1"), &cell_2 = InjectView("cell_2"), &loginNode = InjectView("loginNode");
  Node& EnterBtn = InjectView("EnterBtn");
  Button& logout_btn = InjectView<Button>("logout_btn");
  Label& accountTxt = InjectView<Label>("accountTxt");
  Label& accountLabel = InjectView<Label>("accountLabel");
  Label& districtTxt = InjectView<Label>("districtTxt");
  Node& districtBtn = InjectView("districtBtn");  // the word "change", not a button
};

}  // namespace entrance
