// The events that reward recharging. They keep no count of their own, but read the ledger.
#pragma once
#include <string_view>

#include "standin/Game.h"

namespace rebate {

// Deeds that the military supply's tasks count, beside fights and checkpoints.
inline constexpr std::string_view kEscorted = "escorted for his clan";

void addMilitarySupply(Game& game);

}  // namespace rebate
