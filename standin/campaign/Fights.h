// The fights for a checkpoint, and the pass reports: how others have won them.
#pragma once
#include <vector>

#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace campaign {

// The commander's fight for a checkpoint, which is a row of the table.
battle::Fight fightFor(const Game& game, const Commander& attacker, const Value& checkpoint);

struct Report {
  int64_t kid;
  battle::Fight fight;
};
// How others have won a checkpoint: first other players, then the computer's commanders, the weakest of each first.
std::vector<Report> reportsFor(const Game& game, const Commander& reader, const Value& checkpoint);
void keepReport(Game& game, const Value& checkpoint, const Report& report);

}  // namespace campaign
