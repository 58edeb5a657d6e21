// All that can be seen of a fight. The round manager calls these functions moment by moment, with each tank's state at
// that time, and BattleView draws it. This base class draws nothing, so that fights can be played without a stage.
#pragma once
#include <functional>

#include "battle/CombatRecord.h"

namespace battle {

class BattleShow {
 public:
  using Tank = BattleTankEntity;
  virtual ~BattleShow() = default;

  // --- Tanks arrive and leave
  virtual void deploy(Side, const std::vector<Tank>&) {}
  virtual void clearEnemies() {}
  virtual void reinforce(const Tank&) {}
  virtual void retreat(const Tank&) {}

  // --- An action, in the order in which it happens
  virtual void expect(const RoundAction&) {}  // this action comes next
  // If this throws, it never calls `done`.
  virtual void playCompatSkill(int64_t /*skillId*/, Side, std::function<void()> done) { done(); }
  virtual void shoot(const Tank&, int64_t /*skillId*/, int /*shots*/) {}
  virtual void fly(const Tank& /*from*/, Spot /*to*/, float /*seconds*/) {}  // each shell, from its shot to its hit
  virtual void hurt(const Tank&, int64_t /*skillId*/) {}
  virtual void hurtGround(Spot, int64_t /*skillId*/) {}
  virtual void update(const Tank&, const TankUpdate&) {}
  virtual void showCrater(Spot) {}
  virtual void landed(Side, bool /*onArmor*/, bool /*shakes*/) {}
  virtual void feedback(const Tank&, const OwnItem&) {}
  virtual void actionEnded(int /*round*/, int /*rounds*/) {}

  // --- Between and after the actions
  virtual void refresh(const Tank&) {}
  virtual void showHPTip(const Tank&, int64_t /*change*/) {}
  virtual void recover(const Tank&, int64_t /*blood*/, int64_t /*morale*/) {}
};

}  // namespace battle
