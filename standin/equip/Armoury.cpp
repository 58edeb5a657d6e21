/*
 * Puts gear on tanks and takes it off, strengthens it, makes whole pieces out of fragments, and
 * tells the client what a commander holds. The client's requests find their piece through pieceOf,
 * which also checks that it fits the slot. load and unload keep a copy of the commander as he was,
 * and changesOf compares the two to work out the reply. Alloys move along when a tank changes
 * gear, and gear that is worn gives its bonus only in a formation.
 */
#include "standin/equip/Armoury.h"

#include <utility>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/Tables.h"
#include "standin/tank/Tanks.h"

namespace equip {
namespace {
constexpr int64_t kLevelsOfCrit = 2;

// The commander's piece with that id; empty if he has none, or if it is no piece for that component.
Value pieceOf(const Commander& commander, const Value& uniqueId, std::string_view component) {
  const Value& piece = commander["equip"][uniqueId.whole()];
  return piece.exists() && rowOf(piece)["type"].whole() == Gear::slotOf(component) ? piece : Value();
}

bool standsInFormation(const Commander& owner, const Value& tank) {
  for (const auto& [position, uniqueId] : owner["formation"].fields())
    if (uniqueId == tank["unique_id"]) return true;
  return false;
}

Value detailsOf(const Value& piece) {
  return Value::record({{"unique_id", piece["unique_id"]}, {"equip_id", piece["equip_id"]}, {"level", piece["level"]}});
}

// The reply when gear was put on a tank or taken off: everything that has changed, and in any case that tank.
Value changesOf(const Game& game, const Commander& commander, const Commander& before, int64_t tankUid) {
  // The power is compared for the whole commander, so the difference is negative when a change
  // costs him power.
  Value reply = Value::record({{"equip", changedGear(commander, before["equip"])},
                               {"alloy", Value::list()},
                               {"add_fight_power", tank::fightPower(commander) - tank::fightPower(before)}});
  // More than one tank can change: if a gun moves from tank 4 to tank 7, the reply has to tell
  // both.
  for (const auto& [uniqueId, tank] : commander["tank"].fields())
    if (tank["unique_id"].whole() == tankUid || tank["equip"] != before["tank"][uniqueId]["equip"])
      reply["tank"][uniqueId] = tank::tankRecord(game, commander, tank);
  for (const auto& [uniqueId, alloy] : commander["alloy"].fields())
    if (alloy != before["alloy"][uniqueId]) reply["alloy"].add(alloy);
  return reply;
}

// When a tank changes gear, its alloys move to the new piece, as far as that has room for them.
void passAlloysOn(Commander& commander, const Value& former, const Value& piece) {
  // An alloy moves only to the socket of the same name, and only if that is empty; otherwise it
  // stays in the former piece. If the tank wore nothing there, the loop has nothing to do.
  for (const auto& [socket, alloyUid] : former["alloy"].fields())
    if (alloyUid.whole() && !piece["alloy"][socket].whole())
      embed(commander, piece["unique_id"].whole(), alloyUid.whole());
}
}  // namespace

Goods fragmentGoods() {
  // The lambda below keeps its own copy of `counted`, for it is called after this function has
  // returned.
  const Goods counted = countedGoods("equip_fragment");
  return {.credit =
              [counted](Commander& commander, const Value& award) {
                const int64_t id = award["id"].whole(), quality = table("equip")[id]["quality"].whole();
                // Depends on the quality of the gear. Where it is 0, no pieces are made, and the
                // check below also avoids a division by zero.
                const int64_t needed = constant()["equip_compose_num"][quality].whole();
                Value awards = counted.credit(commander, award);
                // Counts all fragments in hand, not just the new ones. If a piece needs 10 and he
                // had 8, an award of 25 makes 33: three pieces are made, 30 fragments go and 3
                // stay.
                const int64_t pieces = needed ? commander["equip_fragment"][id].whole() / needed : 0;
                if (pieces == 0) return awards;
                // The elements of a braced list are evaluated from left to right, so the fragments
                // are gone before the pieces arrive. The reply tells both, after the fragments
                // received.
                for (const Value& made :
                     {counted.credit(commander, awardOf(AwardType::EQUIP_FRAGMENT, id, -pieces * needed)),
                      commander.receive(AwardType::EQUIP, id, pieces)})
                  for (const Value& told : made.items()) awards.add(told);
                return awards;
              },
          .take = counted.take};
}

TankBonus bonusInFormation(const Commander& owner, const Value& tank) {
  return standsInFormation(owner, tank) ? bonusOf(owner, tank["equip"]) : TankBonus{};
}

Value load(const Game& game, Commander& commander, const Value& p) {
  // Not const, unlike in unload: an entry is blanked below to make changesOf see a difference
  // where there is none.
  Commander before = commander;
  const int64_t tankUid = p["tank_unique_id"].whole();
  const Value tank = std::as_const(before)["tank"][tankUid];
  if (!tank.exists()) return game.refuse(Refusal::kNoSuchTank);
  for (const char* component : Gear::kComponents) {
    // A component that isn't named, or is 0, keeps its gear; only unload takes a piece off without
    // putting on another.
    if (!p[component].whole()) continue;
    const Value piece = pieceOf(commander, p[component], component);
    if (!piece.exists()) return game.refuse(Refusal::kNoSuchGear);
    if (piece["tank_unique_id"].whole() == tankUid) {
      // The tank wears this piece already: the client has missed a reply, and is told again.
      before["equip"][piece["unique_id"].text()] = Value::record();
      continue;
    }
    // `tank` and `before` show the state at the start of the request, so the former piece is found
    // there whatever this loop has changed since.
    passAlloysOn(commander, std::as_const(before)["equip"][tank["equip"][component].whole()], piece);
    wear(commander, tankUid, piece["unique_id"].whole());
    commander.did(kLoaded, 1, detailsOf(piece));
  }
  return changesOf(game, commander, before, tankUid);
}

Value unload(const Game& game, Commander& commander, const Value& p) {
  const Commander before = commander;
  const Value piece = pieceOf(commander, p["unique_id"], p["type"].text());
  if (!piece.exists()) return game.refuse(Refusal::kNoSuchGear);
  // Noted before the piece comes off, because the reply must include the tank that wore it.
  const int64_t tankUid = piece["tank_unique_id"].whole();
  if (!tankUid) return game.refuse("No tank is using this gear.", "没有战车在使用该装备。");
  takeOff(commander, piece["unique_id"].whole());
  return changesOf(game, commander, before, tankUid);
}

Value strengthen(const Game& game, Commander& commander, const Value& p) {
  Value piece = pieceOf(commander, p["unique_id"], p["type"].text());
  if (!piece.exists()) return game.refuse(Refusal::kNoSuchGear);
  // The limit is twice the commander's level. At level 30, a piece of level 58 has room for 2, one
  // of level 59 can gain a single level but no crit, and one of level 60 is refused.
  const int64_t level = piece["level"].whole(), room = 2 * commander.level() - level;
  if (room <= 0)
    return game.refuse("Gear at its limit. Raise your commander level.", "装备等级已达上限，请先提升指挥官等级。");

  // The row of the level to be reached sets both the price and the chance of a crit.
  const Value& upgrade = table("equip_upgrade")[level + 1];
  const int64_t cost = Gear::upgradeCostOf(rowOf(piece), upgrade, constant());
  commander.pay(AwardType::SILVER, cost);
  // `crit_rate` counts in thousandths. The draw comes first in the condition, so it is made even
  // when there is no room for a crit.
  const bool isCrit = commander.draw(1000) < upgrade["crit_rate"].whole() && room >= kLevelsOfCrit;
  // The power must be taken before the stronger piece is stored, or the difference in the reply
  // would be 0.
  const int64_t gained = isCrit ? kLevelsOfCrit : 1, formerPower = tank::fightPower(commander);
  piece["level"] = level + gained;
  // A crit gives two levels for the price of one, so only that price is added. Dismantling reckons
  // its refund from this sum.
  piece["silver"] = piece["silver"].whole() + cost;
  commander["equip"][piece["unique_id"].text()] = piece;
  commander.did(kStrengthened, 1, detailsOf(piece));
  return Value::record({{"is_crit", int(isCrit)},
                        {"add_level", gained},
                        {"equip", Value::record({{p["type"].text(), Value::list({piece})}})},
                        {"add_fight_power", tank::fightPower(commander) - formerPower}});
}

// Lets a tank that takes another's place inherit its gear. The deed names the new tank in
// `unique_id` and the old one in `replaced`. If the old tank still stands somewhere in the
// formation, it keeps what it wears.
void handGearOver(Commander& commander, const Deed& deed) {
  const Value before = commander["equip"], replaced = commander["tank"][deed.details["replaced"].whole()];
  if (!replaced.exists() || standsInFormation(commander, replaced)) return;
  for (const auto& [component, gearUid] : replaced["equip"].fields())
    if (gearUid.whole()) wear(commander, deed.details["unique_id"].whole(), gearUid.whole());
  commander.news["equip"] = changedGear(commander, before);
}

void tellMain(const Commander& commander, Value& main) {
  // Compared with nothing, every piece counts as changed, so this tells all gear.
  main["equip"] = changedGear(commander, {});
  main["equip_fragment"] = Value::list();
  for (const auto& [id, count] : commander["equip_fragment"].fields())
    if (count.whole()) main["equip_fragment"].add(Value::record({{"equip_id", Value(id).whole()}, {"num", count}}));
  main["alloy"] = piecesOf(commander, "alloy");
  for (const auto& [name, factors] : constant().fields()) main["constant"][name] = factors;
}

void tellHoldings(const Commander& commander, Value& held) {
  held["gear"] = holdingsOf(commander, "equip", {"equip_id", "level", "tank_unique_id", "silver", "alloy"});
  held["alloys"] = holdingsOf(commander, "alloy", {"alloy_id", "level", "exp", "equip_unique_id", "pos"});
  held["fragments"] = Value::record();
  // Unlike in tellMain, counts of 0 are included.
  for (const auto& [id, count] : commander["equip_fragment"].fields()) held["fragments"][id] = count;
}

void stockArmoury(Commander& commander, int64_t count) {
  // The first position must hold a tank, for it gets the gear and the alloys.
  const int64_t tankUid = tank::tankAt(commander, 1)["unique_id"].whole(), kinds = table("equip").size();
  for (const int equipId : {49, 50, 51}) wear(commander, tankUid, addGear(commander, equipId, commander.level()));
  for (int kind = 1; kind <= Gear::kAlloyKinds; ++kind) {
    // The gun must be on the tank by now, since its id is read from there. The levels are 2, 5, 8
    // and so on for kinds 1, 2, 3.
    embed(commander, commander["tank"][tankUid]["equip"]["gun"].whole(), addAlloy(commander, kind, 3 * kind - 1));
    for (const int level : {1, 1, 2, 3}) addAlloy(commander, kind, level);
  }
  // Goes down from the highest id and starts over after 1: with 60 kinds, a count of 62 adds 60 to
  // 1, then 60 and 59.
  for (int64_t number = 0; number < count; ++number) addGear(commander, kinds - number % kinds);
  // Replaces whatever fragments he had.
  commander["equip_fragment"] = Value::record({{"20", 3}, {"33", 12}});
}

}  // namespace equip
