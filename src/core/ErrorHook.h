// The last net under the game. An exception that a callback let through ends that callback alone; here it goes, with
// the calls that led to it, to the log, to the analytics as a crash, and in debug builds to the debug panel.
#pragma once

void installErrorHook();
void showFaultsOnDebugPanel();  // those of the game's material, too: what `reportFault` hears
