// A commander's passengers. They lie in commander["passenger"], by their unique ids; there each has `pass_id`, `level`,
// `exp` and `tank_unique_id`.
#pragma once
#include "rules/TankBonus.h"
#include "standin/Game.h"

namespace passenger {

// Deeds, with the fields of their details
inline constexpr std::string_view kRecruited =
    "recruited a passenger";                                           // from the pool `type`: 100 silver, 200 diamonds
inline constexpr std::string_view kMounted = "mounted a passenger";    // `pass_id`
inline constexpr std::string_view kUpgraded = "upgraded a passenger";  // `pass_id`, and his `level` now

// Whose portrait stands for this formation in a fight: the best general on its tanks, or else the best of the others.
// The id of his row; 0 for nobody.
int64_t leaderOf(const Commander& commander, const Value& formation);

// The bonus of the crew on this tank, and of the collection, which strengthens all.
TankBonus bonusOf(const Commander& commander, const Value& tank);

// --- Gaining them. Fragments make a whole one by themselves as soon as they are enough.

Value welcome(Commander& commander, const Value& award);
Value gatherFragments(Commander& commander, const Value& award);

// Newcomers and the computer's commanders have the crews that most have at their level.
void furnishPassengers(Commander& commander);

// --- What a commander does with them

bool isOpenTo(const Commander& commander);
Value stateOf(const Commander& commander);
Value recruit(const Game& game, Commander& commander, const Value& p);
Value mount(const Game& game, Commander& commander, const Value& p);
Value upgrade(const Game& game, Commander& commander, const Value& p);
Value heldCrew(const Commander& commander);

}  // namespace passenger
