// Tells the player which pictures are new in his tank manual. This waits until he is back in the city; then they come
// one after the other, each with what it adds to all tanks.
#pragma once
#include "base/Value.h"

namespace achievement {

void showPicAddTips(const Value& kinds);  // does nothing while another scene than the city's is on the stage

}  // namespace achievement
