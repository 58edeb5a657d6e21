// The game's heartbeat: an event once a second from the start of the program to its end. Whatever follows the server's
// time hears it: the commander's energy, countdowns of events and wars, polls.
//
//   listen(Runtime::TIMER_UPDATE, [this] { showTimeLeft(); });
//
// It beats by the real clock, which no battle hurries. After a long frame one beat comes, not one for each second.
#pragma once

namespace Runtime {

inline constexpr char TIMER_UPDATE[] = "secondUpdate";

void start();  // called once, when the program starts
void stop();

}  // namespace Runtime
