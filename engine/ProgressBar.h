// A picture that is filled from the left. If setSlice() has named the part of it that stretches, its right end looks
// the same at every length.
#pragma once
#include "engine/Sprite.h"

class ProgressBar : public Sprite {
 public:
  explicit ProgressBar(std::string_view picture = {}, float percent = 100);
  float percent() const { return percent_; }
  void setPercent(float percent);  // 0 to 100, with decimals

 private:
  float percent_;
};
