// What src/commander opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char FUNCTION_OPEN_TIP[] =
    "function_open_tip";  // closes everything above the main city and announces the function just opened
inline constexpr char ROLE_UPGRADE[] = "role_upgrade";  // announces the lowest gained level not yet announced

}  // namespace ModuleType
