// What the clan war's main screen shows beside the war itself: rankings, the shop and the rewards.
// A page fills an area of 980 x 500, whose lower left corner is the page's position.
#pragma once
#include <functional>

#include "engine/Node.h"

namespace legionwar {

// The best three clans and commanders of the stage that is over, from the model's last main reply.
Own<Node> createTopThreePage();

// The screen of all rankings, from the model's last rank reply. `onClosed` follows when the player has left it.
void showRankView(std::function<void()> onClosed);

// Fetches its offers by itself, and shows the player's tokens and the time that is left above them.
Own<Node> createShopPage();

// The instructions, and what each rank earns in each stage.
Own<Node> createRewardPage();

}  // namespace legionwar
