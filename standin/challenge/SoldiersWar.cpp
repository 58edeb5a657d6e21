// The soldiers' war: a run along a chain of duels, fought by the strongest tank of the formation until it loses one.
// Every tenth checkpoint holds a chest.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/modules/Front.h"
#include "standin/challenge/Mode.h"
#include "standin/recharge/Ledger.h"

namespace challenge {
using namespace battle;

namespace soldiers_war {
// Under this name, a commander's record keeps the `status` of his run, its next checkpoint (`current_id`), how many
// duels he has fought in it (`current_times`), and the last checkpoint that he has ever won (`max_id`).
constexpr std::string_view kWar = "soldiers' war";
constexpr std::string_view kRuns = "soldiers' runs", kBought = "soldiers' purchases";
constexpr int64_t kFreeRuns = 1, kPrice = 50;
// The numbers are saved in the commanders' records and sent to the client, so reordering the names
// would change what saved runs mean.
enum Status { Idle, Running, Ended };

const Value& checkpointOf(int64_t id) { return table("soldier_battle_checkpoint")[id]; }
int64_t statusOf(const Commander& commander) { return commander[kWar]["status"].whole(); }
int64_t runsLeft(const Commander& commander) { return kFreeRuns + commander.today(kBought) - commander.today(kRuns); }

// Splits the remaining runs into free and bought ones, the free one being used first. With 2
// bought and none used, 1 is free and 3 - 1 = 2 are bought; after two runs, 0 and 1 are left.
Value stateOf(const Commander& commander) {
  const int64_t free = std::max<int64_t>(0, kFreeRuns - commander.today(kRuns));
  Value state = Value::record(
      {{"free_times", free}, {"buy_times", commander.today(kBought)}, {"left_buy_times", runsLeft(commander) - free}});
  for (const char* field : {"status", "max_id", "current_id", "current_times"})
    state[field] = commander[kWar][field].whole();
  return Value::record({{"soldier_battle", state}});
}

// Resets the run but leaves `max_id` alone, since `duel` needs it to tell whether a chest's first
// award is still due.
Value turnTo(Commander& commander, Status status) {
  commander[kWar]["status"] = int(status);
  commander[kWar]["current_id"] = status == Running ? 1 : 0;
  commander[kWar]["current_times"] = 0;
  return stateOf(commander);
}

// A run is paid for when it starts, not when it ends. An ended run must be reset to Idle before
// the next can start.
Value start(Game& game, Commander& commander, const Value&) {
  if (statusOf(commander) != Idle) return game.refuse("End your current run first.", "请先重置当前进度。");
  if (runsLeft(commander) <= 0) return game.refuse(Refusal::kNoChallengesLeft);
  commander.countToday(kRuns);
  return turnTo(commander, Running);
}

// Keeps only the living tank with the highest fight power, behind an empty first place. Dead tanks
// count as 0, so if none lives, a dead one is chosen and `duel` refuses the side as unarmed.
Side championOf(const Game& game, const Commander& commander) {
  Side side = sideOf(game, commander);
  const Tank champion =
      std::ranges::max(side.tanks, {}, [](const Tank& tank) { return tank.isAlive() ? fightPowerOf(tank) : 0; });
  side.tanks = {Tank(), champion};
  return side;
}

Value duel(Game& game, Commander& commander, const Value&) {
  if (statusOf(commander) != Running) return refuseAsOutOfReach(game);
  // A copy, because the record changes below while the chest still depends on `max_id` as it was
  // before this duel.
  const Value war = commander[kWar];
  const int64_t id = war["current_id"].whole();
  const Value& row = checkpointOf(id);
  Fight fight{.type = FightType::SOLDIERS_WAR,
              .left = championOf(game, commander),
              .right = squadOf(game, "soldier_battle_monster", row)};
  if (!fight.left.isAlive()) return refuseAsUnarmed(game);
  fight.ext["bg_id"] = row["bg_icon_id"];

  const Result result = engage(commander, fight);
  commander[kWar]["current_times"] = war["current_times"].whole() + 1;
  // A later run through early checkpoints must not lower the record: winning 4 with a `max_id` of
  // 12 leaves 12.
  if (result.isWon()) commander[kWar]["max_id"] = std::max(id, war["max_id"].whole());
  // The run ends with a defeat, but also with a victory at the last checkpoint, as no row follows
  // it. In both cases `current_id` stays where the run ended.
  if (result.isWon() && checkpointOf(id + 1).exists())
    commander[kWar]["current_id"] = id + 1;
  else
    commander[kWar]["status"] = int(Ended);

  Value reply = stateOf(commander);
  reply["fight_result"] = result.record;
  // Chests are keyed by checkpoint id, and checkpoints without a row give nothing. Winning 20 with
  // an earlier `max_id` of 14 pays `first_award`; with 25 it pays `award`.
  const Value& chest = table("soldier_battle_chest")[id];
  if (result.isWon() && chest.exists())
    reply["award"] = commander.receive(chest[id > war["max_id"].whole() ? "first_award" : "award"]);
  return reply;
}

// The daily limit depends on the commander's VIP level, and is checked before any diamonds are
// taken.
Value buy(Game& game, Commander& commander, const Value&) {
  const int64_t vipLevel = commander["recharge"]["vip_level"].whole();
  if (commander.today(kBought) >= recharge::privileges().getSoldierWarBuyTimes(vipLevel))
    return game.refuse(Refusal::kNoPurchasesLeft);
  commander.pay(AwardType::DIAMOND, kPrice);
  commander.countToday(kBought);
  return stateOf(commander);
}

// Only looks up the table, so it answers for any existing checkpoint, whether or not a run is on.
Value fightPower(Game& game, Commander&, const Value& p) {
  const Value& row = checkpointOf(p["checkpoint_id"].whole());
  return row.exists() ? Value::record({{"fight_power", row["fight_power"]}}) : refuseAsOutOfReach(game);
}
}  // namespace soldiers_war

void addSoldiersWar(Game& game) {
  using namespace soldiers_war;
  // A reset works from any status. Resetting a run that is still going gives it up, and the day's
  // count of runs stays as it is.
  addMode(game, ModuleType::SOLDIERS_WAR, {.hasScreens = false},
          {{"soldierbattle.get", [](Game&, Commander& commander, const Value&) { return stateOf(commander); }},
           {"soldierbattle.start", start},
           {"soldierbattle.challenge", duel},
           {"soldierbattle.reset", [](Game&, Commander& commander, const Value&) { return turnTo(commander, Idle); }},
           {"soldierbattle.buy", buy},
           {"soldierbattle.getFightPower", fightPower}});
}

}  // namespace challenge
