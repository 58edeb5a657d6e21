// The players. Each instrument has its seat on the stage and plays one note at a time.
#pragma once
#include <string>

#include "Sound.h"

struct Note {
  float hz;          // drums have their own
  float seconds;     // how long it is held
  float force, end;  // how strongly it begins and ends: 0 barely touched, 1 as loud as can be
};

// Throws std::invalid_argument when nobody can play that.
void play(Sound& stage, const std::string& instrument, double at, const Note& note);
