// The first scene of every run, and the one to which a change of server or a lapsed login leads back: the cover, then
// the login panels as soon as the first pictures are ready.
#pragma once
#include "ui/BaseDialog.h"

namespace entrance {

// So large that of the scene's logo and of the window beneath it only scraps would be seen. Both step back meanwhile.
class LargeLoginDialog : public BaseDialog {
 public:
  explicit LargeLoginDialog(std::string_view layout);

 protected:
  void onEnter() override { showOthers(false); }
  void onExit() override { showOthers(true); }

 private:
  void showOthers(bool areShown);

  const Ref<> beneath_;
};

class LoginScene : public BaseScene {
 public:
  LoginScene();
};

}  // namespace entrance
