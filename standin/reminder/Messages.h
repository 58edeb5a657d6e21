// Messages that wait for the commander.
#pragma once
#include <string>

#include "standin/Commander.h"

namespace reminder {

Value waitingMessages(const Commander& commander);  // 1 for each kind of them

// Leaves a message of the kind "remind_zbhd" (headquarters), "remind_arena", "remind_rare" or "remind_escort". The
// combat is the stored fight that it tells of. The oldest of a kind make room.
inline constexpr int64_t kMostWaiting = 30;
void remind(Commander& commander, const std::string& kind, const std::string& words, const Value& combat = {});

// The messages that wait. They are told again to whoever asks again within that time, for the answer may have got lost.
inline constexpr int64_t kToldAgain = 20;  // seconds
Value takeMessages(Commander& commander, const std::string& kind);

}  // namespace reminder
