// The player chooses the game server that he wants to enter.
#pragma once
#include <functional>

#include "ui/BaseDialog.h"

namespace entrance {

class DistrictDialog : public BaseDialog {
 public:
  explicit DistrictDialog(std::function<void()> updateDistrict);  // called after a choice
};

}  // namespace entrance
