// Where developers choose the branch of the game server that this run talks to.
#pragma once
#include <functional>

#include "ui/BaseView.h"

namespace entrance {

class SelectBranchView : public BaseView {
 public:
  explicit SelectBranchView(std::function<void()> chosen);
};

}  // namespace entrance
