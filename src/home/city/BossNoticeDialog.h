// Tells that a boss can be fought, and what for; from here the player goes there or not.
#pragma once
#include <functional>
#include <string>

#include "ui/BaseDialog.h"

namespace city {

class BossNoticeDialog : public BaseDialog {
 public:
  BossNoticeDialog(const std::string& title, const std::string& description, const std::string& award,
                   std::function<void()> go);
};

}  // namespace city
