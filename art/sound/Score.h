// Reads music from a text and has the orchestra play it. scores/README.md tells how the music is written.
#pragma once
#include <string>

#include "Sound.h"

// Plays scores/NAME.txt. A fault in it is thrown as std::runtime_error that names file and line.
Sound perform(const std::string& name);
