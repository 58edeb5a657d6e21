// Collects exceptions that nobody has caught, for tests. As in the game, everything else goes on after one.
#pragma once
#include <string>
#include <vector>

#include "engine/Attempt.h"

struct Uncaught {
  Uncaught() {
    onUncaught = [this](const std::exception_ptr& error) { heard.push_back(wordsOf(error)); };
  }
  ~Uncaught() { onUncaught = nullptr; }
  std::vector<std::string> heard;
};
