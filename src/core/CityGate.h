// What other features contribute to the main city. Until those features are installed, the members below do nothing.
#pragma once
#include <functional>
#include <map>
#include <string>

struct CityGate {
  // Names one of the player's tasks, with each call the next one; empty when he has none. `fromTheFirst` begins anew.
  std::function<std::string(bool fromTheFirst)> nextTask = [](bool) { return std::string(); };

  // Called each time the player comes home to the city, in the order of their keys.
  std::map<int, std::function<void()>> visits;
};
inline CityGate& cityGate() {
  static CityGate gate;
  return gate;
}
