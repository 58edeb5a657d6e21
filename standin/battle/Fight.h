// The one simulator of fights, for all modes. docs/fights.md tells its rules.
//
//   Fight fight{.type = FightType::CAMPAIGN, .left = sideOf(game, commander), .right = squadOf(game, "monster", row)};
//   fight.ext["bg_id"] = 3;
//   const Result result = engage(commander, fight);  // Reports.h
//   reply["fight_result"] = result.record;
//   if (result.isWon()) ...
//
// Sides.h makes the sides. A mode that changes its tanks further (encouragement, wounds from the last fight) sets their
// fields before the fight.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "base/Value.h"
#include "rules/FightType.h"
#include "rules/Formation.h"
#include "rules/Tank.h"

namespace battle {

// A tank with all its bonuses; `blood` and `morale` are what it has at present. One without blood takes no part.
struct Tank : TankAttributes {
  std::string name;
  int64_t kid = 0, tankId = 0, uniqueId = 0, icon = 0, quality = 0, type = 0, level = 0;
  int64_t commonSkill = 0, compatSkill = 0;
  int64_t maxBlood = 0;

  bool isAlive() const { return blood > 0; }
};

// Index 0 to 5 is position 1 to 6: the front row, then the back row.
using Formation = std::array<Tank, kPositions>;

struct Side {
  std::string nickname;
  int64_t level = 1;
  int64_t passenger = 0;  // the crew member whose portrait the side shows
  Formation tanks;

  bool isAlive() const;
  int64_t fightPower() const;  // of its living tanks
};

enum class Verdict { Defeat, Victory, Draw };  // of the left side; the numbers are those of `is_win`

struct Fight {
  int64_t type = FightType::FRIENDLY;
  Side left, right;  // the left one attacks, and fires first
  int64_t seed = 0;  // the same fight with the same seed goes the same way
  // Joins the combat record's `ext`: the number of the battleground (`bg_id`), whether the player may skip the fight
  // whatever his VIP level (`skip`), a classic battle's play type (`type`), and as `special` 4 if the right side's
  // tanks are from the guide's table of monsters.
  Value ext = Value::record();

  std::vector<Side> laterWaves;  // follow the right side, one by one; for classic battles of the play type BREAK_OUT
  int64_t rounds = 20;           // at most, of each wave
  Verdict whenTimeIsUp = Verdict::Draw;

  // Reinforcements join the left side before this round, or as soon as nobody is left there; where a tank's place is
  // taken, it gets a free one.
  Formation reinforcements;
  int64_t reinforcementRound = 0;
  int64_t retreatRound = 0;  // in this round the right side holds its fire and then leaves, which is a victory

  // What the left side's surviving tanks regain after the fight.
  double recoveredBlood = 0;  // in percent of a tank's full blood
  int recoveredMorale = 0;
};

struct Outcome {
  Verdict verdict;
  int64_t rounds;
  int64_t totalHurt;      // the blood that the right side has lost
  Formation left, right;  // after the fight; the left has recovered, the right is the last wave that it met

  bool isWon() const { return verdict == Verdict::Victory; }
};

struct Result : Outcome {
  Value record;  // the combat record, which the client plays
};

// Both sides need a living tank, or this throws: a mode refuses such a fight beforehand.
Result play(const Fight& fight);
Outcome decide(const Fight& fight);  // how `play` would end; without a record it is thirty times faster

}  // namespace battle
