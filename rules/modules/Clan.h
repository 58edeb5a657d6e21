// What src/clan opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char LEGION[] = "legion";           // the clan
inline constexpr char LE_CLUB[] = "legion_club";     // menu of the four club activities
inline constexpr char LE_MOB[] = "legion_mobilize";  // the mobilizations
inline constexpr char LE_WAR[] = "legion_war";       // the clan war
inline constexpr char WAR_GROUP[] = "war_group";     // the playback of a battle between two teams

// Timed events and modes
inline constexpr char CARRAY[] = "legion_escort";       // the escort of the clan
inline constexpr char LEGION_BOSS[] = "legion_boss";    // the boss of the clan
inline constexpr char LEGION_SKILL[] = "legion_skill";  // the skills of the clan

}  // namespace ModuleType
