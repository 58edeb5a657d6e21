/*
 * Keeps the records of gear and alloys in step with the tanks that wear them, and turns a tank's
 * loadout into its bonus. New pieces pass through addPiece, which credits them to the commander
 * and yields their unique ids. wear and embed first undo old ties through takeOff and freeAlloy,
 * then write both sides of the new one. In all these ties, 0 stands for none.
 */
#include "standin/equip/Gear.h"

#include "standin/Goods.h"
#include "standin/Tables.h"
#include "standin/tank/Tanks.h"

namespace equip {
namespace {
// The gear that is usual from a commander's level on. `gun` is the first id of the set that his front row wears; his
// back row wears the set of the entry before.
struct UsualGear {
  int64_t fromLevel, gun;
};
// The levels must rise, since furnishGear walks the whole table and the last entry reached wins.
// The ids needn't: level 44 brings set 17, after 25 at level 36.
constexpr UsualGear kUsualGear[] = {{4, 1},   {8, 5},   {14, 9},  {20, 13}, {28, 21},  {36, 25}, {44, 17},
                                    {52, 29}, {60, 33}, {75, 37}, {95, 41}, {120, 45}, {150, 49}};

std::string key(int64_t uniqueId) { return std::to_string(uniqueId); }
const char* componentOf(const Value& piece) { return Gear::componentOf(rowOf(piece)["type"].whole()); }

// The lambda ignores the id it gets and returns `record`, so a piece with its level already set is
// credited the way awarded goods are.
int64_t addPiece(Commander& commander, const std::string& store, const Value& record) {
  const Goods goods = pieceGoods(store, [&](int64_t) { return record; });
  return goods.credit(commander, awardOf(0, 0, 1))[0][store]["unique_id"].whole();
}

void freeAlloy(Commander& commander, int64_t alloyUid) {
  const Value alloy = commander["alloy"][alloyUid];
  if (!alloy["equip_unique_id"].whole()) return;
  commander["equip"][alloy["equip_unique_id"].text()]["alloy"][alloy["pos"].text()] = 0;
  commander["alloy"][key(alloyUid)]["equip_unique_id"] = 0;
  commander["alloy"][key(alloyUid)]["pos"] = "";
}
}  // namespace

const Value& constant() {
  static const Value factors = *Value::parse(R"({
    "equip_type": {"gun": 1, "bullet": 0.75, "armor": 0.75, "engine": 0.75},
    "equip_quality": {"1": 0.375, "2": 0.5, "3": 0.75, "4": 1, "5": 1.5, "6": 2},
    "equip_grow_ratio": {"gun":    {"1": 6,  "2": 9,  "3": 13, "4": 20, "5": 30,  "6": 45},
                         "bullet": {"1": 4,  "2": 6,  "3": 8,  "4": 13, "5": 19,  "6": 29},
                         "armor":  {"1": 5,  "2": 7,  "3": 10, "4": 16, "5": 24,  "6": 36},
                         "engine": {"1": 25, "2": 36, "3": 52, "4": 80, "5": 120, "6": 180}},
    "equip_compose_num": {"1": 5, "2": 10, "3": 15, "4": 20, "5": 40, "6": 60}})");
  return factors;
}

const Value& rowOf(const Value& piece) { return table("equip")[piece["equip_id"].whole()]; }

TankBonus bonusOf(const Commander& owner, const Value& loadout) {
  std::vector<Gear::Worn> pieces;
  for (const char* component : Gear::kComponents) {
    const Value& piece = owner["equip"][loadout[component].whole()];
    if (!piece.exists()) continue;
    Gear::Worn& worn = pieces.emplace_back(Gear::Worn{rowOf(piece), piece["level"].whole()});
    // The key of kind and level finds the alloy's row, whose `plus` goes to index kind - 1: kind 1
    // fills alloys[0]. An empty socket is passed over.
    for (int kind = 1; kind <= Gear::kAlloyKinds; ++kind)
      if (const Value& alloy = owner["alloy"][piece["alloy"][Gear::socketOf(kind)].whole()]; alloy.exists())
        worn.alloys[kind - 1] = table("alloy")[Gear::alloyKey(kind, alloy["level"].whole())]["plus"].whole();
  }
  return Gear::bonusOf(pieces, table("equip_suit"), constant());
}

