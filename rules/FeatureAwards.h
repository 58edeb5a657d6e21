// Types of awards that only one or two features use, numbered like those in rules/AwardType.h. A currency that no code
// names needs no line here.
#pragma once

namespace AwardType {

// Currencies
inline constexpr int EXPEDITION_COINS = 9;
inline constexpr int WHISKY = 10;
inline constexpr int ADVANCE_MATERAIL = 20;
inline constexpr int PRESTIGE = 21;
inline constexpr int TYPE_SOUL_FRAGMENT = 23;
inline constexpr int BATTLE_ACHIEVEMENT = 24;  // score of the cross-server duels
inline constexpr int RAFFLE_TICKET = 27;
inline constexpr int REPUTATION = 28;
inline constexpr int BEAT_ENEMY_SOURE = 29;  // points of the event in which the enemy camp is beaten
inline constexpr int ARENA_COIN = 30;
inline constexpr int MILITARY_EXPLOIT = 31;

// Goods. The award's id names the row of their table; for alloys it is their level.
inline constexpr int EQUIP_FRAGMENT = 13;
inline constexpr int ALLOY_1 = 15;  // attack
inline constexpr int ALLOY_2 = 16;  // defence
inline constexpr int ALLOY_3 = 17;  // hit points
inline constexpr int TYPE_SOUL = 22;
inline constexpr int PASSENGER = 25;
inline constexpr int PASSENGER_FRAGMENT = 26;

}  // namespace AwardType
