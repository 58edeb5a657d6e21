// The accounts saved on this device, dropping down from the box for the account's name. A tap chooses an account; a tap
// beside the list closes it.
#pragma once
#include <functional>

#include "ui/BaseView.h"

namespace entrance {

class AccountList : public BaseView {
 public:
  explicit AccountList(std::function<void()> closed);
};

}  // namespace entrance
