// What src/army opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char ACHIEVEMENT[] = "achievement";    // the tank manual: pictures and achievements
inline constexpr char ADVANCE[] = "advance";            // tank advancement, or its star-up preview
inline constexpr char ALLOY[] = "alloy";                // the alloys for gear
inline constexpr char EMBATTLE[] = "embattle";          // the main formation
inline constexpr char EQUIP[] = "equip";                // equipment of one slot kind or of all
inline constexpr char GARAGE[] = "garage";              // garage
inline constexpr char PASSENGER[] = "passenger";        // the passengers
inline constexpr char RESOLVE[] = "resolve";            // dismantling
inline constexpr char SOUL[] = "soul";                  // the souls
inline constexpr char STORAGE[] = "storage";            // the items owned
inline constexpr char TANK_COMMENT[] = "tank_comment";  // the comments on a tank
inline constexpr char TECHNOLOGY[] = "technology";      // technology
inline constexpr char TRAINING[] = "training";          // the training grounds, with a tank chosen when given

}  // namespace ModuleType
