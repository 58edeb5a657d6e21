// A giant that comes at fixed hours and is attacked by many together, who are ranked by their damage.
#pragma once
#include <vector>

#include "standin/Game.h"
#include "standin/Ranking.h"

namespace challenge {

struct Boss {
  const char* name;  // under which its visits are kept
  const char* monsters;
  int64_t fightType;
  std::vector<int64_t> arrivals;  // seconds of the day
  int64_t stay;

  int64_t latestArrival() const;  // when the present visit began, or else the last one
  Value windows() const;          // when the visits of today and tomorrow begin and end; a login may last past midnight
};

// A boss's latest visit, to the world or to a clan. `keeper` is the world's or clan's record, which keeps how much
// damage each player has done (`hurt`), and when the boss `fell`.
class Visit {
 public:
  // `rivals` are the computer's commanders. They fire steadily: each one's score is the damage that he does in a whole
  // visit.
  Visit(Game& game, const Boss& boss, Value& keeper, Ranking rivals)
      : game_(game), boss_(boss), keeper_(keeper), rivals_(std::move(rivals)) {}

  Ranking ranking() const;  // by damage
  int64_t bloodLeft() const;

  // Replies
  Value show(Commander& commander, const Value& p);
  Value attack(Commander& commander, const Value& p);
  Value inspire(Commander& commander, const Value& p);
  Value endCooldown(Commander& commander, const Value& p);
  using Order = Value (Visit::*)(Commander& commander, const Value& p);

 private:
  Value partOf(const Value& holder) const;  // what the record of a commander, or the keeper, holds about this visit
  Value standingOf(const Commander& commander) const;
  Value note(Commander& commander, const char* field, int64_t value) const;
  bool canBeFought() const { return worldTime() < boss_.latestArrival() + boss_.stay && bloodLeft() > 0; }
  Value refuseAsGone() const { return game_.refuse("The boss isn't here right now.", "BOSS当前不在战场。"); }

  Game& game_;
  const Boss& boss_;
  Value& keeper_;
  const Ranking rivals_;
};

}  // namespace challenge
