// The login panels over the cover picture, one at a time. When this view opens, it logs the player in as he did last
// time, if that is possible.
#pragma once
#include <optional>

#include "core/SDK.h"
#include "entrance/EnterGameCell.h"
#include "entrance/LoginCell.h"
#include "entrance/LoginPlan.h"

namespace entrance {

class LoginView : public BaseView {
 public:
  LoginView();
  void onEnter() override;

 private:
  void showPanel(Panel panel);
  void take(Way way, SDK::LoginButton button);
  void logInAsLastTime();
  void logInAtPartner(SDK::LoginButton button);

  const LoginPlan plan_ = loginPlan();
  EnterGameCell& enterGameCell;
  LoginCell& loginCell;
  std::optional<Life> partnerLogin_;  // ends when the player chooses another way, so that a late answer is dropped
};

}  // namespace entrance
