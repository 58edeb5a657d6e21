/*
 * Plays out a fight round by round between two sides of numbered positions. The constructor sets
 * up the left side and meet the right one; playRound is then called until verdict has an answer,
 * and a further wave begins with meet again. Within a round, takeTurn leads through attack to hit,
 * for the enemies, and benefit, for the attacker's own side, and endRound lets disarming and
 * shields run out. The dice serve the whole fight, and kept fights are replayed from their seed,
 * so changing the number or order of throws can change how those go.
 */
#include "standin/battle/Field.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "rules/Skill.h"
#include "standin/Tables.h"

namespace battle {

struct Skill {
  int64_t id;
  double multiple;
  int enemyTarget, enemyEffect;
  double enemyValue;
  int ownTarget, ownEffect;
  double ownValue;
};

namespace {
constexpr int kRowLength = 3;
constexpr double kLeastHitChance = 30;  // in percent
constexpr double kSpread = 0.1;         // luck raises or lowers the damage by up to this share
constexpr double kWearForDouble = 200;  // the lead of penetration over resistance that doubles the damage
constexpr double kAdvantage = 1.2;
constexpr int kShieldRounds = 2;  // a shield lasts for the round in which it is raised, and the next one

// Reads a skill's row once and answers from the map afterwards. The references stay valid while
// the map grows, since an unordered_map doesn't move its elements.
const Skill& skillOf(int64_t id) {
  static std::unordered_map<int64_t, Skill> skills;
  if (const auto known = skills.find(id); known != skills.end()) return known->second;
  const Value& row = table("skill")[id];
  return skills[id] = {id,
                       row["hurt_multiples"].number(1),
                       int(row["enemy_target"].whole(EnemyTarget::SINGLE)),
                       int(row["enemy_type"].whole()),
                       row["enemy_effect_value"].number(),
                       int(row["own_target"].whole()),
                       int(row["own_type"].whole()),
                       row["own_effect_value"].number()};
}

bool isCharged(const Tank& tank) { return tank.morale >= kFullMorale; }
// The answer follows the morale of the moment, so it has to be asked before the shot changes that.
const Skill& nextSkillOf(const Tank& tank) { return skillOf(isCharged(tank) ? tank.compatSkill : tank.commonSkill); }

// Light tanks have an advantage over destroyers, destroyers over heavy and giant tanks, heavy and giant tanks over
// medium ones, and medium tanks over light ones.
bool hasAdvantage(const Tank& attacker, const Tank& target) {
  enum { Light = 1, Medium, Heavy, Destroyer, Giant };
  switch (target.type) {
    case Light:
      return attacker.type == Medium;
    case Medium:
      return attacker.type == Heavy || attacker.type == Giant;
    case Heavy:
    case Giant:
      return attacker.type == Destroyer;
    case Destroyer:
      return attacker.type == Light;
  }
  // A target of any other type, such as the default 0, gives nobody an advantage.
  return false;
}

// A defense as high as the attack halves the damage. However high it is, it never stops all damage.
double plainDamage(const Tank& attacker, const Tank& target) {
  // Attack 1000 against defense 1000 gives 1000 * 1000 / 2000 = 500. With wear 300 against
  // antiWear 200, penetration is 1 + 100 / 200 = 1.5, which makes it 750, and an advantage makes
  // that 900.
  const double attack = double(std::max<int64_t>(attacker.attack, 1));
  const double penetration = std::clamp(1 + (attacker.wear - target.antiWear) / kWearForDouble, 0.5, 2.0);
  return attack * attack / (attack + double(target.defense)) * penetration *
         (hasAdvantage(attacker, target) ? kAdvantage : 1);
}

// changeMorale and changeBlood return by how much the value has really changed.
int changeMorale(Tank& tank, int by) {
  const int before = std::exchange(tank.morale, std::clamp(tank.morale + by, 0, kFullMorale));
  return tank.morale - before;
}
int64_t changeBlood(Tank& tank, int64_t by) {
  // With 50 blood left, a change of -80 leaves 0 and returns -50.
  const int64_t before = std::exchange(tank.blood, std::clamp<int64_t>(tank.blood + by, 0, tank.maxBlood));
  return tank.blood - before;
}

int64_t shareOf(int64_t amount, double share) { return std::llround(double(amount) * share); }
bool isInFront(Spot spot) { return spot.pos <= kRowLength; }
// Columns count from 0: positions 2 and 5 are both in column 1, one behind the other.
int columnOf(Spot spot) { return (spot.pos - 1) % kRowLength; }
}  // namespace

// The field keeps a reference to the fight, which therefore has to outlive it.
Field::Field(const Fight& fight)
    : fight_(fight),
      dice_(fight.seed),
      awaitsReinforcements_(std::ranges::any_of(fight.reinforcements, &Tank::isAlive)) {
  // Empty positions are placed too, so that each knows its spot when a reinforcement takes it. The
  // right side waits for meet, which has to come before playRound and verdict.
  for (int pos = 1; pos <= kPositions; ++pos) place({kLeft, pos}, fight.left.tanks[pos - 1]);
}

// Replaces whoever stood there, and starts without shield, disarming or aim. Full blood is raised
// to the present blood if that is higher, or changeBlood would cut off the surplus.
void Field::place(Spot spot, const Tank& tank) {
  Fighter& fighter = sides_[spot.from][spot.pos - 1] = {tank, spot};
  fighter.maxBlood = std::max(tank.maxBlood, tank.blood);
  fighter.morale = std::clamp(tank.morale, 0, kFullMorale);
}

void Field::meet(const Side& wave) {
  for (int pos = 1; pos <= kPositions; ++pos) place({kRight, pos}, wave.tanks[pos - 1]);
  // The round limit, the retreat and the reinforcements go by the rounds of the present wave.
  round_ = 0;
}

// --- A round

Round Field::playRound() {
  Round round;
  ++round_;
  // This comes before the living are listed, so that reinforcements fire in the round in which
  // they arrive. If they are due in round 3 and the wave is beaten in round 2, they wait for the
  // next wave.
  if (awaitsReinforcements_ && (round_ >= fight_.reinforcementRound || !isAlive(kLeft))) bringReinforcements(round);
  // The sides fire in turn, each in the order of its positions.
  const Fighters order[] = {living(kLeft), living(kRight)};
  // Two tanks against three fire in the order left, right, left, right, right. The lists date from
  // the start of the round, so takeTurn has to check who is still alive.
  for (size_t turn = 0; turn < kPositions; ++turn)
    for (const Fighters& side : order)
      if (turn < side.size()) takeTurn(*side[turn], round);
  endRound(round);
  return round;
}

void Field::bringReinforcements(Round& round) {
  awaitsReinforcements_ = false;
  auto& left = sides_[kLeft];
  for (int index = 0; index < kPositions; ++index) {
    const Tank& tank = fight_.reinforcements[index];
    // A tank takes its own position if that is free, and otherwise the first free one from the
    // front. Each is placed before the next one looks, so it may take a place that a later one
    // would have had. If no place is free, the tank is left out.
    const auto free = left[index].isAlive() ? std::ranges::find(left, false, &Tank::isAlive) : &left[index];
    if (!tank.isAlive() || free == left.end()) continue;
    place(free->spot, tank);
    round.supply.emplace_back(free->spot.pos, *free);
  }
}

void Field::takeTurn(Fighter& attacker, Round& round) {
  // Without a living enemy, targetsOf would search an empty list for the nearest one.
  if (!attacker.isAlive() || !isAlive(!attacker.spot.from)) return;
  // An enemy who is about to retreat holds his fire, unless nobody else has fired in this round.
  if (attacker.spot.from == kRight && round_ == fight_.retreatRound && !round.actions.empty()) return;
  // The mark lets endRound rearm the tank. One that is disarmed after its turn has no mark yet, so
  // it stays disarmed and misses its turn in the next round.
  if (attacker.isDisarmed)
    attacker.hasLostTurn = true;
  else
    attack(attacker, round);
}

void Field::endRound(Round& round) {
  if (round_ == fight_.retreatRound && isAlive(kLeft))
    for (const Fighter* fighter : living(kRight)) round.retreating.push_back(fighter->spot);
  // The client doesn't show what wears off at the end of a wave's last round. So disarmed tanks stay disarmed into the
  // next wave, and shields last into it.
  if (verdict()) return;
  for (const int side : {kLeft, kRight})
    for (Fighter* fighter : living(side)) {
      if (std::exchange(fighter->hasLostTurn, false)) {
        fighter->isDisarmed = false;
        round.rearmed.push_back(fighter->spot);
      }
      // A shield raised in round 4 goes from 2 to 1 at the end of that round, and ends with round
      // 5. One that was shot to pieces is 0 already and isn't reported here.
      if (fighter->shield && --fighter->shieldRounds == 0) {
        fighter->shield = 0;
        round.unshielded.push_back(fighter->spot);
      }
    }
}

std::optional<Verdict> Field::verdict() const {
  // The left side is checked first, so losing its last tank in the retreat round is still a
  // defeat. While reinforcements are due, the wave goes on, and the next playRound brings them.
  if (!isAlive(kLeft)) return awaitsReinforcements_ ? std::nullopt : std::optional(Verdict::Defeat);
  // Before a wave's first round, round_ is 0, and so is retreatRound in a fight without a retreat.
  // Without the check of round_, such a fight would be won before it began.
  if (!isAlive(kRight) || (round_ && round_ == fight_.retreatRound)) return Verdict::Victory;
  if (round_ >= fight_.rounds) return fight_.whenTimeIsUp;
  return std::nullopt;
}

// --- An action

void Field::attack(Fighter& attacker, Round& round) {
  // This is a copy because the multiple may be changed below, while the original is shared by
  // later shots. Skill and isCompat are both settled before the morale changes.
  Skill skill = nextSkillOf(attacker);
  Action action{skill.id, isCharged(attacker)};
  Update& own = action.attacker = {attacker.spot};
  if (action.isCompat)
    attacker.morale = 0;
  else
    own.moraleGained = changeMorale(attacker, 1);

  Fighter* substitute = nullptr;
  if (skill.ownEffect == OwnEffect::SUBSTITUTE) {
    substitute = substituteFor(attacker);
    skill.multiple = 1;  // without an ally to send, the tank fires a plain shot itself
  }
  if (substitute) {
    // The substitute fires even if it was disarmed, and endRound then has nothing to report for
    // it. Its own turn in this round is unaffected.
    substitute->isDisarmed = substitute->hasLostTurn = false;
    action.isShot = false;
    action.gains.push_back({substitute->spot, OwnEffect::SUBSTITUTE});
  } else {
    for (Fighter* target : targetsOf(attacker, skill)) action.targets.push_back(hit(attacker, skill, *target));
    // Aim lasts for one shot at however many targets, even if they dodge. It ends before benefit
    // is called, so that aim given by this very skill is kept for the next shot.
    attacker.isAiming = false;
  }

  int64_t hurt = 0;
  for (const Update& target : action.targets) hurt += target.hurt, own.moraleStolen += target.moraleStolen;
  if (skill.enemyEffect == EnemyEffect::LIFE_STEAL) {
    own.effect = EnemyEffect::LIFE_STEAL;
    // The share is taken of the damage that got past shields, even where it exceeds the blood a
    // target had left: 500 at a value of 0.2 gives 100, up to full blood.
    own.bloodGained = changeBlood(attacker, shareOf(hurt, skill.enemyValue));
  }
  own.blood = attacker.blood, own.morale = attacker.morale;
  benefit(attacker, skill, action);
  round.actions.push_back(std::move(action));
  // The attacker's action is recorded first, so that the client sees the turn passed on before the
  // substitute fires. It goes no deeper than this, since substituteFor rules out allies who would
  // pass the turn on again.
  if (substitute) attack(*substitute, round);
}

Update Field::hit(const Fighter& attacker, const Skill& skill, Fighter& target) {
  Update update{.spot = target.spot, .blood = target.blood, .morale = target.morale};
  // A hit of 95 against a dodge of 20 leaves a chance of 75 percent. A dodged shot changes neither
  // blood nor morale.
  update.isDodged = !dice_.chance(std::max(attacker.hit - target.dodge, kLeastHitChance));
  if (update.isDodged) return update;

  update.isCritical = attacker.isAiming || dice_.chance(attacker.crit);
  const double factor = skill.multiple * (update.isCritical ? attacker.critHurt / 100 : 1);
  const double luck = dice_.between(1 - kSpread, 1 + kSpread);
  const int64_t damage = std::max<int64_t>(std::llround(plainDamage(attacker, target) * factor * luck), 1);
  // Damage 300 on a shield of 120 breaks it and leaves a hurt of 180. If the target has 100 blood,
  // it loses 100, and totalHurt_ counts only those.
  const int64_t absorbed = std::min(damage, target.shield);
  target.shield -= absorbed;
  update.isShieldBroken = absorbed && !target.shield;
  update.hurt = damage - absorbed;
  const int64_t lost = -changeBlood(target, -update.hurt);
  if (target.spot.from == kRight) totalHurt_ += lost;
  update.blood = target.blood;
  if (!target.isAlive()) return update;

  // A tank that survives a hit gains a point of morale, except from skills that take morale away.
  if (skill.enemyEffect == EnemyEffect::WEAKEN_MORALE || skill.enemyEffect == EnemyEffect::STEAL_MORALE) {
    const int taken = -changeMorale(target, -int(skill.enemyValue));
    if (taken) update.effect = skill.enemyEffect;
    if (skill.enemyEffect == EnemyEffect::STEAL_MORALE) update.moraleStolen = taken;
  } else {
    update.moraleGained = changeMorale(target, 1);
  }
  update.morale = target.morale;
  // A value of 0.5 against a disarmAnti of 20 gives a chance of 0.5 * 80 = 40 percent.
  if (skill.enemyEffect == EnemyEffect::DISARM && !target.isDisarmed &&
      dice_.chance(skill.enemyValue * (100 - target.disarmAnti))) {
    target.isDisarmed = true;
    update.effect = EnemyEffect::DISARM;
  }
  return update;
}

void Field::benefit(const Fighter& attacker, const Skill& skill, Action& action) {
  if (skill.ownTarget == OwnTarget::NONE) return;
  for (Fighter* ally : living(attacker.spot.from)) {
    if (skill.ownTarget == OwnTarget::SELF && ally != &attacker) continue;
    const auto tell = [&](int64_t change, int64_t value) {
      action.gains.push_back({ally->spot, skill.ownEffect, change, value});
    };
    switch (skill.ownEffect) {
      case OwnEffect::MORALE:
      case OwnEffect::STEAL_MORALE: {
        // Stolen morale isn't divided: each ally whom the skill reaches gets the sum taken from
        // all targets.
        const int points = skill.ownEffect == OwnEffect::MORALE ? int(skill.ownValue) : action.attacker.moraleStolen;
        if (const int gained = changeMorale(*ally, points)) tell(gained, ally->morale);
        break;
      }
      case OwnEffect::HEAL:
      case OwnEffect::HEAL_BY_ATTACK: {
        const int64_t measure = skill.ownEffect == OwnEffect::HEAL ? ally->maxBlood : attacker.attack;
        const int64_t gained = changeBlood(*ally, shareOf(measure, skill.ownValue));
        tell(gained, ally->blood);
        break;
      }
      case OwnEffect::SHIELD: {  // clients aren't told when a shield is merely renewed
        // The strength follows the attacker's full blood, not the ally's. It is at least 1, since
        // 0 means that there is no shield.
        const int64_t strength = std::max<int64_t>(shareOf(attacker.maxBlood, skill.ownValue), 1);
        if (!ally->shield) tell(strength, strength);
        // Shields don't add up: 200 left and a new one of 300 make 300, and a weaker new one only
        // renews the time.
        ally->shield = std::max(ally->shield, strength);
        ally->shieldRounds = kShieldRounds;
        break;
      }
      case OwnEffect::ALL_CRIT:
        ally->isAiming = true;
        tell(0, 0);
        break;
    }
  }
}

// --- Who stands where

bool Field::isAlive(int side) const { return std::ranges::any_of(sides_[side], &Tank::isAlive); }

// The pointers lead into sides_, whose places don't move, but a listed tank may fall, or be
// replaced, later.
Field::Fighters Field::living(int side) {
  Fighters fighters;
  fighters.reserve(kPositions);
  for (Fighter& fighter : sides_[side])
    if (fighter.isAlive()) fighters.push_back(&fighter);
  return fighters;
}

// Copies all positions, fallen tanks included, without shields and other states of the field.
Formation Field::tanks(int side) const {
  Formation tanks;
  std::ranges::copy(sides_[side], tanks.begin());
  return tanks;
}

Field::Fighters Field::targetsOf(const Fighter& attacker, const Skill& skill) {
  Fighters enemies = living(!attacker.spot.from);
  const auto keep = [&](auto isWanted) {
    std::erase_if(enemies, [&](const Fighter* enemy) { return !isWanted(enemy->spot); });
    return enemies;
  };
  const auto rowOf = [&](Spot one) { return keep([&](Spot spot) { return isInFront(spot) == isInFront(one); }); };
  // The nearest enemy is one in the front row, as long as anybody stands there: plain shots don't reach the back row
  // before.
  Fighter* nearest = std::ranges::min(enemies, {}, [&](const Fighter* enemy) {
    // Rows are compared before columns, and ties go to the lower position. For an attacker at 5,
    // with enemies at 1, 3 and 5, that is the one at 1: the enemy at 5 is in his column, but in
    // the back row.
    return std::pair(!isInFront(enemy->spot), std::abs(columnOf(enemy->spot) - columnOf(attacker.spot)));
  });
  switch (skill.enemyTarget) {
    case EnemyTarget::COLUMN:
      return keep([&](Spot spot) { return columnOf(spot) == columnOf(nearest->spot); });
    // The living are in order of position, so the first is in the back row only if the front row
    // is empty. Then the back row is hit instead; BACK_ROW works the same way round.
    case EnemyTarget::FRONT_ROW:
      return rowOf(enemies.front()->spot);
    case EnemyTarget::BACK_ROW:
      return rowOf(enemies.back()->spot);
    case EnemyTarget::ALL:
      return enemies;
    case EnemyTarget::WEAKEST:
      return {std::ranges::min(enemies, {}, &Fighter::blood)};
    case EnemyTarget::THREE_AT_RANDOM:
      while (enemies.size() > 3) enemies.erase(enemies.begin() + dice_.below(std::ssize(enemies)));
      return enemies;
  }
  return {nearest};
}

// The strongest ally, who attacks in place of this one. Allies whose own skill passes the turn on are left out, or it
// would never end.
Field::Fighter* Field::substituteFor(const Fighter& attacker) {
  Fighters allies = living(attacker.spot.from);
  // The attacker has to be left out by name, because attack has already changed his morale, and
  // his next skill may be a different one by now.
  std::erase_if(allies, [&](const Fighter* ally) {
    return ally == &attacker || nextSkillOf(*ally).ownEffect == OwnEffect::SUBSTITUTE;
  });
  return allies.empty() ? nullptr : std::ranges::max(allies, {}, &Fighter::attack);
}

}  // namespace battle
