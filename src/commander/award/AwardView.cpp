/*
 * Shrinks names to fit their room and puts a light around a chosen award.
 */
#include "award/AwardView.h"

namespace award {

void AwardView::fitName(Size room, float font) {
  constexpr float kSmallest = 15;
  name.setSize(room);
  // The wanted size is tried first, then each smaller one down to 15, which stays even if the name
  // is still too high. An empty room sets no limit.
  do name.setFont("", font);
  while (room != Size{} && name.written().height > room.height && --font >= kSmallest);
}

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
