// What the player pays his card draws with: recruit orders for those on the left side of the extraction screen,
// diamonds for those on the right side.
#pragma once
#include <functional>

#include "rules/Draw.h"
#include "ui/BaseView.h"

namespace card {

int64_t recruitOrders();

// Whether the player has the recruit orders for a draw on the left. If not, he is offered more; `onBought` isn't called
// once `screen` has gone.
bool hasOrdersFor(Draw draw, BaseView& screen, std::function<void()> onBought);

void showPurse(BaseView& screen);      // writes silver and diamonds into the screen's `silverTxt` and `diamondTxt`
void listenToPurse(BaseView& screen);  // calls showPurse after each change, until the screen leaves the stage

}  // namespace card
