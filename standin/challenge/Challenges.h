// The challenge modes of the battle room: classic battles, the invasion, the world boss, and three ladders.
#pragma once
#include <string_view>

#include "standin/Game.h"

namespace challenge {

// Deeds, with the fields of their details
inline constexpr std::string_view kJoinedClassicBattle = "joined a classic battle";  // `id` tells which one
inline constexpr std::string_view kRepelledInvader = "repelled an invader";
inline constexpr std::string_view kPlacedAgainstBoss = "placed against the world boss";  // his `rank` by damage

}  // namespace challenge
