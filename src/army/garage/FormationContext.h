// Which formation the formation dialog and the tank picker work on. The garage has the main one; a mode with a
// formation of its own, such as the expedition, brings another, and neither screen knows of the mode:
//
//   showDialog<garage::EmbattleDialog>(expeditionFormation());
#pragma once
#include <cstdint>
#include <functional>
#include <optional>

#include "base/Value.h"
#include "core/Http.h"
#include "rules/Formation.h"

namespace garage {

// How a tank is after its fights so far, in modes where damage stays.
struct Condition {
  double blood = 1;  // what is left of it, from 0 to 1
  int morale = 0;    // points, at most four
  bool isDead = false;
};

// What it costs to revive a dead tank, and how often that is allowed.
struct Revival {
  int64_t diamonds = 0;
  std::optional<int64_t> allowed = {};  // how often; where that isn't known, the server decides
  int64_t used = 0;
};

struct FormationContext {
  int type = kMainFormation;                     // by which formation.lineup knows this formation
  std::function<Value()> formation;              // as the server has last confirmed it: `p_1` to `p_6`
  std::function<void(const Value& reply)> take;  // of formation.lineup, once the garage has taken the tanks

  // --- For modes in which tanks stay damaged after a fight: all three, or none
  std::function<Condition(int64_t uniqueId)> conditionOf = {};
  std::function<Revival(int64_t uniqueId)> revivalOf = {};
  std::function<void(int64_t uniqueId, Answer answer)> revive = {};  // the player has agreed to the price

  std::function<void()> go = {};  // with it, the dialog has a button that closes all dialogs and starts the fight
};

FormationContext mainFormation();

}  // namespace garage
