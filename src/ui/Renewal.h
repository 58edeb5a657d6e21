// Keeps what the client holds of the commander true. A lost answer, a refused act, a new day and a return from the
// background raise a doubt. Then the whole state is asked for anew, and after it the latest questions of the open
// screens; the models take the answers (core/LoginSteps.h), and each open view shows them in its refresh(). The player
// notices nothing else.
//
// What other players do changes the answers to some questions (`isShared` in core/Http.h). While screens are open,
// these are asked every 10 s, and the views show what is new.
//
// A renewal waits for the end of a fight and of requests under way, and in a guide until the act that the guide points
// at is answered.
#pragma once

namespace Renewal {

inline constexpr char DONE[] = "renewalDone";  // event: the models and the open views tell the truth again

void start();  // once

}  // namespace Renewal
