// Where other features meet the main city. What speaks up there is theirs; until they are installed, nothing comes of
// it.
#pragma once
#include <functional>
#include <map>
#include <string>

struct CityGate {
  // --- What it tells
  // The player's tasks, one after the other; empty when he has none.
  std::function<std::string(bool fromTheFirst)> nextTask = [](bool) { return std::string(); };

  // --- Looked after each time the player comes home, in the order of the numbers
  std::map<int, std::function<void()>> visits;
};
inline CityGate& cityGate() {
  static CityGate gate;
  return gate;
}
