/*
 * Destroys the tanks or gear that a client lists and pays for them in one award. Both functions
 * walk the list once: each entry is looked up, checked, added to a shared Refund, removed from the
 * commander and reported as a deed. What the Refund has gathered is received after the loop, and a
 * list that names nothing is refused.
 */
#include "standin/dismantle/Dismantling.h"

#include <ranges>

#include "rules/Refund.h"
#include "standin/Tables.h"
#include "standin/equip/Gear.h"
#include "standin/garage/Lineup.h"
#include "standin/tank/Tanks.h"

namespace dismantle {
namespace {
// Splits the client's list of what to dismantle, such as "12,57,".
std::vector<std::string> namesIn(const std::string& list) {
  std::vector<std::string> names;
  // The comma at the end leaves an empty part, which is dropped: "12,57," gives "12" and "57".
  for (const auto name : std::views::split(list, ','))
    if (!name.empty()) names.emplace_back(name.begin(), name.end());
  return names;
}

Value refuseNothing(const Game& game) { return game.refuse("Choose what to dismantle.", "请选择要分解的物品。"); }
}  // namespace

Value dismantleTanks(const Game& game, Commander& commander, const Value& p) {
  Refund refund(table);
  Value gone = Value::list();
  for (const std::string& uniqueId : namesIn(p["id"].text())) {
    const Value tank = commander["tank"][uniqueId];
    if (!tank.exists()) return game.refuse(Refusal::kNoSuchTank);
    if (garage::serves(game, commander, tank))
      return game.refuse("This tank is in a formation or in training.", "上阵或训练中的战车不能分解。");
    for (const auto& [component, gearUid] : tank["equip"].fields()) equip::takeOff(commander, gearUid.whole());
    refund.addTank(tank);
    gone.add(tank);
    // With the record gone, an id that is listed twice isn't found again, and so earns no second
    // refund.
    commander["tank"].remove(uniqueId);
    commander.did(kDismantledTank, 1, tank);
  }
  if (!gone.size()) return refuseNothing(game);
  return Value::record({{"eated_tank", gone}, {"award", commander.receive(refund.awards())}});
}

// Dismantles gear. The client names each piece by its slot and its unique id: "3-57".
Value dismantleGear(const Game& game, Commander& commander, const Value& p) {
  Refund refund(table);
  Value gone = Value::list();
  for (const std::string& name : namesIn(p["id"].text())) {
    // "3-57" gives "57". Without a dash, find returns npos, npos + 1 wraps to 0, and the whole
    // name is looked up; the comparison below then refuses it, for the name rebuilt there has a
    // dash.
    const Value piece = commander["equip"][name.substr(name.find('-') + 1)];
    if (!piece.exists() || name != equip::rowOf(piece)["type"].text() + "-" + piece["unique_id"].text())
      return game.refuse(Refusal::kNoSuchGear);
    if (piece["tank_unique_id"].whole() || piece["expedition_tank_unique_id"].whole())
      return game.refuse("A tank is using this gear.", "使用中的装备不能分解。");
    // `silver` is the sum that equip::strengthen adds up on the piece.
    refund.addGear(equip::rowOf(piece), piece["silver"].whole());
    gone.add(piece["unique_id"]);
    equip::removeGear(commander, piece["unique_id"].whole());
    commander.did(kDismantledGear, 1, piece);
  }
  if (!gone.size()) return refuseNothing(game);
  return Value::record({{"unset_equip", gone}, {"award", commander.receive(refund.awards())}});
}

}  // namespace dismantle
