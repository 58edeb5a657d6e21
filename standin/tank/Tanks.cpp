/*
 * Works out how strong tanks are, shapes their records for replies and puts new tanks into
 * garages. A strength is combined from the basics of the tank's row, level and refits, its talent,
 * and a sum of bonuses. Other features register these bonuses as callbacks, in two lists: one
 * counts wherever a strength is reckoned for a commander's tank, the other only in totalOf, and so
 * in fightPower and shownTank too. New tanks all pass through addTank, which furnishGarage calls
 * for each tank of the line-up that suits the commander's level.
 */
#include "standin/tank/Tanks.h"

#include <vector>

#include "rules/Advancement.h"
#include "rules/AwardType.h"
#include "standin/Tables.h"

namespace tank {

namespace {
// Shared by the whole process and not held by a Game. A callback that is registered twice counts
// twice, so forgetBonuses must run before a further Game registers its own.
std::vector<Bonus> bonuses, fightBonuses;

bool isMonster(const Value& tank) { return tank["monster_type"].whole() != MonsterType::TANK; }
const Value& talentOf(const Value& row) { return table("talent")[row["talent_id"].whole()]; }

TankBasics basicsOfTank(const Value& tank) {
  // A monster's row holds its strength as it is; neither level nor refits are applied.
  if (isMonster(tank)) return basicsOf(rowOf(tank));
  const double ratio = reformRatioOf(table("tank_reform")[tank["reform_stage"].whole()]);
  return basicsOf(rowOf(tank), tank["level"].whole(1), ratio);
}

// Leaves out fightBonuses, so that totalOf can add them on top and shownTotalOf can do without
// them.
TankBonus shownBonusOf(const Commander& owner, const Value& tank) {
  TankBonus sum = Advancement(table).bonusOf(tank["tank_id"].whole(), tank["advance_level"].whole());
  for (const Bonus& bonus : bonuses) sum += bonus(owner, tank);
  return sum;
}
}  // namespace

// --- Strength

void onBonus(Bonus bonus) { bonuses.push_back(std::move(bonus)); }
void onFightBonus(Bonus bonus) { fightBonuses.push_back(std::move(bonus)); }
void forgetBonuses() {
  bonuses.clear();
  fightBonuses.clear();
}

const Value& rowOf(const Value& tank) {
  // The result is a reference, so there must be a lasting empty row to refer to when no table
  // belongs to the monster type.
  static const Value none;
  const char* rows = MonsterType::tableOf(tank["monster_type"].whole());
  return rows ? table(rows)[tank["tank_id"].whole()] : none;
}

TankAttributes totalOf(const Commander& owner, const Value& tank) {
  // Returns before the callbacks run: monsters get no bonuses from any feature.
  if (isMonster(tank)) return totalOfMonster(rowOf(tank));
  TankBonus sum = shownBonusOf(owner, tank);
  for (const Bonus& bonus : fightBonuses) sum += bonus(owner, tank);
  return attributesOf(basicsOfTank(tank), talentOf(rowOf(tank)), sum);
}

TankAttributes shownTotalOf(const Commander& owner, const Value& tank) {
  return attributesOf(basicsOfTank(tank), talentOf(rowOf(tank)), shownBonusOf(owner, tank));
}

TankAttributes totalOfMonster(const Value& row) {
  // Morale is the only bonus taken from the row; the others keep their defaults.
  return attributesOf(basicsOf(row), talentOf(row), {.morale = row["morale"].number()});
}

int64_t fightPower(const Commander& commander) {
  int64_t power = 0;
  // Empty positions add nothing. The power rests on totalOf, so it includes the bonuses that the
  // client doesn't show.
  for (int position = 1; position <= kPositions; ++position)
    if (const Value tank = tankAt(commander, position); tank.exists()) power += fightPowerOf(totalOf(commander, tank));
  return power;
}

// --- As replies tell them

Value tankRecord(const Game& game, const Commander& owner, const Value& tank) {
  const Value& row = rowOf(tank);
  const TankBasics basics = basicsOfTank(tank);
  // Starts from the kept tank, so its level, equipment and unique id go along; the fields set
  // below are added or replace those of the same name.
  Value record = tank;
  record["kid"] = owner.id();
  record["name"] = game.say(row["name"].text(), row.optional("name_cn").text(row["name"].text()));
  for (const char* field : {"type", "quality", "talent_id", "common_skill_id", "compat_skill_id"})
    record[field] = row[field];
  record["attack"] = basics.attack;
  record["defense"] = basics.defense;
  record["blood"] = basics.blood;
  record["wear"] = basics.wear;
  record["anti_wear"] = basics.antiWear;
  record["crit_hurt"] = basics.critHurt;
  return record;
}

Value shownTank(const Game& game, const Commander& owner, const Value& tank) {
  Value record = tankRecord(game, owner, tank);
  // Must follow tankRecord, since the totals replace the basic values of the same name.
  for (const auto& [field, total] : totalOf(owner, tank).asRecord().fields()) record[field] = total;
  record["icon"] = rowOf(tank)["icon"];
  return record;
}

Value formationOf(const Commander& commander, std::string_view field) {
  Value formation = Value::record();
  for (int position = 1; position <= kPositions; ++position) {
    // Positions count from 1 but the array from 0: position 1 is checked against
    // kPositionLevels[0].
    const bool isOpen = commander.level() >= kPositionLevels[position - 1];
    const Value& tank = commander["tank"][commander[field][positionKey(position)].whole()];
    // The id is read from the tank itself, so a position that refers to a tank no longer in the
    // garage is told as empty. A locked position is told as locked whatever is kept for it.
    formation[positionKey(position)] = isOpen ? tank["unique_id"].whole(kEmpty) : kLocked;
  }
  return formation;
}

Value tankAt(const Commander& commander, int position) {
  return commander["tank"][commander["formation"][positionKey(position)].whole()];
}

// --- New tanks

namespace {
// The tanks that are usual from a level on. Each formation begins with sturdy ones, for these stand in front.
struct UsualGarage {
  int64_t fromLevel;
  std::vector<int64_t> formation, spare;
};
// Must stay in ascending order of level, since furnishGarage takes the last entry that fits. A
// formation may have no more tanks than there are positions.
const UsualGarage kUsualGarages[] = {
    {1, {2, 3, 4}, {}},
    {6, {1, 18, 19, 13}, {2, 3, 4}},
    {10, {11, 18, 19, 13, 12}, {1, 2, 3, 7}},
    {15, {11, 18, 19, 13, 12, 26}, {1, 2, 7, 9, 20}},
    {25, {11, 34, 33, 13, 25, 26}, {1, 9, 12, 18, 19, 20}},
    {35, {29, 34, 33, 36, 27, 28}, {11, 13, 18, 19, 25, 26}},
    {50, {47, 29, 49, 36, 27, 28}, {13, 18, 19, 26, 33, 34}},
    {65, {47, 54, 49, 36, 46, 48}, {13, 19, 27, 28, 29, 33}},
    {80, {47, 54, 49, 46, 52, 86}, {13, 19, 27, 92, 48, 50}},
    {100, {96, 98, 50, 92, 88, 86}, {13, 19, 27, 46, 48, 49}},
};

// How many refits a tank of this level has had. Each is due at a certain level, and the tank rises no further without
// it.
int64_t refitsBelow(int64_t level) {
  // Counts stages one by one while they were due strictly below the level: if the first is due at
  // 20, a tank at 20 has had none, and one at 21 has had it. Past the last stage the missing row
  // reads as `level` itself, which ends the loop.
  int64_t stage = 0;
  while (table("tank_reform")[stage + 1]["level"].whole(level) < level) ++stage;
  return stage;
}
}  // namespace

int64_t addTank(Commander& commander, int64_t tankId, int64_t level) {
  // A kind whose row has a `last_tank_id` starts at the star-up level of advancement, the others
  // at 0.
  const bool isRaised = table("tank")[tankId]["last_tank_id"].whole();
  const Value tank = Value::record({{"tank_id", tankId},
                                    {"level", level},
                                    {"exp", 0},
                                    {"morale", 0},
                                    {"is_train", 0},
                                    {"train_pos", ""},
                                    {"equip", Value::record({{"gun", 0}, {"bullet", 0}, {"armor", 0}, {"engine", 0}})},
                                    {"advance_level", isRaised ? Advancement::kStarUpLevel : 0},
                                    {"reform_stage", refitsBelow(level)}});
  // The first tank of its kind opens its picture in the tank manual.
  const Value opened = commander["handbook"];
  // A kind enters the manual once, however many tanks of it follow, and only if its row is marked
  // for it. The same id goes into the news.
  if (rowOf(tank)["is_tujian"].flag() && !std::ranges::count(opened.items(), Value(tankId))) {
    commander["handbook"].add(tankId);
    commander.news["handbook"].add(tankId);
  }
  // The record has no unique id yet. It gets one when it is credited, and as the award is for a
  // single tank, the id is in the first entry of the result.
  const Goods tanks = pieceGoods("tank", [&](int64_t) { return tank; });
  return tanks.credit(commander, awardOf(AwardType::TANK, tankId, 1))[0]["tank"]["unique_id"].whole();
}

void furnishGarage(Commander& commander) {
  const int64_t level = commander.level();
  // The first entry is the fallback, so the pointer is never null.
  const UsualGarage* usual = kUsualGarages;
  for (const UsualGarage& garage : kUsualGarages)
    if (level >= garage.fromLevel) usual = &garage;
  for (int position = 1; const int64_t tankId : usual->formation) {
    const int64_t uniqueId = addTank(commander, tankId, level);
    // A tank whose position isn't open at this level still goes into the garage, but isn't placed.
    if (level >= kPositionLevels[position - 1]) commander["formation"][positionKey(position)] = uniqueId;
    ++position;
  }
  // Spare tanks have a third of the commander's level, rounded up: 1 at level 1, 4 at level 10, 9
  // at level 25.
  for (const int64_t tankId : usual->spare) addTank(commander, tankId, (level + 2) / 3);
}

}  // namespace tank
