/*
 * Turns stored formations and table rows into sides that can fight. Both ways meet in tankOf,
 * which joins a row's looks and skills with attributes totalled elsewhere; the callers then add
 * ids and level. Positions count from 1 in the data and from 0 in a Formation, and a place without
 * a tank keeps a default Tank, so the arrays always have their full length.
 */
#include "standin/battle/Sides.h"

#include "standin/Tables.h"
#include "standin/passenger/Passengers.h"
#include "standin/tank/Tanks.h"

namespace battle {
namespace {
// A row without a Chinese name shows its English one in both languages. A row with neither gives
// an empty name, which squadOf takes as a sign to keep the best monster's.
std::string nameOf(const Game& game, const Value& row) {
  const std::string english = row.optional("name").text();
  return game.say(english, row.optional("name_cn").text(english));
}

Tank tankOf(const Game& game, const Value& row, const TankAttributes& total) {
  Tank tank{total, nameOf(game, row)};
  tank.icon = row["icon"].whole();
  tank.quality = row["quality"].whole();
  tank.type = row.optional("type").whole();
  tank.commonSkill = row["common_skill_id"].whole();
  tank.compatSkill = row["compat_skill_id"].whole();
  // The tank starts with full blood; whoever wants it damaged lowers `blood` afterwards and leaves
  // this.
  tank.maxBlood = total.blood;
  return tank;
}

// Among equals the first position wins. If all places are empty, name and level are those of a
// default Tank.
Side ledByTheBest(const Formation& tanks) {
  const Tank& best = std::ranges::max(tanks, {}, fightPowerOf);
  return {.nickname = best.name, .level = best.level, .tanks = tanks};
}
}  // namespace

Side sideOf(const Game& game, const Commander& commander) { return sideOf(game, commander, commander["formation"]); }

Side sideOf(const Game& game, const Commander& commander, const Value& formation) {
  Side side{commander.nickname(), commander.level()};
  side.passenger = passenger::leaderOf(commander, formation);
  for (int position = 1; position <= kPositions; ++position) {
    // The formation gives a unique id, and the commander's tanks are kept by that id. An id that
    // he owns no tank for leaves the place empty.
    const Value& owned = commander["tank"][formation[positionKey(position)].whole()];
    if (!owned.exists()) continue;
    Tank& tank = side.tanks[position - 1] = tankOf(game, tank::rowOf(owned), tank::totalOf(commander, owned));
    tank.kid = commander.id();
    tank.tankId = owned["tank_id"].whole();
    tank.uniqueId = owned["unique_id"].whole();
    tank.level = owned["level"].whole(1);
  }
  return side;
}

Tank monsterOf(const Game& game, const Value& monster) {
  // This is what makes empty places work: callers look up id 0 or a missing id and needn't test it
  // themselves.
  if (!monster.exists()) return {};
  Tank tank = tankOf(game, monster, tank::totalOfMonster(monster));
  tank.tankId = monster["monster_id"].whole();
  tank.level = monster.optional("level").whole(1);
  return tank;
}

Side squadOf(const Game& game, const std::string& monsterTable, const Value& row) {
  Formation tanks;
  for (int position = 1; position <= kPositions; ++position) {
    const int64_t id = row.optional("monster" + std::to_string(position)).whole();
    tanks[position - 1] = monsterOf(game, table(monsterTable)[id]);
  }
  Side side = ledByTheBest(tanks);
  // Only the name is replaced; the level remains the best monster's.
  if (const std::string name = nameOf(game, row); !name.empty()) side.nickname = name;
  return side;
}

Side numberedSquad(const Game& game, const std::string& monsterTable, int64_t number) {
  Formation tanks;
  // Squad 3 has the rows 13 to 18: 6 * 2 + 1 up to 6 * 2 + 6.
  for (int position = 1; position <= kPositions; ++position)
    tanks[position - 1] = monsterOf(game, table(monsterTable)[kPositions * (number - 1) + position]);
  return ledByTheBest(tanks);
}

Side bossOf(const Game& game, const Value& monster) {
  Tank boss = monsterOf(game, monster);
  const std::string blood = monster["blood"].text();
  // Overwrites the blood that monsterOf worked out. "b_5000000" loses its first two characters,
  // "5000000" none, and both give 5000000.
  boss.blood = boss.maxBlood = Value(blood.substr(blood.starts_with("b_") ? 2 : 0)).whole();
  boss.disarmAnti = 100;
  Side side{boss.name, boss.level};
  side.tanks[kBossPosition - 1] = boss;
  return side;
}

}  // namespace battle