Value newGear(int64_t equipId) {
  return Value::record({{"equip_id", equipId},
                        {"level", 1},
                        {"tank_unique_id", 0},
                        {"silver", 0},
                        {"alloy", Value::record({{"p_1", 0}, {"p_2", 0}, {"p_3", 0}})}});
}

Value newAlloy(int kind, int64_t level) {
  return Value::record({{"alloy_id", kind}, {"level", level}, {"exp", 0}, {"pos", ""}, {"equip_unique_id", 0}});
}

int64_t addGear(Commander& commander, int64_t equipId, int64_t level) {
  Value piece = newGear(equipId);
  piece["level"] = level;
  return addPiece(commander, "equip", piece);
}

int64_t addAlloy(Commander& commander, int kind, int64_t level) {
  return addPiece(commander, "alloy", newAlloy(kind, level));
}

void furnishGear(Commander& commander) {
  int64_t front = 0, back = 0;
  // Each entry reached pushes the former front set to the back. At level 14 front goes 1, 5, 9 and
  // back 0, 1, 5. At levels 4 to 7 back stays 0, so the back row gets nothing.
  for (const UsualGear& usual : kUsualGear)
    if (commander.level() >= usual.fromLevel) back = std::exchange(front, usual.gun);
  for (int position = 1; position <= kPositions; ++position) {
    const int64_t tankUid = tank::tankAt(commander, position)["unique_id"].whole();
    const int64_t gun = position <= kPositions / 2 ? front : back;
    if (!tankUid || !gun) continue;
    for (int slot = 0; slot < Gear::kSlots; ++slot)
      wear(commander, tankUid, addGear(commander, gun + slot, commander.level()));
  }
}

void wear(Commander& commander, int64_t tankUid, int64_t gearUid) {
  const char* component = componentOf(commander["equip"][gearUid]);
  // Frees the tank's slot, then the gear from its former tank, so that neither keeps a one-sided
  // tie. If the gear is already in place, the first call takes it off, the second does nothing,
  // and it is put on again.
  takeOff(commander, commander["tank"][tankUid]["equip"][component].whole());
  takeOff(commander, gearUid);
  commander["tank"][key(tankUid)]["equip"][component] = gearUid;
  commander["equip"][key(gearUid)]["tank_unique_id"] = tankUid;
}

void takeOff(Commander& commander, int64_t gearUid) {
  const Value piece = commander["equip"][gearUid];
  const int64_t tankUid = piece["tank_unique_id"].whole();
  if (!tankUid) return;
  commander["tank"][key(tankUid)]["equip"][componentOf(piece)] = 0;
  commander["equip"][key(gearUid)]["tank_unique_id"] = 0;
}

void embed(Commander& commander, int64_t gearUid, int64_t alloyUid) {
  // Clears the alloy's former socket, which would otherwise still name it. An alloy in the target
  // socket isn't freed here, so that socket must be empty beforehand.
  freeAlloy(commander, alloyUid);
  const std::string socket = Gear::socketOf(commander["alloy"][alloyUid]["alloy_id"].whole());
  commander["equip"][key(gearUid)]["alloy"][socket] = alloyUid;
  commander["alloy"][key(alloyUid)]["equip_unique_id"] = gearUid;
  commander["alloy"][key(alloyUid)]["pos"] = socket;
}

// The record goes last, since takeOff and freeAlloy still read and write it.
void removeGear(Commander& commander, int64_t gearUid) {
  takeOff(commander, gearUid);
  const Value sockets = commander["equip"][gearUid]["alloy"];
  for (const auto& [socket, alloyUid] : sockets.fields()) freeAlloy(commander, alloyUid.whole());
  commander["equip"].remove(key(gearUid));
}

// A new piece has no counterpart in `before` and so counts as changed. A removed piece isn't
// reported, as the loop sees only those still there.
Value changedGear(const Commander& commander, const Value& before) {
  Value changed = Value::record();
  for (const auto& [uniqueId, piece] : commander["equip"].fields())
    if (piece != before[uniqueId]) changed[componentOf(piece)].add(piece);
  return changed;
}

}  // namespace equip
