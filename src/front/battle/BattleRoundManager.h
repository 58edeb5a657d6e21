// Plays a combat record once: action after action, round after round, wave after wave. It keeps how every tank fares
// and when each thing happens; what that looks like is the show's affair.
#pragma once
#include <functional>
#include <map>
#include <optional>

#include "battle/BattleShow.h"
#include "engine/Attempt.h"
#include "engine/Timetable.h"

namespace battle {

class BattleRoundManager {
 public:
  // Both sides take the field. `onEnded` is called exactly once, after the last wave.
  BattleRoundManager(const CombatRecord& record, Timetable& clock, BattleShow& show, std::function<void()> onEnded);

  void play();    // the first call counts
  void skip();    // to the end of this wave, while it is running
  void resume();  // where it has stopped for the guide
  void stop();    // for good, and without an end

  bool isRunning() const { return state_ == Running; }
  const std::map<Spot, BattleTankEntity>& tanks() const { return tanks_; }  // wrecks too, but none that has retreated

 private:
  using Step = std::function<void()>;

  void deploy(Side side);
  void playWave();
  void beginRound();
  void endRound();
  void endWave();
  void breaking(Step continuation, float delay = 0);

  void attack();
  void shoot();
  void hit(const TankUpdate& target);
  void land(const TankUpdate& target);
  void endAttack();
  void endAction();

  void reinforce(const BattleTankEntity& tank);
  void retreat(Spot spot);
  void update(const TankUpdate& update);
  void feedback(const OwnItem& effect);
  void destroy(Spot spot);
  void recover();

  const Wave& wave() const { return record_.waves[wave_]; }
  const Round& round() const { return wave().fight[round_]; }
  const RoundAction& action() const { return round().battle[index_]; }
  BattleTankEntity* onField(Spot spot);   // and no wreck
  BattleTankEntity* standing(Spot spot);  // and with hit points
  void after(float seconds, Step step) { clock_.after(*steps_, seconds, std::move(step)); }

  // The fight goes on when something of it can't be shown, as for want of memory. Whether it could.
  template <class... Of, class... What>
  bool show(void (BattleShow::*moment)(Of...), const What&... what) {
    return attempt([&] { (show_.*moment)(what...); });
  }

  const CombatRecord& record_;
  Timetable& clock_;
  BattleShow& show_;
  const std::function<void()> onEnded_;

  enum { Waiting, Running, Over } state_ = Waiting;  // of the wave
  size_t wave_ = 0, round_ = 0, index_ = 0;
  size_t supplied_ = 0;   // rounds whose reinforcements have come
  bool onArmor_ = false;  // whether a tank is struck by what lands now
  std::map<Spot, BattleTankEntity> tanks_;
  Step continuation_;
  std::optional<Life> steps_{std::in_place};  // of all that a skip calls off
  Life life_;
};

}  // namespace battle
