/*
 * Plays a recorded fight step by step: waves hold rounds, and rounds hold actions. `play` starts a
 * chain that runs from `beginRound` through `attack`, `shoot`, `endAttack` and `endAction` to the
 * next action, round or wave, with timed pauses between. `round_` and `index_` mark the current
 * place, and `tanks_` holds the tanks' state as told so far, which each step changes before it
 * informs the `BattleShow`. `skip` jumps to the wave's end, `stop` ends everything, and `breaking`
 * holds the chain until `resume`.
 */
#include "battle/BattleRoundManager.h"

#include <algorithm>

#include "battle/BattleConfig.h"
#include "battle/playBattle.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"

namespace battle {
using BattleConfig::SHOOT_INTERVAL;

namespace {
// Durations in seconds.
constexpr float kPause = 1;      // between two actions, and while tanks come or go
constexpr float kFlight = 0.5f;  // from a shot to its hit; at several tanks at once, from the action's beginning
constexpr float kDamage = 0.3f, kAreaDamage = 0.2f;  // from a hit to its damage, at one tank or at several at once
constexpr float kBetweenWaves = 2, kGuideGreets = 0.2f;

// Keeps `dead` in line with the blood. A boss at 0 isn't dead: `onField` still finds it, but
// `standing` doesn't.
void setBlood(BattleTankEntity& tank, int64_t blood) {
  tank.blood = blood;
  tank.dead = blood <= 0 && !tank.isBoss();
}

// In no later battle does the guide's script continue a fight that has stopped midway.
bool isFirstGuideBattle() { return dru.isNoviceGuide && guideGate().bigStep() == 1; }
}  // namespace

BattleRoundManager::BattleRoundManager(const CombatRecord& record, Timetable& clock, BattleShow& show,
                                       std::function<void()> onEnded)
    : record_(record), clock_(clock), show_(show), onEnded_(std::move(onEnded)) {
  // Both formations appear at once, but the first round waits for `play`.
  deploy(Left);
  deploy(Right);
}

// --- Waves and rounds

void BattleRoundManager::deploy(Side side) {
  std::vector<BattleTankEntity> formation;
  for (BattleTankEntity tank : wave().start) {
    if (tank.spot.side != side) continue;
    // Comes before the copying, so that `tanks_` and the show agree on who is dead. The changes
    // are made to copies, and the record stays as it was.
    setBlood(tank, tank.blood);
    formation.push_back(tanks_[tank.spot] = tank);
  }
  show(&BattleShow::deploy, side, formation);
}

void BattleRoundManager::play() {
  if (state_ == Waiting) playWave();
}

void BattleRoundManager::playWave() {
  state_ = Running;
  round_ = index_ = supplied_ = 0;
  wave().fight.empty() ? endWave() : beginRound();
}

void BattleRoundManager::beginRound() {
  // Counts the rounds whose reinforcements have come, so that `skip` brings in only the missing
  // ones. It can't use `round_` for this, which moves on before the next supply arrives when the
  // guide stops the fight between rounds.
  supplied_ = round_ + 1;
  if (round().supply.empty()) return attack();
  for (const BattleTankEntity& tank : round().supply) reinforce(tank);
  const Step goOn = [this] { after(kPause, [this] { attack(); }); };
  isFirstGuideBattle() ? breaking(goOn, kGuideGreets) : goOn();
}

void BattleRoundManager::endRound() {
  for (const TankUpdate& item : round().end) {
    BattleTankEntity* tank = onField(item.spot);
    if (!tank) continue;
    if (item.drop_t == StatusEnd::Disarm) tank->isDisarmed = false;
    if (item.drop_t == StatusEnd::Shield) tank->hasShield = false;
    show(&BattleShow::refresh, *tank);
  }
  EventUtil::dispatch(ROUND_END);
  ++round_, index_ = 0;
  // `round_` has already moved on, so 1 means that the first round has just ended.
  if (isFirstGuideBattle() && round_ == 1) return breaking([this] { beginRound(); });
  beginRound();
}

void BattleRoundManager::endWave() {
  state_ = Over;
  // Drops the timed steps that are still waiting. `skip` may come here in the middle of an action,
  // whose hits must not follow after the wave's end.
  steps_.emplace();
  continuation_ = nullptr;
  EventUtil::dispatch(BATTLE_END);
  recover();
  if (wave_ + 1 == record_.waves.size()) return onEnded_();
  after(kBetweenWaves, [this] {
    std::erase_if(tanks_, [](const auto& entry) { return entry.first.side == Right; });
    show(&BattleShow::clearEnemies);
  });
  // The next enemies come 3 seconds after the wave's end, one second after the old ones were
  // cleared. The left side isn't deployed again: its tanks go on with the blood and morale they
  // have.
  after(kBetweenWaves + kPause, [this] {
    ++wave_;
    deploy(Right);
    playWave();
  });
}

void BattleRoundManager::skip() {
  if (!isRunning()) return;
  // Reinforcements of later rounds that survive to the end must be there, too: the next wave counts on them.
  for (size_t later = supplied_; later < wave().fight.size(); ++later)
    for (const BattleTankEntity& tank : wave().fight[later].supply)
      if (wave().end.contains(tank.spot)) reinforce(tank);

  // Tanks that retreat in later rounds do so now. The wave's end may leave them out.
  for (size_t later = round_; later < wave().fight.size(); ++later)
    for (Spot spot : wave().fight[later].retreat)
      if (standing(spot)) retreat(spot);

  for (auto& [spot, tank] : tanks_) {
    if (tank.dead) continue;
    if (const auto end = wave().end.find(spot); end != wave().end.end()) {
      // A tank that has 800 blood now and 300 at the wave's end shows -500. If the end names no
      // blood, the change is 0 and no number appears.
      const int64_t change = end->second.blood.value_or(tank.blood) - tank.blood;
      const int64_t told = tank.kind == BattleTankEntity::WorldBoss ? -record_.total_hurt : change;
      if (told) show(&BattleShow::showHPTip, tank, told);
      update(end->second);
    } else {
      // A tank that the wave's end leaves out doesn't survive. It loses all its blood now but is
      // marked dead only after the pause; until then its blood of 0 keeps `recover` from healing
      // it.
      show(&BattleShow::showHPTip, tank, -std::exchange(tank.blood, 0));
      show(&BattleShow::refresh, tank);
      // Tied to `life_` and not to `steps_`, which `endWave` is about to renew.
      clock_.after(life_, kPause, [this, doomed = spot] { destroy(doomed); });
    }
  }
  endWave();
}

void BattleRoundManager::breaking(Step continuation, float delay) {
  // Nothing further is scheduled here, so the fight stands still until `resume`.
  continuation_ = std::move(continuation);
  const auto tellGuide = [] { guideGate().done("the fight stops"); };
  delay > 0 ? after(delay, tellGuide) : tellGuide();
}

void BattleRoundManager::resume() {
  // The continuation is taken out before it runs, because it may call `breaking` and store a new
  // one: `beginRound` does so when reinforcements arrive in the guide's first battle. A second
  // `resume` finds nothing to do.
  if (const Step goOn = std::exchange(continuation_, nullptr)) goOn();
}

void BattleRoundManager::stop() {
  state_ = Over;
  steps_.emplace();
  continuation_ = nullptr;
  // Also cancels the destructions that `skip` has left to `life_`.
  life_.end();
}

// --- One action

void BattleRoundManager::attack() {
  const TankUpdate& attack = action().attack;
  // Tells the show which action comes next, looking into the following round when this is the
  // round's last.
  if (index_ + 1 < round().battle.size())
    show(&BattleShow::expect, round().battle[index_ + 1]);
  else if (round_ + 1 < wave().fight.size() && !wave().fight[round_ + 1].battle.empty())
    show(&BattleShow::expect, wave().fight[round_ + 1].battle.front());
  // An attacker that is gone doesn't shoot, but the action still passes through `endAttack`, where
  // the round's retreats take place.
  if (!onField(attack.spot)) return endAttack();
  if (!action().is_compat) return shoot();
  const Step goOn = guarded(*steps_, [this] { shoot(); });
  // If the show plays the skill, it gets `goOn` to continue with; if it returns false, the shot
  // follows at once.
  if (!show(&BattleShow::playCompatSkill, attack.skill_id, attack.spot.side, goOn)) goOn();
}

// Steps that are due at the same moment happen in the order in which they are written here.
void BattleRoundManager::shoot() {
  const RoundAction& now = action();
  const BattleTankEntity& attacker = tanks_.at(now.attack.spot);
  const bool atOnce = EnemyTarget::isGroup(int(config("skill")[now.attack.skill_id]["enemy_target"].whole()));
  // Three targets get three shots, or a single one from a group skill. Without a target there is
  // still one shot.
  const int targets = int(now.defense.size()), shots = atOnce ? 1 : std::max(targets, 1);
  const bool fires = now.is_shot || attacker.isBoss();
  show(&BattleShow::shoot, attacker, now.attack.skill_id, fires ? shots : 0);

  const auto support = [this, &now] {
    for (const OwnItem& effect : now.own) feedback(effect);
  };
  if (!targets) after(kFlight, support);
  after(kFlight, [this, &now] { update(now.attack); });
  float landing = kFlight;
  for (int i = 0; i < targets; ++i) {
    const TankUpdate& target = now.defense[i];
    // Single shots are fired one interval apart, and each hits 0.5 seconds after it was fired. A
    // group skill fires once, after one interval, and hits everyone 0.5 seconds after the action's
    // beginning, so its flight is shorter by that interval.
    const float firing = SHOOT_INTERVAL * (atOnce ? 1 : i + 1), hitting = kFlight + (atOnce ? 0 : firing);
    landing = hitting + (atOnce ? kAreaDamage : kDamage);
    if (fires && target.spot.pos)
      after(firing, [this, &attacker, &target, flight = hitting - firing] {
        show(&BattleShow::fly, attacker, target.spot, flight);
      });
    after(hitting, [this, &target] { hit(target); });
    after(landing, [this, &target] { land(target); });
    // Runs once per shot: after each target of single shots, but only after the last target of a
    // group. By then `land` has noted in `onArmor_` whether any tank was struck, and the exchange
    // clears it for the next shot.
    if (!atOnce || i + 1 == targets)
      after(landing, [this, &now, &target, support] {
        const Side struck = opposite(now.attack.spot.side);
        show(&BattleShow::landed, struck, std::exchange(onArmor_, false), now.is_compat);
        if (&target == &now.defense.back()) support();
        if (now.is_compat) EventUtil::dispatch(SHAKE, struck + 1);
      });
  }
  // `landing` now holds the time of the last target, or that of the flight if there was none.
  after(landing, [this] { endAttack(); });
}

void BattleRoundManager::hit(const TankUpdate& target) {
  const TankUpdate& attack = action().attack;
  // A dodged shot shows nothing here. Where no tank stands the ground is hit, and position 0 shows
  // nothing at all.
  if (const BattleTankEntity* tank = standing(target.spot)) {
    if (!target.is_dodge) show(&BattleShow::hurt, *tank, target.skill_id);
  } else if (target.spot.pos) {
    show(&BattleShow::hurtGround, Spot{opposite(attack.spot.side), target.spot.pos}, attack.skill_id);
  }
}

void BattleRoundManager::land(const TankUpdate& target) {
  if (standing(target.spot)) {
    onArmor_ |= !target.is_dodge;
    update(target);
  } else if (target.spot.pos) {
    show(&BattleShow::showCrater, Spot{opposite(action().attack.spot.side), target.spot.pos});
  }
}

void BattleRoundManager::endAttack() {
  // Tanks retreat only after the round's last action, which then takes one pause longer.
  if (index_ + 1 < round().battle.size() || round().retreat.empty()) return endAction();
  for (Spot spot : round().retreat)
    if (onField(spot)) retreat(spot);
  after(kPause, [this] { endAction(); });
}

void BattleRoundManager::endAction() {
  show(&BattleShow::actionEnded, int(round_) + 1, int(wave().fight.size()));
  EventUtil::dispatch(ACTION_END);
  if (index_ + 1 < round().battle.size()) {
    after(kPause, [this] {
      ++index_;
      attack();
    });
  } else if (round_ + 1 < wave().fight.size()) {
    after(kPause, [this] { endRound(); });
  } else {
    endWave();
  }
}

// --- How the tanks fare

void BattleRoundManager::reinforce(const BattleTankEntity& entering) {
  // A tank that is still on this spot must go before the new one takes over its entry.
  destroy(entering.spot);
  BattleTankEntity& tank = tanks_[entering.spot] = entering;
  setBlood(tank, tank.blood);
  show(&BattleShow::reinforce, tank);
}

void BattleRoundManager::retreat(Spot spot) {
  // `at` throws on an empty spot, so callers check first that a tank is there.
  show(&BattleShow::retreat, tanks_.at(spot));
  tanks_.erase(spot);
}

void BattleRoundManager::update(const TankUpdate& update) {
  BattleTankEntity* tank = onField(update.spot);
  if (!tank) return;
  // Values that the update leaves out stay as they are.
  tank->morale = update.morale.value_or(tank->morale);
  if (update.type == EnemyEffect::DISARM) tank->isDisarmed = true;
  if (update.drop_t == StatusEnd::Shield && !tank->isBoss()) tank->hasShield = false;
  if (update.blood) setBlood(*tank, *update.blood);
  show(&BattleShow::update, *tank, update);
}

void BattleRoundManager::feedback(const OwnItem& effect) {
  BattleTankEntity* tank = onField(effect.spot);
  if (!tank) return;
  switch (effect.type) {
    case OwnEffect::MORALE:
    case OwnEffect::STEAL_MORALE:
      // The effect's value is the new total and not a gain; the same holds for the blood below.
      tank->morale = std::min<int64_t>(effect.value, kFullMorale);
      break;
    case OwnEffect::HEAL:
      setBlood(*tank, effect.value);
      break;
    case OwnEffect::SHIELD:
      tank->hasShield = true;
      break;
    case OwnEffect::HEAL_BY_ATTACK:
      // For a boss these returns skip the show's feedback as well, not only the change.
      if (tank->isBoss()) return;
      setBlood(*tank, effect.value);
      break;
    case OwnEffect::SUBSTITUTE:
      if (tank->isBoss()) return;
      tank->isDisarmed = false;
      break;
    default:
      if (tank->isBoss()) return;
  }
  show(&BattleShow::feedback, *tank, effect);
}

void BattleRoundManager::destroy(Spot spot) {
  BattleTankEntity* tank = onField(spot);
  if (!tank) return;
  tank->blood = 0;
  // Set directly, because `setBlood` would leave a boss alive.
  tank->dead = true;
  show(&BattleShow::refresh, *tank);
}

void BattleRoundManager::recover() {
  // Only tanks of the left side that still have blood recover, and this happens after the last
  // wave, too.
  for (int pos = 1; pos <= kPositions; ++pos) {
    BattleTankEntity* tank = standing({Left, pos});
    if (!tank) continue;
    const Value& gain = record_.recover[std::to_string(tank->unique_id)];
    const int64_t blood = std::clamp<int64_t>(gain["add_blood"].whole(), 0, tank->max_blood);
    const int64_t morale = std::clamp<int64_t>(gain["add_morale"].whole(), 0, kFullMorale);
    if (!blood && !morale) continue;
    tank->blood += blood;
    tank->morale = std::min<int64_t>(tank->morale + morale, kFullMorale);
    show(&BattleShow::recover, *tank, blood, morale);
  }
}

BattleTankEntity* BattleRoundManager::onField(Spot spot) {
  // Also finds tanks with no blood left that aren't marked dead, such as a boss or a tank that
  // `skip` has doomed. Use `standing` where these must not count.
  const auto found = tanks_.find(spot);
  return found == tanks_.end() || found->second.dead ? nullptr : &found->second;
}

BattleTankEntity* BattleRoundManager::standing(Spot spot) {
  BattleTankEntity* tank = onField(spot);
  return tank && tank->blood > 0 ? tank : nullptr;
}

}  // namespace battle
