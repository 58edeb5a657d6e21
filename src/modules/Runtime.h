// Callbacks once a second, beside the heartbeat's event (core/Runtime.h).
#pragma once
#include <functional>

#include "core/Runtime.h"
#include "engine/Timetable.h"

namespace Runtime {

using Beat = Timetable::Handle;

// Calls back once a second until it is removed or `owner` ends. `callback` hears the seconds since its last call.
Beat add(const Life& owner, std::function<void(float passed)> callback);
void removeAll();  // all those added here; the heartbeat itself goes on
inline void remove(Beat beat) { beat.stop(); }
inline bool check(const Beat& beat) { return beat.isRunning(); }

}  // namespace Runtime
