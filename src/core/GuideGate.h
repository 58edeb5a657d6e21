// What other features do with the novice guide. Screens tell it what they have shown and where its next target stands;
// until the guide is installed, these do nothing.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/Node.h"

struct GuideGate {
  static constexpr char CHANGED[] = "guideChanged";  // event: a trigger guide has begun, or either guide ended

  // Each scene adds a layer for the guide when it enters; the guide is shown on the latest one.
  std::function<void(Node& layer)> registerContainer = [](Node&) {};
  std::function<void()> popContainer = [] {};
  std::function<void()> start = [] {};            // at this run's first step; acts once
  std::function<void()> next = [] {};             // the player has done what the step asked for
  std::function<void()> nextTiggerGuide = [] {};  // the player has done a step of the guide that a level-up began
  // Whether a new player still has his first battle ahead: the guide begins with that battle, before he ever sees the
  // city.
  std::function<bool()> beginsWithBattle = [] { return false; };

  // Leads the player to the feature that opens at this level. False when none does.
  std::function<bool(int64_t level)> leadTo = [](int64_t) { return false; };
  std::function<std::string()> getTriggerGuideIcon = [] { return ""; };  // the module type to which the guide leads now

  // The guide's present big step. Some requests tell it to the server as `ftue`.
  std::function<int64_t()> bigStep = [] { return 0; };

  std::map<std::string, Ref<>> targets;  // by step key, as long as their screens show them
};
inline GuideGate& guideGate() {
  static GuideGate gate;
  return gate;
}
