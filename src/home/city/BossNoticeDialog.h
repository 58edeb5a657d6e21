// Tells the player that a boss can be fought now and what it pays, and offers to go there.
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
