// What an award gives, by the code in its record {type, id, num}.
#pragma once

namespace AwardType {

inline constexpr int USER_EXP = -1;  // the client's own: commander experience among the awards of a fight

// Currencies; their id is 0. For silver and technology books 1 means: so much for each level of the commander.
inline constexpr int DIAMOND = 1;
inline constexpr int ENERGY = 2;
inline constexpr int SILVER = 3;
inline constexpr int EXP_CARD = 4;
inline constexpr int TECHNOLOGY_HAMMER = 5;  // technology books
inline constexpr int BLUE_IRON = 6;
inline constexpr int PURPLE_IRON = 7;
inline constexpr int ORANGE_IRON = 8;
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

// Goods; the id names the row of their table, for alloys their level.
inline constexpr int TANK = 11;
inline constexpr int EQUIP = 12;
inline constexpr int EQUIP_FRAGMENT = 13;
inline constexpr int STORAGE = 14;  // items
inline constexpr int ALLOY_1 = 15;  // attack
inline constexpr int ALLOY_2 = 16;  // defence
inline constexpr int ALLOY_3 = 17;  // hit points
inline constexpr int TYPE_SOUL = 22;
inline constexpr int PASSENGER = 25;
inline constexpr int PASSENGER_FRAGMENT = 26;

}  // namespace AwardType
