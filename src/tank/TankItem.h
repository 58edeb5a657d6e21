// A tank as a small picture on the ground of its quality.
#pragma once
#include "award/AwardView.h"

class TankItem : public AwardView {
 public:
  explicit TankItem(const ItemData& item);
  void setTitlePosition(int position) override;  // 1 below the frame, 2 in it
};
