// The players of the orchestra. Each has a seat on the stage and an instrument that was recorded note by note.
#pragma once
#include <string>
#include <vector>

#include "Sound.h"

struct Note {
  double at;         // seconds
  float hz;          // ignored by what has only one pitch, such as a snare drum
  float seconds;     // how long the note is held
  float force, end;  // how strongly the note begins and ends: 0 barely touched, 1 as loud as can be
};

// Plays all notes that one instrument has in a piece. Throws std::invalid_argument when no player has that instrument,
// or when a note lacks the pitch that it needs.
void play(Sound& stage, const std::string& instrument, std::vector<Note> notes);
