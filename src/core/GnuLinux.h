// What only GCC's libraries on Linux can do. Another platform needs a file of its own in place of GnuLinux.cpp.
#pragma once
#include <exception>
#include <string>

// The calls that led to an error, a line for each, as long as nothing else was thrown since; else "".
std::string traceOf(const std::exception_ptr& error);

// Gives each picture memory of its own, which the system gets back when the picture goes. In the heap, pictures would
// leave holes of 200 MB.
void keepPicturesOutOfHeap();

// Opens a page in the player's browser. That may stay open for days: it doesn't end with the game's terminal, and gets
// none of the files that ./run has opened for the game, for their locks would go with them.
void openInBrowser(std::string page);
