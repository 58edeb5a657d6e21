#include "award/AwardView.h"

namespace award {

void AwardView::setSelected(bool isSelected) {
  if (!light_) {
    if (!isSelected) return;
    light_ = node().add(make<Sprite>("Resources/common/img/XL_11.png"), -1);
    light_->name = "light";
    light_->setSlice({43, 43, 120, 45});
  }
  const Size frame = fatherSprite.size() * fatherSprite.scaleX();
  light_->setSize({frame.width + kRim, frame.height + kRim});
  light_->setVisible(isSelected);
}

}  // namespace award
