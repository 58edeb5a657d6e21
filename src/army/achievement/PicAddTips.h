// Tells the player of pictures that are new in his manual, once he is back in the city: one after the other, each with
// what it adds to all tanks.
#pragma once
#include "base/Value.h"

namespace achievement {

void showPicAddTips(const Value& kinds);  // only on the main scene

}  // namespace achievement
