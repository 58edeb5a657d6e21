// The mark itself: a red dot, or a blinking NEW. Cells of lists make their own and place them where they like.
#pragma once
#include <string_view>

#include "engine/FrameAnimation.h"

namespace reddot {

class RedDot : public FrameAnimation {
 public:
  // Stands where the table red_dot_position wants the mark of that key, on the button that carries it.
  explicit RedDot(std::string_view key = {});
  void update(bool isNew);
};

}  // namespace reddot
