// All sounds of the game and how each is made: music from its score, effects from tones, noise and struck things.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "Sound.h"

struct Recipe {
  Recipe(std::string file, float loudness, Sound (*make)(), int takes = 1)
      : file(std::move(file)), loudness(loudness), make([make](int) { return make(); }), takes(takes) {}
  Recipe(std::string file, float loudness, std::function<Sound(int take)> make, int takes)
      : file(std::move(file)), loudness(loudness), make(std::move(make)), takes(takes) {}

  std::string file;
  float loudness;  // LUFS
  std::function<Sound(int take)> make;
  int takes, take = 1;  // how many versions a repeated sound has, and which of them this is
};

const std::vector<Recipe>& recipes();  // music first, as it takes longest, so that no core waits for the last one
