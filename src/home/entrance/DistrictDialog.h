// Chooses the game server that the player enters next.
#pragma once
#include <functional>

#include "entrance/LoginScene.h"

namespace entrance {

class DistrictDialog : public LargeLoginDialog {
 public:
  explicit DistrictDialog(std::function<void()> updateDistrict);  // hears of a choice
};

}  // namespace entrance
