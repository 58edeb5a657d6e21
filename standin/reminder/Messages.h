// Short messages that wait until the commander's client asks for them: that he was attacked, or that headquarters
// congratulates him.
#pragma once
#include <string>

#include "standin/Commander.h"

namespace reminder {

Value waitingMessages(const Commander& commander);  // by kind: 1 if messages wait, else 0

// Leaves a message of the kind "remind_zbhd" (headquarters), "remind_arena", "remind_rare" (attacks on mines of both
// kinds) or "remind_escort". `combat` is the id of the stored fight that it is about. Of each kind only the latest
// kMostWaiting are kept.
inline constexpr int64_t kMostWaiting = 30;
void remind(Commander& commander, const std::string& kind, const std::string& words, const Value& combat = {});

// Hands over the waiting messages of a kind. If the client asks again within kToldAgain, it gets the same ones again,
// for the answer may have got lost.
inline constexpr int64_t kToldAgain = 20;  // seconds
Value takeMessages(Commander& commander, const std::string& kind);

}  // namespace reminder
