#pragma once
#include "ui/Attribute.h"

namespace player {

// Shows the commander's VIP level.
class VipNode : public BaseView {
 public:
  VipNode();
  void onEnter() override;

 private:
  void refresh() override;

  Attribute& level_;
};

}  // namespace player
