// Keeps what the client holds of the commander true. This may have become false when an answer was lost, when the
// server has refused an act (a request that changes something), on a new day, after a return from the background and
// after the device has slept. Then the client asks for the whole state anew, and repeats the latest questions (requests
// that only read) of the open screens. The models take the answers (core/LoginSteps.h), and each open view shows them
// in its refresh(). The player notices nothing else.
//
// What other players do changes the answers to some questions (`isShared` in core/Http.h). While screens are open,
// these are asked every 10 s, and the views show what is new.
//
// A renewal waits for the end of a fight and of requests under way.
#pragma once

namespace Renewal {

inline constexpr char DONE[] = "renewalDone";  // event: the models and the open views tell the truth again

void start();  // call this once, when the client starts

}  // namespace Renewal
