// Which formation the formation dialog and the tank picker work on. The garage has the main one; a mode with a
// formation of its own, such as the expedition, brings another, and neither screen knows of the mode.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>

#include "base/Value.h"
#include "core/Http.h"

namespace garage {

// How a tank has come through the fights so far.
struct Condition {
  double blood = 1;  // what is left of it, from 0 to 1
  int morale = 0;    // points of four
  bool isDead = false;
};

struct FormationContext {
  int type = 1;                                  // by which formation.lineup knows this formation
  std::function<Value()> formation;              // as the server has last confirmed it: `p_1` to `p_6`
  std::function<void(const Value& reply)> take;  // of formation.lineup, once the garage has taken the tanks

  // --- Where wounds stay
  std::function<Condition(int64_t uniqueId)> conditionOf = {};
  std::function<void(int64_t uniqueId, Answer answer)> revive = {};  // asks the player first

  std::function<void()> go = {};  // with it, the dialog has a button that starts the fight
};

}  // namespace garage
