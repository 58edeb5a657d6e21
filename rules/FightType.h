// The mode in which a fight took place: `fight_type` of its combat record.
#pragma once
#include <cstdint>

// For 2 to 7, this is also the number of the table that holds the mode's monsters, see MonsterType.
namespace FightType {
inline constexpr int64_t CAMPAIGN = 1, CLASSIC = 2, ARENA = 3, MINE = 4, EXPEDITION = 5, INVASION = 6, GUIDE = 7,
                         WORLD_BOSS = 10, LEGION_BOSS = 13, CROSS_SERVER = 17, SOLDIERS_WAR = 18;
inline constexpr int64_t FRIENDLY = 9;  // also stands for all modes without rules of their own
}  // namespace FightType

// How a classic battle is fought: `ext.type` of its record.
namespace PlayType {
inline constexpr int64_t BLITZ = 1, BREAK_OUT = 2, DEFENSE = 3, FIRM_SHIELD = 4, BOSS = 5;  // a break-out has waves
}
