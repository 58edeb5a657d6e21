// The accounts saved on this device, as a list below the account's text box. A tap chooses an account or closes the
// list.
#pragma once
#include <functional>

#include "ui/BaseView.h"

namespace entrance {

class AccountList : public BaseView {
 public:
  explicit AccountList(std::function<void()> closed);
};

}  // namespace entrance
