// What src/people opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char BLACKLIST[] = "blacklist";  // the players blocked in chat
inline constexpr char EXAMINE[] = "examine";      // another player's formation and tanks
inline constexpr char MAIL[] = "mail";            // mailbox on a given tab, the receiver filled in when given
inline constexpr char MESSAGE[] = "message";      // unread telegrams or reports of attacks
inline constexpr char REMINDER[] = "reminder";    // opens nothing: no feature has this door

}  // namespace ModuleType
