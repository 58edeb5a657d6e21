// The player's account and game server, the switch for all sound, and buttons for notices, help, gift codes and
// customer service.
#pragma once
#include "ui/BaseDialog.h"

namespace settings {

class SettingDialog : public BaseDialog {
 public:
  SettingDialog();

 private:
  void showAccount();
  void showSound();
  void open(const char* moduleType, const Value& extendData = {});  // closes the settings first
};

}  // namespace settings
