// The rules of a fight: who fires when, at whom, and what comes of it. Other features use Fight.h instead.
#pragma once
#include <optional>
#include <vector>

#include "standin/battle/Dice.h"
#include "standin/battle/Fight.h"

namespace battle {

enum { kLeft, kRight };

struct Spot {
  int from, pos;  // the side, and the position from 1
};

// A tank after it has fired, or has been fired at.
struct Update {
  Spot spot;
  int64_t blood = 0, hurt = 0, bloodGained = 0;
  int morale = 0, moraleGained = 0, moraleStolen = 0;
  int effect = 0;  // an EnemyEffect
  bool isDodged = false, isCritical = false, isShieldBroken = false;
};

// What a skill has done for a tank of the attacker's side.
struct Gain {
  Spot spot;
  int effect;             // an OwnEffect
  int64_t change, value;  // by how much blood, morale or shield has changed, and what it is now
};

struct Action {
  int64_t skill;
  bool isCompat, isShot = true;
  Update attacker;
  std::vector<Update> targets;
  std::vector<Gain> gains;
};

struct Round {
  std::vector<std::pair<int, Tank>> supply;  // reinforcements, with their positions
  std::vector<Action> actions;
  std::vector<Spot> rearmed, unshielded, retreating;  // tanks to which this happens at the round's end
};

struct Skill;

class Field {
 public:
  explicit Field(const Fight& fight);

  // Puts the next wave of enemies on the right side. The left side stays as the last wave has left it.
  void meet(const Side& wave);
  Round playRound();
  std::optional<Verdict> verdict() const;  // of this wave; none while it goes on

  Formation tanks(int side) const;
  int64_t totalHurt() const { return totalHurt_; }

 private:
  struct Fighter : Tank {
    Spot spot;
    int64_t shield = 0, shieldRounds = 0;
    bool isDisarmed = false, hasLostTurn = false, isAiming = false;  // an aiming tank's next hit is critical
  };
  using Fighters = std::vector<Fighter*>;

  void place(Spot spot, const Tank& tank);
  void bringReinforcements(Round& round);
  void takeTurn(Fighter& attacker, Round& round);
  void attack(Fighter& attacker, Round& round);
  Update hit(const Fighter& attacker, const Skill& skill, Fighter& target);
  void benefit(const Fighter& attacker, const Skill& skill, Action& action);
  void endRound(Round& round);

  bool isAlive(int side) const;
  Fighters living(int side);
  Fighters targetsOf(const Fighter& attacker, const Skill& skill);
  Fighter* substituteFor(const Fighter& attacker);

  const Fight& fight_;
  Dice dice_;
  std::array<std::array<Fighter, kPositions>, 2> sides_;
  int64_t round_ = 0, totalHurt_ = 0;
  bool awaitsReinforcements_;
};

}  // namespace battle
