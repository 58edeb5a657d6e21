// The events that reward recharging. They keep no count of their own, but read the ledger.
#pragma once
#include <string_view>

#include "standin/Game.h"

namespace rebate {

// Deeds that the military supply's tasks count, beside fights and checkpoints.
inline constexpr std::string_view kJoinedClassicBattle = "joined a classic battle";  // which: `id`
inline constexpr std::string_view kEscorted = "escorted for his clan";
inline constexpr std::string_view kPlacedAgainstBoss = "placed against the world boss";  // his `rank` by damage

void addMilitarySupply(Game& game);

inline Value refuseAsNotReached(const Game& game) {
  return game.refuse("You have not earned this reward yet.", "尚未达成领取条件。");
}
inline Value refuseAsClaimed(const Game& game) {
  return game.refuse("You already claimed this reward.", "该奖励已领取。");
}

}  // namespace rebate
