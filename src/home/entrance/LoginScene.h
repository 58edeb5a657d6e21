// The first scene of every run, and the one to which a change of server or a lapsed login leads back: the cover, then
// the login panels as soon as the first pictures are ready.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

// So large that it would cut the scene's logo, which steps back meanwhile.
class LargeLoginDialog : public BaseDialog {
 public:
  using BaseDialog::BaseDialog;

 protected:
  void onEnter() override { showLogo(false); }
  void onExit() override { showLogo(true); }

 private:
  static void showLogo(bool isShown);
};

class LoginScene : public BaseScene {
 public:
  LoginScene();
};

}  // namespace entrance
