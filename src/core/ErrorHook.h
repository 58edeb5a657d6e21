// The last net under the game. An exception that a callback let through ends that callback alone; here it goes to the
// log, to the analytics as a crash, and in debug builds to the debug panel.
#pragma once

void installErrorHook();
