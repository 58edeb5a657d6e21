/*
 * Runs a fight through Field, wave by wave, and turns what happens into the combat record for the
 * client. Both play and decide go through fightOut and recover, so they end alike for the same
 * seed; decide merely skips the record. The itemOf functions translate a round from the outside
 * in: its actions, then their updates. Recovery comes after the last wave, so the record's end
 * shows the tanks as the fight left them, and what they regain stands apart in `ext`.
 */
#include "standin/battle/Fight.h"

#include <stdexcept>

#include "rules/Skill.h"
#include "standin/battle/Field.h"

namespace battle {
namespace {

// --- The parts of a combat record

constexpr int kDisarmEnds = 2, kShieldEnds = 3;  // values of `drop_t`

Value entryOf(const Tank& tank) {
  return Value::record({{"kid", tank.kid},
                        {"tank_id", tank.tankId},
                        {"unique_id", tank.uniqueId},
                        {"icon", tank.icon},
                        {"name", tank.name},
                        {"quality", tank.quality},
                        {"level", tank.level},
                        {"blood", tank.blood},
                        {"max_blood", tank.maxBlood},
                        {"morale", tank.morale}});
}

Value finalStateOf(const Tank& tank) { return Value::record({{"blood", tank.blood}, {"morale", tank.morale}}); }

// The keys are the positions as text, from "1" to "6". Positions without a living tank are left
// out, so the fallen are missing from the end of a record.
Value byPosition(const Formation& tanks, Value (*tell)(const Tank&)) {
  Value told = Value::record();
  for (int pos = 1; pos <= kPositions; ++pos)
    if (tanks[pos - 1].isAlive()) told[std::to_string(pos)] = tell(tanks[pos - 1]);
  return told;
}

// The tanks are passed separately because from the second wave on, the left side starts with what
// the field has left of it, not with side.tanks.
Value startOf(const Side& side, const Formation& tanks) {
  return Value::record({{"user", Value::record({{"nickname", side.nickname}, {"level", side.level}})},
                        {"tank", byPosition(tanks, entryOf)}});
}

// May be called only once the wave is decided, since it reads the verdict without checking that
// there is one.
Value endOf(const Field& field) {
  const auto survivors = [&](int side) {
    return Value::record({{"tank", byPosition(field.tanks(side), finalStateOf)}});
  };
  return Value::record({{"is_win", int(*field.verdict())}, {"left", survivors(kLeft)}, {"right", survivors(kRight)}});
}

Value itemOf(const Update& update, int64_t skill) {
  Value item = Value::record({{"from", update.spot.from},
                              {"pos", update.spot.pos},
                              {"skill_id", skill},
                              {"blood", update.blood},
                              {"morale", update.morale}});
  // Fields that are 0 are left out of the item, unlike blood and morale, which are told even at 0.
  const std::pair<const char*, int64_t> news[] = {{"hurt", update.hurt},
                                                  {"add_m", update.moraleGained},
                                                  {"type", update.effect},
                                                  {"steal_m", update.moraleStolen},
                                                  {"is_dodge", update.isDodged},
                                                  {"is_crit", update.isCritical},
                                                  {"drop_t", update.isShieldBroken ? kShieldEnds : 0}};
  for (const auto& [field, amount] : news)
    if (amount) item[field] = amount;
  if (update.effect == EnemyEffect::LIFE_STEAL) item["add"] = update.bloodGained;  // the client shows even 0
  return item;
}

Value itemOf(const Action& action) {
  Value attack = itemOf(action.attacker, action.skill), defense = Value::list(), own = Value::list();
  attack["is_compat"] = int(action.isCompat);
  if (!action.isShot) attack["is_shot"] = 0;
  for (const Update& target : action.targets) defense.add(itemOf(target, action.skill));
  for (const auto& [spot, effect, change, value] : action.gains)
    own.add(Value::record(
        {{"from", spot.from}, {"pos", spot.pos}, {"type", effect}, {"change", change}, {"value", value}}));
  Value item = Value::record({{"attack", attack}, {"defense", defense}});
  if (own.size()) item["own"] = own;
  return item;
}

// Ends of disarming and shields share one list and are told apart by `drop_t`. The entries for
// retreat and supply are made only in rounds that have them.
Value itemOf(const Round& round) {
  Value actions = Value::list(), end = Value::list();
  for (const Action& action : round.actions) actions.add(itemOf(action));
  for (const auto [from, pos] : round.rearmed)
    end.add(Value::record({{"from", from}, {"pos", pos}, {"drop_t", kDisarmEnds}}));
  for (const auto [from, pos] : round.unshielded)
    end.add(Value::record({{"from", from}, {"pos", pos}, {"drop_t", kShieldEnds}}));
  for (const auto [from, pos] : round.retreating) end["retreat"].add(Value::record({{"from", from}, {"pos", pos}}));
  Value item = Value::record({{"battle", actions}, {"end", end}});
  for (const auto& [pos, tank] : round.supply) item["pre"]["supply"][std::to_string(pos)] = entryOf(tank);
  return item;
}

// --- The course of a fight

bool hasWaves(const Fight& fight) {
  // Later waves count only here: in other fights, fightOut stops after the first wave even if
  // laterWaves has some.
  return fight.type == FightType::CLASSIC && fight.ext["type"].whole() == PlayType::BREAK_OUT;
}

// Fights all waves. If `waves` is given, each wave that was fought is added to it, laid out like a combat record of its
// own.
Outcome fightOut(const Fight& fight, Value* waves) {
  // One field serves all waves, so wounds, morale, the course of the dice and the total hurt carry
  // over from one to the next.
  Field field(fight);
  Outcome outcome{};
  for (size_t number = 0; number <= fight.laterWaves.size(); ++number) {
    const Side& enemy = number ? fight.laterWaves[number - 1] : fight.right;
    // An empty right side would otherwise pass for a victory without a single round.
    if (!fight.left.isAlive() || !enemy.isAlive()) throw std::logic_error("a side of a fight has no tank");
    // The wave has to be on the field before `start` is made, which reads both sides from there.
    field.meet(enemy);
    Value start, rounds = Value::list();
    if (waves)
      start = Value::record(
          {{"left", startOf(fight.left, field.tanks(kLeft))}, {"right", startOf(enemy, field.tanks(kRight))}});
    // The count runs on over the waves, whereas the field's own limit starts afresh with each: two
    // waves of 20 and 5 rounds make 25.
    for (; !field.verdict(); ++outcome.rounds)
      if (const Round round = field.playRound(); waves) rounds.add(itemOf(round));
    if (waves) waves->add(Value::record({{"start", start}, {"fight", rounds}, {"end", endOf(field)}}));
    outcome.verdict = *field.verdict();
    // A draw ends the fight as a defeat does, so the outcome has the verdict of the last wave
    // fought.
    if (!outcome.isWon() || !hasWaves(fight)) break;
  }
  outcome.totalHurt = field.totalHurt();
  outcome.left = field.tanks(kLeft), outcome.right = field.tanks(kRight);
  return outcome;
}

// Gives the surviving tanks back the blood and morale that the fight allows. The result is the record's `ext.recover`.
Value recover(const Fight& fight, Formation& tanks) {
  Value recovered = Value::record();
  for (Tank& tank : tanks) {
    // Fallen tanks stay fallen, whatever the fight allows.
    if (!tank.isAlive()) continue;
    // With 700 of 1000 blood left and 50 percent allowed, the 500 are cut to the missing 300.
    // Field has made sure that full blood is no less than the present blood.
    const int64_t blood =
        std::min(roundedDown(double(tank.maxBlood) * fight.recoveredBlood / 100), tank.maxBlood - tank.blood);
    const int morale = std::min(fight.recoveredMorale, kFullMorale - tank.morale);
    tank.blood += blood, tank.morale += morale;
    // Keyed by the tank's unique id, not its position. Tanks that regain nothing are left out, so
    // the result may be empty, and play then adds no `recover`.
    if (blood || morale)
      recovered[std::to_string(tank.uniqueId)] = Value::record({{"add_blood", blood}, {"add_morale", morale}});
  }
  return recovered;
}
}  // namespace

bool Side::isAlive() const { return std::ranges::any_of(tanks, &Tank::isAlive); }

int64_t Side::fightPower() const {
  int64_t power = 0;
  for (const Tank& tank : tanks)
    if (tank.isAlive()) power += fightPowerOf(tank);
  return power;
}

// The list that recover returns isn't needed here, but the call is: it changes the tanks of the
// outcome.
Outcome decide(const Fight& fight) {
  Outcome outcome = fightOut(fight, nullptr);
  recover(fight, outcome.left);
  return outcome;
}

Result play(const Fight& fight) {
  Value waves;
  Result result{fightOut(fight, &waves)};
  // A copy, since the additions belong to the record and the caller's fight stays as it was.
  Value ext = fight.ext;
  if (const Value recovered = recover(fight, result.left); recovered.size()) ext["recover"] = recovered;
  if (fight.type == FightType::WORLD_BOSS || fight.type == FightType::LEGION_BOSS) ext["total_hurt"] = result.totalHurt;
  if (fight.left.passenger) ext["att_passenger"] = fight.left.passenger;
  if (fight.right.passenger) ext["def_passenger"] = fight.right.passenger;
  // The start is that of the first wave and the end that of the last one fought. For BREAK_OUT,
  // `fight` holds whole waves, each with its own start, rounds and end; otherwise it holds just
  // the rounds.
  result.record = Value::record({{"fight_type", fight.type},
                                 {"ext", ext},
                                 {"start", waves[0]["start"]},
                                 {"fight", hasWaves(fight) ? waves : waves[0]["fight"]},
                                 {"end", waves[int64_t(waves.size()) - 1]["end"]}});
  return result;
}

}  // namespace battle
