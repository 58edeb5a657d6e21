// The fights for a checkpoint, and the pass reports: how others have won them.
#pragma once
#include <vector>

#include "standin/Game.h"
#include "standin/battle/Fight.h"

namespace campaign {

// `checkpoint` is a row of the table, here and below.
battle::Fight fightFor(const Game& game, const Commander& attacker, const Value& checkpoint);

struct Report {
  int64_t kid;
  battle::Fight fight;
};
// Reports of other players and then of the computer's commanders, each time the weakest first.
std::vector<Report> reportsFor(const Game& game, const Commander& reader, const Value& checkpoint);
void keepReport(Game& game, const Value& checkpoint, const Report& report);

}  // namespace campaign
