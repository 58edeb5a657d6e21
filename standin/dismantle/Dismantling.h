// Dismantling: spare tanks and free gear go for good, and give back what was spent on them.
#pragma once
#include "standin/Game.h"

namespace dismantle {

Value dismantleTanks(const Game& game, Commander& commander, const Value& p);
Value dismantleGear(const Game& game, Commander& commander, const Value& p);

// Deeds, told once for each tank or piece of gear. Their details are its record from before.
inline constexpr std::string_view kDismantledTank = "dismantled a tank";
inline constexpr std::string_view kDismantledGear = "dismantled gear";

}  // namespace dismantle
