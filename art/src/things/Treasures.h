// What the player wins and keeps: money, jewels, honours, chests and supplies.
#pragma once
#include <string>

#include "drawing/Solid.h"

struct Treasure {
  std::string model;
  int grade = 1;        // the higher, the more there is of it and the richer it is made
  uint32_t colour = 0;  // of its enamel, cloth or stone
  std::string glyph{};  // the emblem on those that carry one
};
Solid buildTreasure(const Treasure& treasure);  // throws if there is no such model
