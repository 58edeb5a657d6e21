/*
 * Turns a percentage, clamped to 0 to 100, into the sprite's filled share: 25 becomes 0.25.
 */
#include "engine/ProgressBar.h"

#include <algorithm>

ProgressBar::ProgressBar(std::string_view picture, float percent) : Sprite(picture) { setPercent(percent); }

void ProgressBar::setPercent(float percent) {
  percent_ = std::clamp(percent, 0.f, 100.f);
  filled_ = percent_ / 100;
  changed();
}
