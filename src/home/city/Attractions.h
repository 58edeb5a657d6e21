// What moves on the button that is worth most at the commander's level: flames on the campaign at first, then a light
// that sweeps over the events, later over the battle room.
#pragma once
#include "ui/BaseView.h"

namespace city {
void showAttractions(BaseView& mainView);
}
