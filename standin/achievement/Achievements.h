// The tank manual. commander["handbook"] lists the kinds whose pictures he owns; tank::addTank sees to that.
// commander["achieve"] holds the stars of his achievements, by their ids. Both strengthen all his tanks.
#pragma once
#include "standin/Game.h"

namespace achievement {

// Gives the first star for each set that he has completed, once his level has opened the achievements. For a player it
// happens by itself. The result tells whether there was any.
bool reachAchievements(Commander& commander);

// Deeds
inline constexpr std::string_view kStarredUp = "starred up an achievement";  // `achieve_id`, `star`
inline constexpr std::string_view kCommented = "commented on a tank";        // `tank_id`

}  // namespace achievement
