// What other features contribute to the main city. Until they are installed, these do nothing.
#pragma once
#include <functional>
#include <map>
#include <string>

struct CityGate {
  // --- Words that the city shows
  // The player's tasks, one after the other; empty when he has none.
  std::function<std::string(bool fromTheFirst)> nextTask = [](bool) { return std::string(); };

  // --- Called each time the player comes home, in the order of the numbers
  std::map<int, std::function<void()>> visits;
};
inline CityGate& cityGate() {
  static CityGate gate;
  return gate;
}
