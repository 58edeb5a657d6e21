// Reports exceptions that nobody has handled. Such an exception ends only the callback that it came from. It is written
// to the log with the calls that led to it, told to the analytics as a crash, and shown on the debug panel in debug
// builds.
#pragma once

void installErrorHook();
void showFaultsOnDebugPanel();  // faults in tables and layouts, too: all that `reportFault` gets
