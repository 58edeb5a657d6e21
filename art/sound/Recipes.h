// All sounds of the game and how each is made: music from its score, effects from a blow, a body and a tail.
#pragma once
#include <string>
#include <vector>

#include "Sound.h"

struct Recipe {
  std::string file;
  float loudness;  // LUFS
  Sound (*make)();
  int takes = 1;  // of a sound that is heard again and again; no two are alike
};

const std::vector<Recipe>& recipes();  // the longest first, so that no core waits for the last one
