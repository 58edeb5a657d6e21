// Draws the eye to one button of the city, by the commander's level: first flames on the campaign, then a light that
// sweeps over the events, later over the battle room.
#pragma once
#include "ui/BaseView.h"

namespace city {
void showAttractions(BaseView& mainView);
}
