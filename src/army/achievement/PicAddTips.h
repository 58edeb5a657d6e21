// Tells the player of pictures that are new in his manual: one after the other, each with what it adds to all tanks.
#pragma once
#include "base/Value.h"

namespace achievement {

void showPicAddTips(const Value& kinds);  // only on the main scene; a battle that covers it holds them up
// For a screen that reveals new tanks itself: those of replies to come are not told before that time has passed.
void postponePicAddTips(float seconds);

}  // namespace achievement
