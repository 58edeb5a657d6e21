// The mark on a button: a red dot, or a blinking NEW. Cells of lists add their own marks and place them themselves.
#pragma once
#include <string_view>

#include "engine/FrameAnimation.h"

namespace reddot {

class RedDot : public FrameAnimation {
 public:
  // With a `key`, the mark stands where the table red_dot_position wants it on that key's button.
  explicit RedDot(std::string_view key = {});
  void update(bool isNew);
};

}  // namespace reddot
