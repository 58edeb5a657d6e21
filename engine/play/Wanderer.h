// Plays the game at random: it looks at what a finger can reach, and makes up the next line of a drive (see Hand.h). It
// knows no screen. It prefers what it hasn't tried, then what led to untried things, so it gets deep. The same seed
// gives the same lines.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "engine/Stage.h"

class Wanderer {
 public:
  // What a wanderer is told about the game, by names of nodes.
  struct Bounds {
    std::string home;               // from everywhere a way must lead to this screen
    std::set<std::string> shunned;  // never touched, as they leave the game or log out
  };
  // Whether a drive's line `tap WHAT` would touch that node at once.
  using Means = std::function<bool(const std::string& what, Node& node)>;

  Wanderer(Stage& stage, Bounds bounds, uint32_t seed, Means means);

  void look(double now);  // before each step; `now` is in seconds since the wanderer began
  bool isHome() const { return atHome_ == now_; }
  // True if for minutes it has seen neither the home screen nor anything new, and has tried all that there is again and
  // again.
  bool isTrapped() const;
  std::vector<std::string> step(bool homewards);  // the next lines of a drive: an act, mostly with a pause

 private:
  // Something to touch. It is known by the names that lead to it, so it is the same on the next visit.
  struct Thing {
    // All tries, and those since the wanderer last saw the home screen or anything new.
    int tries = 0, triesAstray = 0;
    double seen = 0;
    std::vector<Thing*> opens;  // what came into reach after the last try
    double promise = 1;
  };
  struct Target {
    Node* node;
    Point at;
    Thing* thing;
  };
  bool reaches(Node& node, Point at) const;
  bool isShunned(const std::vector<Node*>& touched) const;
  std::vector<Target> inReach() const;
  const Target& choose(bool homewards);
  std::string touch(const Target& target);
  std::string nameOf(Node& node) const;
  double chance() { return random_() / 0x1p32; }  // unlike the library's distributions, the same with all compilers
  int below(size_t count) { return int(chance() * count); }

  Stage& stage_;
  const Bounds bounds_;
  const Means means_;
  std::mt19937 random_;
  std::map<std::string, Thing> things_;
  std::vector<Target> targets_;
  Thing* tried_ = nullptr;
  double now_ = 0, triedAt_ = 0, atHome_ = -1, astraySince_ = 0;
};
