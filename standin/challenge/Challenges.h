// The challenge modes of the battle room: classic battles, the invasion, the world boss, and three chains of
// fights: the single hero, the soldiers' war and the soul road.
#pragma once
#include <string_view>

#include "standin/Game.h"

namespace challenge {

// Deeds, with the fields of their details. The `id` of a classic battle is here the number of its picture, from 1.
inline constexpr std::string_view kJoinedClassicBattle = "joined a classic battle";  // `id`
inline constexpr std::string_view kRepelledInvader = "repelled an invader";
inline constexpr std::string_view kPlacedAgainstBoss = "placed against the world boss";  // his `rank` by damage

}  // namespace challenge
