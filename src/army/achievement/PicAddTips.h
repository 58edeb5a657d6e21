// Tells the player which pictures are new in his tank manual. They come one after the other, each with what it adds to
// all tanks, and wait while a screen or a dialog covers the city.
#pragma once
#include "base/Value.h"

namespace achievement {

void showPicAddTips(const Value& kinds);  // the kinds of tank; during a fight this does nothing

}  // namespace achievement
