// Plays a combat record once: all actions of all rounds of all waves. It knows the state of every tank and when
// everything happens; BattleShow draws it.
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
  // Places the tanks of both sides on the field; `play` begins the fight. `onEnded` is called once, after the last
  // wave.
  BattleRoundManager(const CombatRecord& record, Timetable& clock, BattleShow& show, std::function<void()> onEnded);

  void play();    // only the first call counts
  void skip();    // to the end of the present wave, if one is running
  void resume();  // goes on where the fight has stopped for the guide
  void stop();    // ends the playback without calling `onEnded`

  bool isRunning() const { return state_ == Running; }
  const std::map<Spot, BattleTankEntity>& tanks() const { return tanks_; }  // with wrecks, without retreated tanks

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
  BattleTankEntity* onField(Spot spot);   // nothing if it is a wreck
  BattleTankEntity* standing(Spot spot);  // nothing if it has no hit points left
  void after(float seconds, Step step) { clock_.after(*steps_, seconds, std::move(step)); }

  // Lets the show draw a moment. If that fails, for example for want of memory, the fight goes on. Returns whether it
  // worked.
  template <class... Of, class... What>
  bool show(void (BattleShow::*moment)(Of...), const What&... what) {
    return attempt([&] { (show_.*moment)(what...); });
  }

  const CombatRecord& record_;
  Timetable& clock_;
  BattleShow& show_;
  const std::function<void()> onEnded_;

  enum { Waiting, Running, Over } state_ = Waiting;  // the state of this wave
  size_t wave_ = 0, round_ = 0, index_ = 0;
  size_t supplied_ = 0;   // rounds whose reinforcements have arrived
  bool onArmor_ = false;  // whether at least one of the shells that land now has hit a tank
  std::map<Spot, BattleTankEntity> tanks_;
  Step continuation_;
  // The owner of the steps still to come. A new one takes its place when a wave ends or is skipped: that cancels them.
  std::optional<Life> steps_{std::in_place};
  Life life_;
};

}  // namespace battle
