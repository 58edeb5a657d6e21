// More that happens once a second, beside the heartbeat's event (core/Runtime.h).
#pragma once
#include <functional>

#include "core/Runtime.h"
#include "engine/Timetable.h"

namespace Runtime {

using Beat = Timetable::Handle;

// Until it is removed or its owner ends. `callback` hears how many seconds have really passed since the last time.
Beat add(const Life& owner, std::function<void(float passed)> callback);
void removeAll();  // all those added here; the heartbeat itself goes on
inline void remove(Beat beat) { beat.stop(); }
inline bool check(const Beat& beat) { return beat.isRunning(); }

}  // namespace Runtime
