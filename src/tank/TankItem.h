// A tank as a small picture on the ground of its quality.
#pragma once
#include "award/AwardView.h"

namespace tank {

class TankItem : public award::AwardView {
 public:
  explicit TankItem(const award::ItemData& item);
  void setTitlePosition(int position) override;  // 1 below the frame, 2 in it
};

}  // namespace tank
