// Dismantling destroys spare tanks and gear that no tank wears, and gives back a part of what was spent on them
// (rules/Refund.h).
#pragma once
#include "standin/Game.h"

namespace dismantle {

Value dismantleTanks(const Game& game, Commander& commander, const Value& p);
Value dismantleGear(const Game& game, Commander& commander, const Value& p);

// Deeds, one for each dismantled tank or piece of gear. The details are its record, as it was before.
inline constexpr std::string_view kDismantledTank = "dismantled a tank";
inline constexpr std::string_view kDismantledGear = "dismantled gear";

}  // namespace dismantle
