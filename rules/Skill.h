// The codes in the table `skill`. A tank has two skills: a common one, and a combined one (`compat_skill_id`), which it
// uses instead as soon as its morale is full, and which uses all of it up. `hurt_multiples` is the damage to each enemy
// hit, as a multiple of a plain shot's.
#pragma once

// `enemy_target`: which enemies are hit.
namespace EnemyTarget {
inline constexpr int SINGLE = 1;     // the nearest
inline constexpr int COLUMN = 2;     // the nearest, and the one behind it
inline constexpr int BACK_ROW = 3;   // or the front row, if nobody stands in the back
inline constexpr int FRONT_ROW = 4;  // or the back row, if nobody stands in front
inline constexpr int THREE_AT_RANDOM = 5;
inline constexpr int ALL = 6;
inline constexpr int WEAKEST = 7;  // the enemy with the least blood left

constexpr bool isGroup(int target) { return target == FRONT_ROW || target == ALL; }  // one shot hits them all at once
}  // namespace EnemyTarget

// `enemy_type`: what else the enemies that are hit suffer, and what `enemy_effect_value` means then. Combat records use
// these codes, too.
namespace EnemyEffect {
inline constexpr int NONE = 0;
inline constexpr int DISARM = 2;         // the chance, from 0 to 1, that the enemy misses its next turn
inline constexpr int LIFE_STEAL = 3;     // the share of the damage that the attacker regains
inline constexpr int WEAKEN_MORALE = 5;  // points
inline constexpr int STEAL_MORALE = 6;   // points, which the attacker's side gains by OwnEffect::STEAL_MORALE
}  // namespace EnemyEffect

// `own_target`: who on the attacker's side gains by the skill.
namespace OwnTarget {
inline constexpr int NONE = 0;
inline constexpr int SELF = 1;
inline constexpr int ALL = 4;
}  // namespace OwnTarget

// `own_type`: what the attacker's side gains, and what `own_effect_value` means then. Combat records use these codes,
// too.
namespace OwnEffect {
inline constexpr int NONE = 0;
inline constexpr int MORALE = 1;          // points
inline constexpr int HEAL = 2;            // a share of the receiver's full blood
inline constexpr int SHIELD = 3;          // a share of the attacker's full blood
inline constexpr int HEAL_BY_ATTACK = 4;  // a share of the attacker's attack
inline constexpr int SUBSTITUTE = 5;    // no shot: the ally with the highest attack is rearmed and attacks in its place
inline constexpr int STEAL_MORALE = 6;  // as many points as the enemies lose; the value doesn't count
inline constexpr int ALL_CRIT = 7;      // the next attack of each is critical
}  // namespace OwnEffect
