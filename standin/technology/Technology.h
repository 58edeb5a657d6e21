// Technology: activated once, then researched with books up to the commander's own level.
//
// A commander's technologies lie in commander["technology"], by their ids; each has `id`, `level` and
// `current_level_exp`.
#pragma once
#include "rules/Tank.h"
#include "standin/Game.h"

namespace technology {

Value getList(Commander& commander, const Value& p);
Value activate(const Game& game, Commander& commander, const Value& p);
Value research(const Game& game, Commander& commander, const Value& p);
// How many more researches the commander's level allows, over all open technologies.
int64_t researchesLeft(const Commander& commander);

// Deeds, each with the technology's `id` and the `level` that it has now.
inline constexpr std::string_view kActivated = "activated a technology";
inline constexpr std::string_view kResearched = "researched a technology";  // told whether or not the level has risen

TankBonus bonusOf(const Commander& owner, const Value& tank);
Value levelsOf(const Commander& commander);    // by id, as other players see them
void furnishTechnology(Commander& commander);  // gives the commander the technologies that are usual at his level
bool giveTechnology(Commander& commander, const Game::Words& words);  // for the lever `technology`, a test command

}  // namespace technology
