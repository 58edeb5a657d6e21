// The three events that hold a gift for each day. Their dialogs list the days in the same way, each in its own layout.
#pragma once
#include "engine/TableView.h"
#include "gifts/GiftDialog.h"

namespace gifts {

class LoginGiftDialog : public GiftDialog {
 public:
  static constexpr char kPicture[] = "Resources/operatingActivities/login_gift/login_gift_bg.jpg";
  LoginGiftDialog();

 private:
  void refresh() override;  // shows the state of the prize that follows the seven days
};

class ServerGiftDialog : public GiftDialog {
 public:
  static constexpr char kPicture[] = "Resources/operatingActivities/open_server_gift/banner.jpg";
  ServerGiftDialog();
};

class SpringGDialog : public BaseDialog {
 public:
  static constexpr char kPicture[] = "spring_gift/res/bg.jpg";
  SpringGDialog();
};

}  // namespace gifts
