/*
 * Answers the client's orders on the expedition and tells other features which tanks serve there.
 * The run's `passed` is the number of stops behind the commander, and only the stop right after it
 * can be fought or opened. A won fight or an opened chest moves `passed` on, while wounds are kept
 * after every fight that takes place. Run.h supplies the chain, the enemies and the state of the
 * tanks; this code adds the daily limits, payments and awards.
 */
#include "standin/expedition/March.h"

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/expedition/Run.h"
#include "standin/mail/Mail.h"
#include "standin/recharge/Ledger.h"
#include "standin/tank/Tanks.h"

namespace expedition {
using namespace Expedition;

namespace {
constexpr int64_t kRestartsADay = 2, kRevivalsWithoutVip = 1;
constexpr int kExtraAwards = 5;  // columns of a chest's row, of which one is drawn
constexpr char kRestarts[] = "expedition restarts", kRevivals[] = "expedition revivals";

Value runRecord(const Game& game, const Commander& commander) {
  Value reply = chainRecord(game, commander);
  // Restarts are told as what is left, revivals below as what is used.
  reply["remain_times"] = kRestartsADay - commander.today(kRestarts);
  reply["fuhuo_times"] = commander.today(kRevivals);
  return reply;
}

// The enemy or chest at that position of the chain, if it is the next one on the commander's way. Otherwise both are 0.
Stop stopAt(const Commander& commander, int64_t position) {
  // Positions count from 1 and include chests, so they differ from enemy numbers. With `passed` at
  // 3, only position 4 gives a stop, which is stops[3].
  const std::vector<Stop> stops = chain();
  const bool isCurrent = position == commander[kRun]["passed"].whole() + 1 && position <= std::ssize(stops);
  return isCurrent ? stops[position - 1] : Stop{};
}

// What the chest at that position holds: its fixed awards, and an extra one by lot. Nothing if the commander hasn't
// reached a chest there.
Value drawFromChest(Commander& commander, int64_t position) {
  // An enemy's stop and an empty one both have chest 0, so this relies on the table having no row
  // 0.
  const Value& chest = table("expedition_chest")[stopAt(commander, position).chest];
  if (!chest.exists()) return {};
  Value extras = Value::list(), awards = chest["fixed_award"];
  for (int extra = 1; extra <= kExtraAwards; ++extra)
    extras.add(Value::record({{"award", chest["random_award" + std::to_string(extra)]},
                              {"weight", chest["weight" + std::to_string(extra)]}}));
  const Value drawn = commander.drawRow(extras);
  for (const Value& award : drawn["award"].items()) awards.add(award);
  return awards;
}
}  // namespace

Value getList(const Game& game, Commander& commander, const Value&) {
  // Muster first, since it changes the formation told below.
  muster(commander);
  Value reply = runRecord(game, commander);
  reply["formation"] = tank::formationOf(commander, kFormationField);
  reply["total_morale"] = totalMorale(commander);
  return reply;
}

Value restart(const Game& game, Commander& commander, const Value&) {
  if (commander.today(kRestarts) >= kRestartsADay)
    return game.refuse("No restarts left today.", "今日重新开始次数已用完。");
  commander.countToday(kRestarts);
  // If the next stop is a chest, its awards are mailed instead of lost. This must come before
  // beginRun, which sets `passed` back to 0.
  mail::sendUnclaimed(game, commander, drawFromChest(commander, commander[kRun]["passed"].whole() + 1));
  beginRun(game, commander);
  return runRecord(game, commander);
}

Value getFormation(const Game&, Commander& commander, const Value&) {
  muster(commander);
  return Value::record(
      {{"formation", tank::formationOf(commander, kFormationField)}, {"tank_extend_list", commander[kRun]["tanks"]}});
}

Value fight(const Game& game, Commander& commander, const Value& p) {
  // The client sends a position on the chain, and the stop there gives the enemy's number. If a
  // chest follows enemy 1, enemy 2 stands at position 3.
  const int64_t position = p["defkid"].whole(), enemy = stopAt(commander, position).enemy;
  if (!enemy) return game.refuse("Beat the enemies before this one first.", "请先击败前面的敌人。");
  battle::Fight fight = fightAgainst(game, commander, enemy);
  // Checked once the fight is built, because only then are wrecked tanks known to have no blood.
  // Refusing here leaves the wounds as they were.
  if (!fight.left.isAlive())
    return game.refuse("Put a tank that can fight into the formation.", "请先上阵可以作战的战车。");
  const battle::Result result = battle::engage(commander, fight, Value::record({{"place", enemy}}));
  // Wounds are kept after a defeat as well; only the step forward needs a victory.
  keepWounds(commander, fight, result);
  if (result.isWon()) commander[kRun]["passed"] = position;
  return Value::record({{"is_win", int(result.verdict)}, {"fight_result", result.record}});
}

Value openChest(const Game& game, Commander& commander, const Value& p) {
  const int64_t position = p["id"].whole();
  const Value awards = drawFromChest(commander, position);
  if (!awards.exists()) return game.refuse("You haven't reached this chest yet.", "还没有到达这个宝箱。");
  // Moving on makes the chest no longer the current stop, so a second call is refused. The draw
  // above has to come before this for the same reason.
  commander[kRun]["passed"] = position;
  return Value::record({{"award", commander.receive(awards)}});
}

Value revive(const Game& game, Commander& commander, const Value& p) {
  const std::string uniqueId = p["tankid"].text();
  const Value tank = commander["tank"][uniqueId];
  // A tank without an entry in the run is unharmed, so it is refused like one that is merely
  // wounded.
  if (!tank.exists() || !isDead(commander[kRun]["tanks"][uniqueId]))
    return game.refuse("This tank doesn't need reviving.", "该战车无需复活。");
  if (commander.today(kRevivals) >=
      recharge::privileges().getRaisedNumByVipLevel(recharge::vipLevel(commander)).value_or(kRevivalsWithoutVip))
    return game.refuse("No revivals left today. VIP levels add more.", "今日复活次数已用完，提升VIP等级可增加次数。");
  const Value& row = tank::rowOf(tank);
  // Rows without a `star` are priced by quality plus one: quality 3 costs as much as star 4.
  commander.pay(AwardType::DIAMOND, getDiamondByQuality(row.optional("star").whole(row["quality"].whole() + 1)));
  // Without an entry the tank counts as unharmed, with full blood and its own starting morale. It
  // doesn't return to the formation by itself; the player has to place it.
  commander[kRun]["tanks"].remove(uniqueId);
  commander.countToday(kRevivals);
  return Value::record({{"tank_extend_list", commander[kRun]["tanks"]}, {"fuhuo_times", commander.today(kRevivals)}});
}

// Gives a record with the unique id of each tank in the expedition's formation as key and 1 as
// value, so looking up any other tank yields 0.
Value servingTanks(const Commander& commander) {
  Value serving = Value::record();
  for (const auto& [position, uniqueId] : commander[kFormationField].fields())
    if (uniqueId.whole() != kEmpty) serving[uniqueId.text()] = 1;
  return serving;
}

// Counts the tanks that have an entry in the run, whether or not they still stand in the
// formation. Wrecked ones are kept with morale 0, and tanks that haven't fought yet add nothing.
int64_t totalMorale(const Commander& commander) {
  int64_t morale = 0;
  for (const auto& [uniqueId, condition] : commander[kRun]["tanks"].fields()) morale += condition["morale"].whole();
  return morale;
}

void markServingTanks(Commander& commander, Value& main) {
  const Value serving = servingTanks(commander);
  const auto absent = substitutes(commander);
  // With nobody on the expedition, the record stays as it is.
  if (!serving.size()) return;
  Value tanks = Value::list();
  for (Value tank : main["tank"].items()) {
    tank["expedition_status"] = serving[tank["unique_id"].text()].whole();
    // A substitute is shown with the gear of the tank it stands in for, as it has in the fight.
    if (const auto found = absent.find(tank["unique_id"].whole()); found != absent.end())
      tank["expedition_equip"] = commander["tank"][found->second]["equip"];
    tanks.add(tank);
  }
  // The loop changes copies, so the list is put back whole.
  main["tank"] = tanks;
}

void tellFormation(Commander& commander, Value& kept) {
  kept["field"] = kFormationField;
  // Keys of a record are text, so the id is turned back into a number for the client.
  for (const auto& [uniqueId, condition] : commander[kRun]["tanks"].fields())
    if (isDead(condition)) kept["dead"].add(Value(uniqueId).whole());
}

}  // namespace expedition
