// Chooses the game server that the player enters next.
#pragma once
#include <functional>

#include "ui/BaseDialog.h"

namespace entrance {

class DistrictDialog : public BaseDialog {
 public:
  explicit DistrictDialog(std::function<void()> updateDistrict);  // hears of a choice
};

}  // namespace entrance
