// Functions that are called once a second. They are apart from the game's heartbeat, which is an event
// (core/Runtime.h).
#pragma once
#include <functional>

#include "core/Runtime.h"
#include "engine/Timetable.h"

namespace Runtime {

using Beat = Timetable::Handle;

// Calls `callback` once a second until the returned Beat is removed or `owner` ends. `callback` hears the seconds since
// its last call.
Beat add(const Life& owner, std::function<void(float passed)> callback);
void removeAll();  // ends all callbacks that were added here; the heartbeat goes on
inline void remove(Beat beat) { beat.stop(); }
inline bool check(const Beat& beat) { return beat.isRunning(); }

}  // namespace Runtime
