// A commander's passengers, the crews of his tanks. They lie in commander["passenger"], by their unique ids, each with
// `pass_id`, `level`, `exp` and `tank_unique_id`.
#pragma once
#include "rules/TankBonus.h"
#include "standin/Game.h"

namespace passenger {

// Deeds, with the fields of their details
inline constexpr std::string_view kRecruited = "recruited a passenger";  // `type`: 100 for silver, 200 for diamonds
inline constexpr std::string_view kMounted = "mounted a passenger";      // `pass_id`
inline constexpr std::string_view kUpgraded = "upgraded a passenger";    // `pass_id`, and his `level` now

// The passenger whose portrait stands for this formation in a fight, as the id of his row; 0 for nobody. He is the best
// general on its tanks, or else the best of the other passengers there.
int64_t leaderOf(const Commander& commander, const Value& formation);

// What passengers add to a tank: its own crew, and the commander's collection, which strengthens all his tanks.
TankBonus bonusOf(const Commander& commander, const Value& tank);

// --- New passengers. Enough fragments become a whole passenger by themselves.

Value welcome(Commander& commander, const Value& award);
Value gatherFragments(Commander& commander, const Value& award);

// Gives a newcomer, or one of the computer's commanders, the crews that are usual at his level.
void furnishPassengers(Commander& commander);

// --- What a commander does with them

bool isOpenTo(const Commander& commander);
Value stateOf(const Commander& commander);
Value recruit(const Game& game, Commander& commander, const Value& p);
Value mount(const Game& game, Commander& commander, const Value& p);
Value upgrade(const Game& game, Commander& commander, const Value& p);
// Moves a tank's crew to the tank that takes its place, but for seats that are taken there.
void handCrewOver(Commander& commander, int64_t from, int64_t to);
Value heldCrew(const Commander& commander);

}  // namespace passenger
