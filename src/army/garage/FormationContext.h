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
  double blood = 1;  // the share of its hit points that is left, from 0 to 1
  int morale = 0;    // points, at most four
  bool isDead = false;
};

// What it costs to revive a dead tank, and how often that is allowed.
struct Revival {
  int64_t diamonds = 0;
  std::optional<int64_t> allowed = {};  // how many revivals are allowed; if that isn't known, the server decides
  int64_t used = 0;
};

struct FormationContext {
  int type = kMainFormation;         // the number of this formation in the request formation.lineup
  std::function<Value()> formation;  // as the server has last confirmed it: `p_1` to `p_6`
  // Takes the formation from the reply to formation.lineup. The GarageModel has taken the reply's tanks by then.
  std::function<void(const Value& reply)> take;

  // --- For modes in which tanks stay damaged after a fight: all three, or none
  std::function<Condition(int64_t uniqueId)> conditionOf = {};
  std::function<Revival(int64_t uniqueId)> revivalOf = {};
  std::function<void(int64_t uniqueId, Answer answer)> revive = {};  // called once the player has agreed to the price

  // Starts the fight. If this is set, the dialog has a button that closes all dialogs and calls it.
  std::function<void()> go = {};
};

FormationContext mainFormation();

}  // namespace garage
