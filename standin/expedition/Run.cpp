/*
 * Builds the chain of an expedition, draws its enemies and carries the tanks' condition from one
 * fight to the next. beginRun fills commander["expedition"] with enemies, each kept only as a
 * reference to a commander or squad, from which both the replies and the fights build it anew.
 * fightAgainst sets up the two sides and applies earlier wounds and encouragement to the
 * commander's tanks; after the fight, keepWounds writes their new condition back. The expedition's
 * formation lies outside the run, and muster keeps it in step with the wrecks.
 */
#include "standin/expedition/Run.h"

#include <algorithm>
#include <cmath>

#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Sides.h"
#include "standin/passenger/Passengers.h"
#include "standin/tank/Tanks.h"

namespace expedition {
using namespace battle;
using namespace Expedition;

namespace {
// How strong enemies are, as shares of the commander's usual fight power. Wounds add up over ten fights, so only the
// last enemy is his equal.
constexpr double kMiddleShare = 0.76, kBossShare = 1;
// Encouragement adds to this: four of BloodRecovery make it 10 + 4 * 5 = 30.
constexpr double kRecoveredBlood = 10;  // percent after each fight, without any encouragement
constexpr int kWeaker = 1;              // the `direction` of rows in expedition_extracting that make an enemy weaker
constexpr int kCommanderNode = 1, kSquadNode = 3;
// The client takes tanks whose owner has a low id for monsters. So here the computer's commanders bear higher ids, like
// players.
constexpr int64_t kCommanderIds = 1'000'000;

// --- Drawing enemies. Each is kept as a `commander`, or as a `squad` of a `table`.

Side squadSide(const Game& game, const Value& enemy) {
  return squadOf(game, "expedition_monster", table(enemy["table"].text())[enemy["squad"].whole()]);
}

// One of the table's squads whose fight power comes close to `power` without exceeding it, and which doesn't stand on
// the way yet. Empty when there is none.
Value drawSquad(const Game& game, Commander& commander, const char* tableName, double power) {
  // `former` holds the enemies drawn so far in this run. They are compared as whole records, so
  // `enemy` below must be built just as it is stored.
  std::vector<Value> fitting, former;
  for (const auto& [number, enemy] : commander[kRun]["enemies"].fields()) former.push_back(enemy);
  for (const auto& [id, row] : table(tableName).fields()) {
    const Value enemy = Value::record({{"table", tableName}, {"squad", row["checkpoint_id"]}});
    const double share = double(squadSide(game, enemy).fightPower()) / power;
    // For a power of 1000, squads above 750 and up to 1000 fit.
    if (share > 0.75 && share <= 1 && !std::ranges::count(former, enemy)) fitting.push_back(enemy);
  }
  return fitting.empty() ? Value() : fitting[commander.draw(std::ssize(fitting))];
}

// Draws enemy `number` of the chain: squads and commanders take turns. expedition_extracting tells, per mille, how far
// the enemy's strength is from kMiddleShare. The boss has no row there: he is the enemy after the last row.
Value drawEnemy(const Game& game, Commander& commander, int64_t number, int64_t usualPower) {
  // Tries in turn a boss if there is no row, a checkpoint squad for odd numbers and the boss, and
  // last one of the computer's commanders, who thus also stands in when no squad fits.
  const Value& row = table("expedition_extracting")[number];
  Value enemy;
  double share = kBossShare;
  if (row.exists()) {
    // The limits may stand in either order. With a braced list, std::minmax returns values, not
    // references to temporaries.
    const auto [least, most] = std::minmax({row["floor_limit"].whole(), row["up_limit"].whole()});
    // Both limits can be drawn. Limits of 50 and 100 give 0.05 to 0.1, so a weaker enemy's share
    // lies between 0.76 * 0.95 = 0.722 and 0.76 * 0.9 = 0.684.
    const double off = double(least + commander.draw(most - least + 1)) / 1000;
    share = kMiddleShare * (row["direction"].whole() == kWeaker ? 1 - off : 1 + off);
  }
  const double power = share * double(usualPower);
  if (!row.exists()) enemy = drawSquad(game, commander, "expedition_boss", power);
  if (!enemy.exists() && (number % 2 || !row.exists()))
    enemy = drawSquad(game, commander, "expedition_checkpoint", power);
  if (enemy.exists()) return enemy;
  const int64_t id = computerHeldOfPower(game, int64_t(power), commander.draw(kComputerHeldOfEachLevel));
  return Value::record({{"commander", id}});
}

// --- How replies tell the enemies

Value commanderNode(const Game& game, const Commander& enemy) {
  Value tanks = Value::list();
  for (const auto& [uniqueId, tank] : enemy["tank"].fields()) tanks.add(tank::shownTank(game, enemy, tank));
  // The id is raised by the same amount as in enemySide, so that the map and the fight name the
  // same commander.
  return Value::record({{"type", kCommanderNode},
                        {"kid", kCommanderIds + enemy.id()},
                        {"nickname", enemy.nickname()},
                        {"level", enemy.level()},
                        {"head_img", enemy["baseinfo"]["headicon"]},
                        {"tank", tanks},
                        {"formation", tank::formationOf(enemy)}});
}

Value squadNode(const Side& squad, int64_t id) {
  constexpr int kFirstFace = 5, kFaces = 28;
  // The face follows from the squad's id, so it stays the same in every reply: squad 30 gets 5 +
  // 30 % 28 = 7.
  Value node = Value::record({{"type", kSquadNode},
                              {"kid", 0},
                              {"nickname", squad.nickname},
                              {"level", squad.level},
                              {"head_img", "head_" + std::to_string(kFirstFace + id % kFaces)}});
  for (int position = 1; position <= kPositions; ++position) {
    const Tank& tank = squad.tanks[position - 1];
    // A squad's tanks have no ids of their own, so the position serves as `unique_id` here and in
    // the tank list.
    node["formation"][positionKey(position)] = tank.isAlive() ? position : kEmpty;
    if (tank.isAlive())
      node["tank"].add(Value::record({{"unique_id", position}, {"tank_id", tank.tankId}, {"level", tank.level}}));
  }
  return node;
}

Value enemyNode(const Game& game, const Value& enemy) {
  // A squad has no `commander` field, which reads as 0. No commander may have that id, or squads
  // would be taken for him.
  if (const auto commander = game.lookUp(enemy["commander"].whole())) return commanderNode(game, *commander);
  return squadNode(squadSide(game, enemy), enemy["squad"].whole());
}

// --- Fighting the enemies

Side enemySide(const Game& game, const Value& enemy) {
  const auto commander = game.lookUp(enemy["commander"].whole());
  if (!commander) return squadSide(game, enemy);
  Side side = sideOf(game, *commander);
  for (Tank& tank : side.tanks) tank.kid += kCommanderIds;
  return side;
}

// Takes the commander by value, because gear, crews and formation are rearranged for the fight
// alone.
Side marchingSide(const Game& game, Commander commander) {
  for (const auto& [substitute, absent] : substitutes(commander)) {
    commander["tank"][std::to_string(substitute)]["equip"] = commander["tank"][absent]["equip"];
    passenger::handCrewOver(commander, absent, substitute);
  }
  // Only after the loop, since substitutes() compares this formation with the expedition's.
  commander["formation"] = commander[kFormationField];
  return sideOf(game, commander);
}

void prepare(const Commander& commander, Tank& tank) {
  // Whole numbers, rounded down: 1999 with a bonus of 15 percent gains 299.
  const auto raise = [&](int64_t& value, int kind) { value += value * bonusOf(commander, kind) / 100; };
  raise(tank.attack, Attack);
  raise(tank.defense, Defense);
  raise(tank.maxBlood, Blood);
  // Crit is raised by points, not by a percentage of itself.
  tank.crit += double(bonusOf(commander, Crit));
  const Value& condition = commander[kRun]["tanks"][tank.uniqueId];
  // Blood is kept as a share of the maximum, so maxBlood must have its bonus by now. A tank
  // without an entry has the full share of 1.
  const int64_t left = std::llround(double(tank.maxBlood) * condition["current_blood"].number(1));
  // A tank that survived keeps at least 1, lest rounding wreck it.
  tank.blood = isDead(condition) ? 0 : std::max<int64_t>(left, 1);
  tank.morale = int(condition["morale"].whole(tank.morale));
}
}  // namespace

// A chest's `location` is the number of enemies before it. Locations 1 and 3 give enemy 1, chest,
// enemy 2, enemy 3, chest. The chain ends with the last chest, and no enemy follows it.
std::vector<Stop> chain() {
  std::vector<Stop> stops;
  int64_t enemies = 0;
  for (const auto& [id, chest] : table("expedition_chest").fields()) {
    while (enemies < chest["location"].whole()) stops.push_back({.enemy = ++enemies});
    stops.push_back({.chest = chest["id"].whole()});
  }
  return stops;
}

void beginRun(const Game& game, Commander& commander) {
  // The yardstick is one of the computer's commanders at the same level, not the commander's own
  // tanks, so stronger tanks don't bring stronger enemies.
  const int64_t usualPower = tank::fightPower(*game.lookUp(computerHeldOfLevel(commander.level(), 0)));
  // Replaces the whole run before any draw, as drawSquad looks through `enemies` for repeats. This
  // also drops `is_mustered`, so the next muster fills gaps again.
  commander[kRun] = Value::record({{"enemies", Value::record()}, {"passed", 0}, {"tanks", Value::record()}});
  for (const Stop& stop : chain())
    if (stop.enemy)
      commander[kRun]["enemies"][std::to_string(stop.enemy)] = drawEnemy(game, commander, stop.enemy, usualPower);
}

Value chainRecord(const Game& game, const Commander& commander) {
  const int64_t passed = commander[kRun]["passed"].whole();
  Value record = Value::record();
  for (int64_t position = 1; const Stop& stop : chain()) {
    Value node =
        stop.chest ? Value::record({{"id", stop.chest}}) : enemyNode(game, commander[kRun]["enemies"][stop.enemy]);
    // With 2 stops passed, stops 1 and 2 are open and passed, stop 3 is only open, and the rest
    // are neither.
    node["is_open"] = int(position <= passed + 1);
    node["is_pass"] = int(position <= passed);
    record["expedition_index_list"].add(stop.chest);
    record["checkpoint_list"].add(node);
    ++position;
  }
  return record;
}

void muster(Commander& commander) {
  // Copies, so the loops below see the formation as it was while the commander's own is changed.
  const Value run = commander[kRun], formation = tank::formationOf(commander, kFormationField);
  std::vector<int64_t> reserve;
  if (!run["is_mustered"].flag())
    for (const auto& [position, uniqueId] : tank::formationOf(commander).fields())
      if (uniqueId.whole() > 0) reserve.push_back(uniqueId.whole());
  // Tanks that already march must not be placed a second time.
  for (const auto& [position, uniqueId] : formation.fields()) std::erase(reserve, uniqueId.whole());

  for (const auto& [position, uniqueId] : formation.fields()) {
    // The place of a wreck stays empty in this call, because the next line still sees the old id
    // there.
    if (isDead(run["tanks"][uniqueId.whole()])) commander[kFormationField][position] = kEmpty;
    if (uniqueId.whole() != kEmpty || reserve.empty()) continue;
    commander[kFormationField][position] = reserve.front();
    reserve.erase(reserve.begin());
  }
  // From now on gaps are left alone, so a player can keep a place empty.
  commander[kRun]["is_mustered"] = true;
}

// Pairs both groups in the order of their formations. If 11, 12, 13 are the main tanks and 11, 14,
// 15 march, then 14 stands in for 12 and 15 for 13. Newcomers beyond the number of missing tanks
// get no entry and keep their own gear.
std::map<int64_t, int64_t> substitutes(const Commander& commander) {
  const auto tanksIn = [&](std::string_view field) {
    std::vector<int64_t> tanks;
    for (const auto& [position, uniqueId] : tank::formationOf(commander, field).fields())
      if (uniqueId.whole() > 0) tanks.push_back(uniqueId.whole());
    return tanks;
  };
  const std::vector<int64_t> main = tanksIn("formation"), marching = tanksIn(kFormationField);
  const auto isIn = [](const std::vector<int64_t>& tanks) {
    return [&tanks](int64_t uniqueId) { return std::ranges::count(tanks, uniqueId) > 0; };
  };
  std::map<int64_t, int64_t> found;
  auto missing = std::ranges::find_if_not(main, isIn(marching));
  for (const int64_t uniqueId : marching) {
    if (isIn(main)(uniqueId) || missing == main.end()) continue;
    found[uniqueId] = *missing;
    missing = std::find_if_not(missing + 1, main.end(), isIn(marching));
  }
  return found;
}

// Ten encouragements bring 50 at most, or 30 for Crit. A kind that doesn't exist gets the general
// terms too, so callers must check the range themselves.
Terms termsOf(int64_t kind) {
  if (kind == MoraleRecovery) return {.gain = 1, .cost = 300, .most = kFullMorale};
  return {.gain = kind == Crit ? 3 : 5, .cost = 50, .most = 10};
}

int64_t encouragements(const Commander& commander, int64_t kind) { return commander[kRun]["encouraged"][kind].whole(); }

Fight fightAgainst(const Game& game, const Commander& commander, int64_t enemy) {
  Fight fight{.type = FightType::EXPEDITION,
              .left = marchingSide(game, commander),
              .right = enemySide(game, commander[kRun]["enemies"][enemy])};
  // Empty places are skipped. A tank wrecked earlier passes this test but leaves prepare with no
  // blood.
  for (Tank& tank : fight.left.tanks)
    if (tank.isAlive()) prepare(commander, tank);
  fight.recoveredBlood = kRecoveredBlood + double(bonusOf(commander, BloodRecovery));
  fight.recoveredMorale = int(bonusOf(commander, MoraleRecovery));
  return fight;
}

void keepWounds(Commander& commander, const Fight& fight, const Outcome& outcome) {
  for (int place = 0; place < kPositions; ++place) {
    const Tank &before = fight.left.tanks[place], &after = outcome.left[place];
    // Places that were empty or held a wreck before the fight have nothing new to keep, so an
    // earlier entry stays.
    if (!before.isAlive()) continue;
    // A tank left with 500 of 2000 is kept as 0.25. Should encouragement raise its maximum to
    // 2100, it starts the next fight with 525.
    const double left = after.isAlive() ? double(after.blood) / double(before.maxBlood) : 0;
    commander[kRun]["tanks"][std::to_string(before.uniqueId)] = Value::record(
        {{"status", int(!after.isAlive())}, {"current_blood", left}, {"morale", after.isAlive() ? after.morale : 0}});
  }
}

}  // namespace expedition
