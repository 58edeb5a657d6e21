// The tank manual. commander["handbook"] lists the kinds whose pictures the commander owns; tank::addTank sees to that.
// commander["achieve"] holds the stars of his achievements, by their ids. Both strengthen all his tanks.
#pragma once
#include "rules/Tank.h"
#include "standin/Game.h"

namespace achievement {

// Gives the commander the first star of each set that he has completed, once his level has opened the achievements. The
// result tells whether he got any. The feature calls this itself whenever a player may have completed one.
bool reachAchievements(Commander& commander);
void furnishStars(Commander& commander);  // gives the commander's achievements as many stars as is usual at his level
TankBonus bonusOf(const Commander& owner, const Value& tank);

Value wholeManual(Commander& commander);
Value starUp(const Game& game, Commander& commander, int64_t id);

Value starsOf(const Commander& commander);  // by the achievements' ids
void tellStars(const Commander& commander, Value& reply);
void tellHoldings(const Commander& commander, Value& held);

// Deeds, with the fields of their details
inline constexpr std::string_view kStarredUp = "starred up an achievement";  // `achieve_id`, `star`
inline constexpr std::string_view kCommented = "commented on a tank";        // `tank_id`

}  // namespace achievement
