// What other features do with the guides. The novice guide leads a new player; a trigger guide shows him what a new
// level has opened. Screens tell them what the player has done and where the next target stands. Until the guides are
// installed, the functions below do nothing.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/Node.h"

struct GuideGate {
  static constexpr char CHANGED[] = "guideChanged";  // event: a trigger guide has begun, or a guide has ended

  // Each scene adds a layer for the guide when it is made; the guide is shown on the latest one. A battle takes its
  // layer away before it leaves.
  std::function<void(Node& layer)> registerContainer = [](Node&) {};
  std::function<void()> popContainer = [] {};
  std::function<void()> start = [] {};  // begins the novice guide or goes on with it; acts once a login
  // Something is done for which the novice guide may wait, by its name in tables/guide.py. Screens may tell it as often
  // as they show it. When a tap opens or closes a screen or a dialog, the guides see it by themselves.
  std::function<void(const std::string& what)> done = [](const std::string&) {};
  // Whether a new player still has his first battle ahead: the novice guide begins with that battle, before he ever
  // sees the city.
  std::function<bool()> beginsWithBattle = [] { return false; };

  // Begins the trigger guide of this level. False if the level has none, or while the novice guide leads the player.
  std::function<bool(int64_t level)> leadTo = [](int64_t) { return false; };
  std::function<std::string()> getTriggerGuideIcon = [] { return ""; };  // where a trigger guide leads: a module type

  // The novice guide's present big step, a group of steps. Some requests tell it to the server as `ftue`.
  std::function<int64_t()> bigStep = [] { return 0; };

  // The nodes to point at, by their names in tables/guide.py. The guide uses those that are seen.
  std::map<std::string, Ref<>> targets;
};
inline GuideGate& guideGate() {
  static GuideGate gate;
  return gate;
}
