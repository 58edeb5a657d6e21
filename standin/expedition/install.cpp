// The expedition: its run, the encouragement that whisky buys, and the depot where its coins are spent.
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/events/Event.h"
#include "standin/exchange/Shop.h"
#include "standin/expedition/Run.h"
#include "standin/garage/Lineup.h"
#include "standin/recharge/Ledger.h"
#include "standin/tank/Tanks.h"

namespace expedition {
using namespace Expedition;

namespace {
constexpr int64_t kRestartsADay = 2, kRevivalsWithoutVip = 1;
constexpr int kExtraAwards = 5;  // from which a chest draws one
constexpr char kRestarts[] = "expedition restarts", kWhiskyPurchases[] = "whisky purchases";

// --- The run

Value runRecord(const Game& game, const Commander& commander) {
  Value reply = chainRecord(game, commander);
  reply["remain_times"] = kRestartsADay - commander.today(kRestarts);
  reply["fuhuo_times"] = commander[kRun]["revivals"].whole();
  return reply;
}

Value getList(const Game& game, Commander& commander, const Value&) {
  muster(commander);
  Value reply = runRecord(game, commander);
  reply["formation"] = tank::formationOf(commander, kFormationField);
  return reply;
}

Value restart(const Game& game, Commander& commander, const Value&) {
  if (commander.today(kRestarts) >= kRestartsADay)
    return game.refuse("No restarts left today.", "今日重新开始次数已用完。");
  commander.countToday(kRestarts);
  beginRun(game, commander);
  return runRecord(game, commander);
}

Value getFormation(const Game&, Commander& commander, const Value&) {
  muster(commander);
  return Value::record(
      {{"formation", tank::formationOf(commander, kFormationField)}, {"tank_extend_list", commander[kRun]["tanks"]}});
}

// What stands at that position, if it is where he has come to.
Stop stopAt(const Commander& commander, int64_t position) {
  const std::vector<Stop> stops = chain();
  const bool isCurrent = position == commander[kRun]["passed"].whole() + 1 && position <= std::ssize(stops);
  return isCurrent ? stops[position - 1] : Stop{};
}

Value fight(const Game& game, Commander& commander, const Value& p) {
  const int64_t position = p["defkid"].whole(), enemy = stopAt(commander, position).enemy;
  if (!enemy) return game.refuse("This enemy is not the next on your way.", "这不是当前的敌人。");
  battle::Fight fight = fightAgainst(game, commander, enemy);
  if (!fight.left.isAlive())
    return game.refuse("Put a tank that can fight into the formation.", "请先上阵可以作战的战车。");
  const battle::Result result = battle::engage(commander, fight);
  keepWounds(commander, fight, result);
  if (result.isWon()) commander[kRun]["passed"] = position;
  return Value::record({{"is_win", int(result.verdict)}, {"fight_result", result.record}});
}

Value openChest(const Game& game, Commander& commander, const Value& p) {
  const int64_t position = p["id"].whole();
  const Value& chest = table("expedition_chest")[stopAt(commander, position).chest];
  if (!chest.exists()) return game.refuse("This chest is not the next on your way.", "现在无法打开这个宝箱。");
  Value extras = Value::list(), awards = chest["fixed_award"];
  for (int extra = 1; extra <= kExtraAwards; ++extra)
    extras.add(Value::record({{"award", chest["random_award" + std::to_string(extra)]},
                              {"weight", chest["weight" + std::to_string(extra)]}}));
  const Value drawn = commander.drawRow(extras);
  for (const Value& award : drawn["award"].items()) awards.add(award);
  commander[kRun]["passed"] = position;
  return Value::record({{"award", commander.receive(awards)}});
}

Value revive(const Game& game, Commander& commander, const Value& p) {
  const std::string uniqueId = p["tankid"].text();
  const Value tank = commander["tank"][uniqueId];
  if (!tank.exists() || !isDead(commander[kRun]["tanks"][uniqueId]))
    return game.refuse("This tank is no wreck.", "该战车无需复活。");
  const int64_t used = commander[kRun]["revivals"].whole();
  if (used >=
      recharge::privileges().getRaisedNumByVipLevel(recharge::vipLevel(commander)).value_or(kRevivalsWithoutVip))
    return game.refuse("No revivals left. A higher VIP level allows more.", "复活次数已用完，提升VIP等级可增加次数。");
  const Value& row = tank::rowOf(tank);
  commander.pay(AwardType::DIAMOND, getDiamondByQuality(row.optional("star").whole(row["quality"].whole() + 1)));
  commander[kRun]["tanks"].remove(uniqueId);
  commander[kRun]["revivals"] = used + 1;
  return Value::record({{"tank_extend_list", commander[kRun]["tanks"]}, {"fuhuo_times", used + 1}});
}

// --- Encouragement

int64_t costOf(const Commander& commander, int64_t kind) {
  const Terms terms = termsOf(kind);
  return terms.cost * std::min(encouragements(commander, kind) + 1, terms.most);
}

Value getEncourage(const Game&, Commander& commander, const Value&) {
  Value reply = Value::record({{"whisky_buy_times", commander.today(kWhiskyPurchases)}});
  for (int kind = 1; kind <= kEncouragements; ++kind) {
    reply["encourageInfo"][std::to_string(kind)]["val"] = bonusOf(commander, kind);
    reply["config"][std::to_string(kind)]["consume"] = costOf(commander, kind);
  }
  return reply;
}

Value encourage(const Game& game, Commander& commander, const Value& p) {
  const int64_t kind = p["type"].whole(), given = encouragements(commander, kind);
  if (kind < 1 || kind > kEncouragements) return game.refuse("There is no such encouragement.", "没有这种鼓舞。");
  if (given >= termsOf(kind).most) return game.refuse("This bonus can rise no further.", "该鼓舞效果已达上限。");
  commander.pay(AwardType::WHISKY, costOf(commander, kind));
  commander[kRun]["encouraged"][std::to_string(kind)] = given + 1;
  return getEncourage(game, commander, p);
}

Value buyWhisky(const Game&, Commander& commander, const Value&) {
  commander.pay(AwardType::DIAMOND, whiskyPrice(commander.today(kWhiskyPurchases)));
  commander.receive(AwardType::WHISKY, 0, kWhiskyOfAPurchase);
  commander.countToday(kWhiskyPurchases);
  return Value::record({{"whisky_buy_times", commander.today(kWhiskyPurchases)}});
}

// --- What others hear of his tanks

Value servingTanks(const Commander& commander) {
  Value serving = Value::record();
  for (const auto& [position, uniqueId] : commander[kFormationField].fields())
    if (uniqueId.whole() != kEmpty) serving[uniqueId.text()] = 1;
  return serving;
}

void markServingTanks(Commander& commander, Value& main) {
  const Value serving = servingTanks(commander);
  if (!serving.size()) return;
  Value tanks = Value::list();
  for (Value tank : main["tank"].items()) {
    tank["expedition_status"] = serving[tank["unique_id"].text()].whole();
    tanks.add(tank);
  }
  main["tank"] = tanks;
}

void tellFormation(Commander& commander, Value& kept) {
  kept["field"] = kFormationField;
  for (const auto& [uniqueId, condition] : commander[kRun]["tanks"].fields())
    if (isDead(condition)) kept["dead"].add(Value(uniqueId).whole());
}

// From its opening level on; the first call begins his first run.
void answer(Game& game, const char* method, Value (*order)(const Game&, Commander&, const Value&)) {
  game.onMethod(method, [&game, order](Commander& commander, const Value& p) {
    if (!events::runOf(game, commander, ModuleType::FIGHT_JAPAN))
      return game.refuse("The expedition is not open to you.", "远征尚未开放。");
    if (!commander[kRun].exists()) beginRun(game, commander);
    return order(game, commander, p);
  });
}

void installLevers(Game& game) {
  game.onLever("march POSITION", "his expedition has come to that node, as his client sees when it next opens the map",
               [&game](Commander& commander, const Game::Words& words) {
                 const int64_t passed = Value(words[0]).whole() - 1;
                 if (!commander[kRun].exists()) beginRun(game, commander);
                 commander[kRun]["passed"] = passed;
                 return passed >= 0 && passed <= std::ssize(chain());
               });
  game.onLever("wounded PERCENT", "so much blood is left to each tank of his expedition's formation",
               [](Commander& commander, const Game::Words& words) {
                 const double left = Value(words[0]).number() / 100;
                 for (const auto& [uniqueId, serves] : servingTanks(commander).fields())
                   commander[kRun]["tanks"][uniqueId] = Value::record({{"status", 0}, {"current_blood", left}});
                 return left > 0 && left <= 1;
               });
}
}  // namespace

void install(Game& game) {
  events::onEvent(game, ModuleType::FIGHT_JAPAN, {.list = events::List::BattleRoom});
  answer(game, "expedition.getList", getList);
  answer(game, "Expedition.reStart", restart);
  answer(game, "Expedition.getFormation", getFormation);
  answer(game, "Expedition.fight", fight);
  answer(game, "Expedition.getAwards", openChest);
  answer(game, "Expedition.resurrection", revive);
  answer(game, "expedition.getEncourage", getEncourage);
  answer(game, "expedition.setEncourage", encourage);
  answer(game, "expedition.buyWhisky", buyWhisky);
  exchange::addShop(
      game, {"expedition_shop", "expedition.expeditionShop", "expedition.exchange", AwardType::EXPEDITION_COINS});
  game.onRecord(garage::formationOfType(kFormation), tellFormation);
  game.onRecord("main", markServingTanks);
  game.onRecord("holdings",
                [](Commander& commander, Value& held) { held["tanks of the expedition"] = servingTanks(commander); });
  installLevers(game);
}

}  // namespace expedition
